#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

namespace local {

// A role's trial of the brave: the run in progress, and what is left of those before.
struct Trial {
  struct Loot {
    int32 item = 0, count = 0;
    void Fields(FieldList& f) { f("item", item)("count", count); }
  };
  struct Run {
    std::string id{};  // empty: there is none
    int32 difficulty = 1, layer = 0;
    int32 store = 0;  // which one stands there
    int32 coins = 0, score = 0, seconds = 0;
    int64 since = 0;                       // of this layer; Unix time, s
    std::vector<int32> doors{}, bosses{};  // to choose from: what waits there, and how many
    Map<int32, int32> buffs{};             // levels by buff
    int32 hpBought = 0, energyBought = 0, revivals = 0, refreshes = 0;
    int32 discount = 0, moreGoods = 0;  // of the store
    int32 goodsBefore = 0;              // that a guest has been told of in the last layer
    float hp = 1, energy = 1;           // shares
    uint64 image = 0;                   // of the role that fights beside him
    int32 imageStyle = 0;
    float imageHp = 1;
    int32 bossDrops = 0;       // in this layer
    std::vector<Loot> loot{};  // items and counts
    uint64 partner = 0;        // who fights with him now, as a guest
    int32 lootBefore = 0;      // of it, from before the player last came in: the client knows what he has picked since
    void Fields(FieldList& f) {
      f("id", id)("difficulty", difficulty)("layer", layer)("store", store)("coins", coins)("score", score);
      f("seconds", seconds)("doors", doors)("bosses", bosses)("buffs", buffs)("hpBought", hpBought);
      f("energyBought", energyBought)("revivals", revivals)("refreshes", refreshes)("discount", discount);
      f("moreGoods", moreGoods)("hp", hp)("energy", energy)("image", image)("imageStyle", imageStyle);
      f("imageHp", imageHp)("bossDrops", bossDrops)("loot", loot);
      f("lootBefore", lootBefore)("since", since);
    }
  };
  Run run;
  int32 passed = 0;            // highest difficulty
  int32 taken = 0;             // the highest to which another player has taken him along
  int32 takenTo = 0;           // the world where the last of them plays
  int32 season = 0, best = 0;  // the score, and when it was won
  struct Past {
    int32 season = 0, stage = 0, place = -1, score = 0;
    void Fields(FieldList& f) { f("season", season)("stage", stage)("place", place)("score", score); }
  } past;                      // how the last season that he took part in has ended
  int32 day = 0, rewards = 0;  // full ones of that day
  std::string result;          // what the last run has come to, for a client that asks again
  Run helping;                 // of another's run, in which he fights: what he has gained in the last layer, and all
                               // layers' score and time. Since 0: no host has taken him along
  void Fields(FieldList& f) {
    f("run", run)("passed", passed)("season", season)("best", best)("past", past)("day", day)("rewards", rewards);
    f("helping", helping)("taken", taken)("takenTo", takenTo);
  }
};

}  // namespace local
