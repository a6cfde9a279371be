#pragma once
#include <string>
#include <vector>

#include "net/records/WebRecBase.h"

struct RedeemCodeCSReq {
  std::string cdkey;
  int32 idg = 0;  // the game
  std::string deviceid;
  uint64 uid = 0;  // the role
  void Fields(FieldList& f) { f("cdkey", cdkey)("idg", idg)("deviceid", deviceid)("uid", uid); }
};

struct RedeemCodeCSRes : WebRecBase {
  std::string content;  // "item:count;item:count"
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("content", content);
  }
};

struct FAQuestionCSReq {
  void Fields(FieldList&) {}
};
struct FAQInfomation {
  std::string TITLE;
  int32 ID = 0;
  std::string CONTENT;  // simple HTML
  void Fields(FieldList& f) { f("TITLE", TITLE)("ID", ID)("CONTENT", CONTENT); }
};
struct FAQuestionCSRes : WebRecBase {
  std::vector<Shared<FAQInfomation>> questionInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("questionInfo", questionInfo);
  }
};

// ---- Questions to the people who run the game

struct SendFeedbackReq {
  int32 fromRoleId = 0;  // the role's job
  std::string content;
  void Fields(FieldList& f) { f("fromRoleId", fromRoleId)("content", content); }
};

struct GetFeedbackChatReq {
  int32 fromRoleId = 0;  // the role's job
  int32 type = 0;        // 0 what is new, 1 all
  void Fields(FieldList& f) { f("fromRoleId", fromRoleId)("type", type); }
};
// Entries with the same id belong to one question: each brings one of its answers, or none.
struct FeedbackChatMessage {
  std::string AskTime;  // ISO 8601
  std::string Ask;
  int32 AskId = 0;
  std::string Response;
  void Fields(FieldList& f) { f("AskTime", AskTime)("Ask", Ask)("AskId", AskId)("Response", Response); }
};
struct GetFeedbackChatRes : WebRecBase {
  std::vector<Shared<FeedbackChatMessage>> FeedBack;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("FeedBack", FeedBack);
  }
};
