#pragma once
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

// The greed mode: everybody must be killed before time runs out.
class GreedBorderManager final : public BehaviorSingleton<GreedBorderManager> {
 public:
  std::vector<Shared<Proto::Com::InstanceDropItem>> allDropItemList;
  float Score = 0;  // 1: all are dead

  void OpenManager() { NOT_BUILT; }
  void updateShowAward() { NOT_BUILT; }
  void StopTimeCountDown() { NOT_SHOWN; }
};
