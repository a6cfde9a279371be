#pragma once
#include <string>
#include <vector>

#include "lang/FieldList.h"

// An event that the web service announces.
struct AnnounceInfo {
  std::string Id, Title, Description, Activity, BgImg, AnnounceType;
  int64 DateStart = 0, DateEnd = 0;
  std::string Extra;  // text in JSON, by type

  void Fields(FieldList& f) {
    f("Id", Id)("Title", Title)("Description", Description)("Activity", Activity)("BgImg", BgImg);
    f("AnnounceType", AnnounceType)("DateStart", DateStart)("DateEnd", DateEnd)("Extra", Extra);
  }
};

struct RecAnnounceList {
  std::vector<AnnounceInfo> AnnounceList;
  void Fields(FieldList& f) { f("AnnounceList", AnnounceList); }
};

struct LoteryExtra {  // of a lottery
  int32 type = 0;     // its group
  void Fields(FieldList& f) { f("type", type); }
};
