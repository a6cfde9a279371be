/*
 * Mails as the server lists them, and its answers on picked attachments and deleted mails, which
 * name the mails by id in a single text.
 */
#pragma once
#include "net/records/WebRecBase.h"

struct MailBean {
  // Starts at -1, which sets an unfilled record apart from id 0.
  int32 Id = -1;
  std::string Send_ID, Title, Content;
  std::string Attachment;  // "1001:2;1002:1"
  std::string Send_Time;
  bool IsPicked = false;
  std::string SEND_UID;  // empty without a player
  // Check for 0 before comparing with the clock, or a mail without an end looks long expired.
  uint64 OUT_TIME = 0;   // s; 0: never
  void Fields(FieldList& f) {
    f("Id", Id)("Send_ID", Send_ID)("Title", Title)("Content", Content)("Attachment", Attachment);
    f("Send_Time", Send_Time)("IsPicked", IsPicked)("SEND_UID", SEND_UID)("OUT_TIME", OUT_TIME);
  }
};
struct RecMailList {
  std::vector<MailBean> mail;
  void Fields(FieldList& f) { f("mail", mail); }
};
struct RecPickMailAttachment {
  // "3;7" stands for the mails 3 and 7.
  std::string PickedMail;  // ids with ";" between them
  void Fields(FieldList& f) { f("PickedMail", PickedMail); }
};
struct RecDelMail {
  std::string DeleteMail;  // the same
  void Fields(FieldList& f) { f("DeleteMail", DeleteMail); }
};
