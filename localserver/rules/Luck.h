#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

namespace local {

// What a role has drawn of soul cores, and how long it has waited for good ones.
struct Draws {
  struct Pool {
    int32 id = 0, sinceBest = 0, sinceGood = 0;  // draws without one
    void Fields(FieldList& f) { f("id", id)("sinceBest", sinceBest)("sinceGood", sinceGood); }
  };
  struct Card {
    std::string pool;
    int64 time = 0;
    int32 core = 0;
    void Fields(FieldList& f) { f("pool", pool)("time", time)("core", core); }
  };
  std::vector<Pool> pools;
  std::vector<Card> history;  // the latest last
  int32 counted = 0;          // towards the reward for many
  void Fields(FieldList& f) { f("pools", pools)("history", history)("counted", counted); }
};

// What a role has won in the other lotteries.
struct Lotteries {
  struct Turn {
    int64 time = 0;
    int32 step = 0, prize = 0;  // its item
    void Fields(FieldList& f) { f("time", time)("step", step)("prize", prize); }
  };
  struct Won {
    int32 index = 0, group = 0;
    void Fields(FieldList& f) { f("index", index)("group", group); }
  };
  std::vector<Turn> turns;         // of both wheels
  bool isFirstWheelOver = false;   // its great prize has been won
  std::vector<int32> ring;         // items drawn
  std::vector<int32> ringRewards;  // claimed
  std::vector<Won> chests;
  // Earlier versions wrote the places of prizes under these names. Whoever goes back to one finds them empty.
  std::vector<Turn> oldTurns;
  std::vector<int32> oldRing;
  void Fields(FieldList& f) {
    f("wheelTurns", turns)("isFirstWheelOver", isFirstWheelOver)("ringItems", ring)("ringRewards", ringRewards);
    f("chests", chests)("turns", oldTurns)("ring", oldRing);
  }
};

}  // namespace local
