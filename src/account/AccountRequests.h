/*
 * Pairs the account's web requests with their replies. A request names its reply type in WebReq
 * and its message in the constructor; the caller fills in the members, sets the callbacks and
 * calls HttpRequest, and AddFields writes the members into the form. Replies list their content in
 * Fields.
 */
#pragma once
#include "net/records/WebRoleInfo.h"
#include "net/web/WebReqBase.h"

struct RecPickCDKey : WebRecBase {
  std::string Content;  // what the code is worth: "item:count;item:count"
  void Fields(FieldList& f) {
    // This Fields takes the place of the base's, so the common part has to be bound by an explicit
    // call; without it the base's values would stay unread.
    WebRecBase::Fields(f);
    f("Content", Content);
  }
};

struct ReqPickCDKey final : WebReq<RecPickCDKey> {
  ReqPickCDKey() : WebReq(WEB_MSG::REQ_PICK_CDKEY) {}
  std::string CdKey;
  void AddFields(WebRequest::Pairs& form) const override;
};

struct RecRoleRandName : WebRecBase {
  std::vector<std::string> nameList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("nameList", nameList);
  }
};

struct ReqRandName final : WebReq<RecRoleRandName> {
  ReqRandName() : WebReq(WEB_MSG::REQ_RAND_NAME) {}
  void AddFields(WebRequest::Pairs& form) const override;
};

// Carries nothing beyond the common part: which callback runs is the whole answer.
struct RecChangeACCName : WebRecBase {};

struct ReqChangeACCName final : WebReq<RecChangeACCName> {
  ReqChangeACCName() : WebReq(WEB_MSG::REQ_CHANGE_ACC_NAME) {}
  std::string AccountName;
  void AddFields(WebRequest::Pairs& form) const override;
};

struct RecWebRoleInfo : WebRecBase {
  Shared<WebRoleInfo> RoleInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("RoleInfo", RoleInfo);
  }
};

struct ReqFetchRoleInfo final : WebReq<RecWebRoleInfo> {
  ReqFetchRoleInfo() : WebReq(WEB_MSG::REQ_FETCH_ROLEINFO) {}
  std::string Uin, ProfileName;  // of the other player
  uint64 RoleId = 0;
  void AddFields(WebRequest::Pairs& form) const override;
};

struct RecDeleteAccountRole : WebRecBase {};

struct ReqDeleteAccountRole final : WebReq<RecDeleteAccountRole> {
  ReqDeleteAccountRole() : WebReq(WEB_MSG::REQ_DELETE_ROLE) {}
  // Text here, while ReqFetchRoleInfo keeps a number and converts it in AddFields.
  std::string RoleId;
  void AddFields(WebRequest::Pairs& form) const override;
};
