#pragma once
#include <string>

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
