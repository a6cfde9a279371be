#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

namespace local {

// What draws of soul cores have come to.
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

}  // namespace local
