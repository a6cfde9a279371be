#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

// What a role has done in events that reward it day by day.
namespace local {

struct Events {
  struct Quest {
    int32 id = 0, count = 0;
    bool isReceived = false;
    void Fields(FieldList& f) { f("id", id)("count", count)("isReceived", isReceived); }
  };
  int32 firstDay = 0, lastDay = 0, logins = 0;  // days with a login
  std::vector<int32> welcome, festival;         // days whose reward is claimed
  std::vector<Quest> quests;                    // of the first days
  int32 stars = 0;
  std::vector<int32> chests;  // opened
  std::vector<int32> treeSteps;  // of the world tree, unlocked
  bool hasJoined = false, hasFollowed = false;
  std::string chargeTime;  // of the first purchase for money
  std::vector<int32> chargeDays;

  void Fields(FieldList& f) {
    f("firstDay", firstDay)("lastDay", lastDay)("logins", logins)("welcome", welcome)("festival", festival);
    f("quests", quests)("stars", stars)("chests", chests)("hasJoined", hasJoined)("hasFollowed", hasFollowed);
    f("chargeTime", chargeTime)("chargeDays", chargeDays)("treeSteps", treeSteps);
  }
};

}  // namespace local
