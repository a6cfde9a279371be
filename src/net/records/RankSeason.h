#pragma once
#include <cstdio>
#include <string>
#include <vector>

#include "lang/FieldList.h"
#include "lang/Map.h"
#include "net/records/WebRecBase.h"

// A clear of the offline god challenge that has got into the ranking.
struct RecordInfo {
  std::string Uin;  // account
  uint64 Uid = 0;
  std::string ProfileName;
  int32 PassTime = 0;   // ms
  int32 RankIndex = 0;  // from 1; less: not ranked
  int32 CombatNum = 0, Level = 0, Camp = 0, RoleId = 0, JobId = 0, HeadshotId = 0, HeadframeId = 0, TitleId = 0;

  std::string GetPassTime() const {  // "01:23.45"
    char text[32];
    std::snprintf(text, sizeof text, "%02d:%02d.%02d", PassTime / 60000, PassTime / 1000 % 60, PassTime % 1000 / 10);
    return text;
  }

  void Fields(FieldList& f) {
    f("Uin", Uin)("Uid", Uid)("ProfileName", ProfileName)("PassTime", PassTime)("RankIndex", RankIndex);
    f("CombatNum", CombatNum)("Level", Level)("Camp", Camp)("RoleId", RoleId)("JobId", JobId);
    f("HeadshotId", HeadshotId)("HeadframeId", HeadframeId)("TitleId", TitleId);
  }
};

// The ranking of an instance.
struct RecRankLst : WebRecBase {
  int32 RankId = 0, LvId = 0;
  std::vector<RecordInfo> RecordData;  // the best comes first
  Shared<RecordInfo> SelfRecord;       // the player's own

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("RankId", RankId)("LvId", LvId)("RecordData", RecordData)("SelfRecord", SelfRecord);
  }
};

// The answer to a new record.
struct RecUpdateRecord : WebRecBase {
  Shared<RecordInfo> SelfRecord;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("SelfRecord", SelfRecord);
  }
};

struct RecRankReward : WebRecBase {
  int32 RankId = 0;
  Map<int32, Map<std::string, std::string>> RankRewardMap;  // by instance: ranks, and what they get

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("RankId", RankId)("RankRewardMap", RankRewardMap);
  }
};

// A season of the offline god challenge.
struct RecRankSeason : WebRecBase {
  int32 RankId = 0;  // its type above, its index below
  int32 DisplayRankIndex = 0;
  int64 RankStart = 0, RankEnd = 0;  // seconds since 1970, server time
  int32 MaxFreeTimes = 0;
  std::vector<int32> ActiveLvIdArr;     // its instances
  Map<int32, RecordInfo> lvRecordData;  // the best clear of each

  void BackSeasonInfo(const RecRankSeason& season) {  // the same season, without records
    RankId = season.RankId;
    DisplayRankIndex = season.DisplayRankIndex;
    RankStart = season.RankStart;
    RankEnd = season.RankEnd;
    MaxFreeTimes = season.MaxFreeTimes;
    if (!season.ActiveLvIdArr.empty()) ActiveLvIdArr = season.ActiveLvIdArr;
  }
  const RecordInfo* GetRecord(int32 instance) const { return lvRecordData.Find(instance); }
  void UpdateRecord(const RecRankLst& ranking) {
    if (ranking.RecordData.empty())
      lvRecordData.erase(ranking.LvId);
    else
      lvRecordData[ranking.LvId] = ranking.RecordData[0];
  }

  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("RankId", RankId)("DisplayRankIndex", DisplayRankIndex)("RankStart", RankStart)("RankEnd", RankEnd);
    f("MaxFreeTimes", MaxFreeTimes)("ActiveLvIdArr", ActiveLvIdArr)("lvRecordData", lvRecordData);
  }
};
