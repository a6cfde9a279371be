#pragma once
#include "lang/Map.h"
#include "net/web/WebReqBase.h"

struct RecPickCDKey : WebRecBase {
  std::string Content;  // what the code is worth: "item:count;item:count"
  void Fields(FieldList& f) {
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

struct RecChangeACCName : WebRecBase {};

struct ReqChangeACCName final : WebReq<RecChangeACCName> {
  ReqChangeACCName() : WebReq(WEB_MSG::REQ_CHANGE_ACC_NAME) {}
  std::string AccountName;
  void AddFields(WebRequest::Pairs& form) const override;
};

// A role as the web service keeps it: its level and progress, and what it wears in each of its jobs.
struct WebRoleInfo {
  struct Job {
    int32 Atk = 0, Def = 0, HP = 0;
    Map<int32, std::vector<int32>> EquipMap;
    std::vector<int32> FashionIdLst;
  };
  std::string Uin, ProfileName;
  uint64 RoleId = 0;
  int32 JobId = 0, PlayerLv = 0, StoryProgress = 0, EndlessProgress = 0, Badge1st = 0, Badge2nd = 0;
  Job job1001, job1002, job1003, job1004;
  Map<int32, int32> PrizeCountMap;

  void Fields(FieldList& f) {
    f("Uin", Uin)("RoleId", RoleId)("ProfileName", ProfileName)("JobId", JobId)("PlayerLv", PlayerLv);
    f("Atk", job1001.Atk)("Def", job1001.Def)("HP", job1001.HP)("EquipMap", job1001.EquipMap);
    f("FashionIdLst", job1001.FashionIdLst);
    f("Atk1002", job1002.Atk)("Def1002", job1002.Def)("HP1002", job1002.HP)("EquipMap1002", job1002.EquipMap);
    f("FashionIdLst1002", job1002.FashionIdLst);
    f("Atk1003", job1003.Atk)("Def1003", job1003.Def)("HP1003", job1003.HP)("EquipMap1003", job1003.EquipMap);
    f("FashionIdLst1003", job1003.FashionIdLst);
    f("Atk1004", job1004.Atk)("Def1004", job1004.Def)("HP1004", job1004.HP)("EquipMap1004", job1004.EquipMap);
    f("FashionIdLst1004", job1004.FashionIdLst);
    f("StoryProgress", StoryProgress)("EndlessProgress", EndlessProgress)("Badge1st", Badge1st)("Badge2nd", Badge2nd);
    f("PrizeCountMap", PrizeCountMap);
  }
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
  std::string RoleId;
  void AddFields(WebRequest::Pairs& form) const override;
};
