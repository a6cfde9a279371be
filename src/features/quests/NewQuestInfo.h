#pragma once
#include "features/quests/RewardState.h"
#include "lang/Abandon.h"

// One quest of whatever kind: its row with what the server says of it.
class NewQuestInfo {
 public:
  bool IsReceive() const { NOT_BUILT; }
  bool IsUnLock() const { NOT_BUILT; }
  int32 CompleteCount() const { NOT_BUILT; }
  int32 MaxCount() const { NOT_BUILT; }
  RewardState ClaimState() const { NOT_BUILT; }
};
