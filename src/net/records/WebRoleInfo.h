/*
 * Holds one role as flat members, which Fields lists under the same names. Job 1001 uses the names
 * without a number, and the other jobs repeat them with their id at the end. Init fills it from
 * the client's store and can run again on the same record.
 */
#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/FieldList.h"

class NetDataMgr;

// A player's role as the role service keeps it: the same figures for each of the four jobs.
struct WebRoleInfo {
  using Equips = Map<int32, std::vector<int32>>;  // by id

  std::string Uin;  // account
  uint64 RoleId = 0;
  std::string ProfileName;
  int32 JobId = 0;
  int32 PlayerLv = 0;
  int32 Atk = 0, Def = 0, HP = 0;
  // Init keys it by table row and leaves the lists empty.
  Equips EquipMap;
  // Table rows as well, but a row that is worn twice stands here twice.
  std::vector<int32> FashionIdLst;
  int32 Atk1002 = 0, Def1002 = 0, HP1002 = 0;
  Equips EquipMap1002;
  std::vector<int32> FashionIdLst1002;
  int32 Atk1003 = 0, Def1003 = 0, HP1003 = 0;
  Equips EquipMap1003;
  std::vector<int32> FashionIdLst1003;
  int32 Atk1004 = 0, Def1004 = 0, HP1004 = 0;
  Equips EquipMap1004;
  std::vector<int32> FashionIdLst1004;
  int32 StoryProgress = 0;  // last ordinary instance passed
  int32 EndlessProgress = 0;
  // Table rows, not bag ids; Init puts 0 where no badge is found.
  int32 Badge1st = 0, Badge2nd = 0;
  std::vector<int32> AchievementIdLst;
  Map<int32, int32> PrizeCountMap;  // item id -> count

  void Init(NetDataMgr& store, const Proto::DB::AccountInfo& account);  // the player's own role
  // A new member has to be added here too, or whatever walks the fields passes it by.
  void Fields(FieldList& f) {
    f("Uin", Uin)("RoleId", RoleId)("ProfileName", ProfileName)("JobId", JobId)("PlayerLv", PlayerLv);
    f("Atk", Atk)("Def", Def)("HP", HP)("EquipMap", EquipMap)("FashionIdLst", FashionIdLst);
    f("Atk1002", Atk1002)("Def1002", Def1002)("HP1002", HP1002)("EquipMap1002", EquipMap1002);
    f("FashionIdLst1002", FashionIdLst1002)("Atk1003", Atk1003)("Def1003", Def1003)("HP1003", HP1003);
    f("EquipMap1003", EquipMap1003)("FashionIdLst1003", FashionIdLst1003)("Atk1004", Atk1004)("Def1004", Def1004);
    f("HP1004", HP1004)("EquipMap1004", EquipMap1004)("FashionIdLst1004", FashionIdLst1004);
    f("StoryProgress", StoryProgress)("EndlessProgress", EndlessProgress)("Badge1st", Badge1st);
    f("Badge2nd", Badge2nd)("AchievementIdLst", AchievementIdLst)("PrizeCountMap", PrizeCountMap);
  }
};
