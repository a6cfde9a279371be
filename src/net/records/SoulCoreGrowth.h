#pragma once
#include <vector>

#include "net/records/SoulCores.h"
#include "net/records/WebRecBase.h"

// Soul cores, as the client asks and the server answers.

struct SoulcoreBagInfoReq {
  void Fields(FieldList&) {}
};
struct SoulcoreEquipReq {  // a core and its place
  int32 id = 0, link_id = 0, pos_id = 0, index = 0;
  void Fields(FieldList& f) { f("id", id)("link_id", link_id)("pos_id", pos_id)("index", index); }
};
struct SoulcoreUpgradeReq {
  int32 id = 0;
  std::vector<int32> materials;  // cores that are used up
  void Fields(FieldList& f) { f("id", id)("materials", materials); }
};
struct SoulcoreUpgradeListReq {
  std::vector<SoulcoreUpgradeReq> upgradelist;
  void Fields(FieldList& f) { f("upgradelist", upgradelist); }
};
struct SoulcoreStepupReq {
  int32 id = 0;
  Map<int32, int32> costitems;  // item id -> count
  void Fields(FieldList& f) { f("id", id)("costitems", costitems); }
};
struct SoulcoReqrotectReq {
  int32 id = 0;
  bool protect = false;
  void Fields(FieldList& f) { f("id", id)("protect", protect); }
};
struct SoulcoreBreakdownReq {
  std::vector<int32> ids;
  void Fields(FieldList& f) { f("ids", ids); }
};
struct SoulcoreExchangeReq {
  SoulCoreLinkInfo infoA, infoB;  // where the dragged core comes from, and where it goes
  void Fields(FieldList& f) { f("infoA", infoA)("infoB", infoB); }
};

struct SoulcoreBagInfoRes : WebRecBase {
  int32 BagCount = 0;  // room
  std::vector<SoulCoreInfo> bagInfos;
  std::vector<SoulCoreLinkInfo> linkInfos;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("BagCount", BagCount)("bagInfos", bagInfos)("linkInfos", linkInfos);
  }
};
struct SoulcoreGachaRes : WebRecBase {
  std::vector<Shared<SoulCoreInfo>> results;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("results", results);
  }
};
struct SoulcoreInfoRes : WebRecBase {  // a core after it has grown
  Shared<SoulCoreInfo> info;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("info", info);
  }
};
struct SoulcoreUpgradeListRes : WebRecBase {
  std::vector<Shared<SoulCoreInfo>> infolist;
  std::vector<int32> materials;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("infolist", infolist)("materials", materials);
  }
};
struct SoulcoreBreakdownRes : WebRecBase {
  Map<int32, int32> paybacks;  // item id -> count
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("paybacks", paybacks);
  }
};
struct SoulcoreExchangeRes : WebRecBase {
  std::vector<SoulCoreLinkInfo> linkInfos;  // of all cores on skills
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("linkInfos", linkInfos);
  }
};
