#pragma once
#include "localserver/rules/Goods.h"

namespace local {

// What a role had earned and not fetched when a day, a season or an event ended. It comes by mail: BeginNewDay collects
// it from the themes that keep such rewards, by a function of each that hands them out once.
struct Leftovers {
  int32 lastDay = 0;  // on which the role was here
  std::vector<Goods> goods;
  int32 experience = 0;
  void Add(const std::vector<Goods>& more) { goods.insert(goods.end(), more.begin(), more.end()); }
};

}  // namespace local
