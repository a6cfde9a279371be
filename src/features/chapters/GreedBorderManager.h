#pragma once
#include <vector>

#include "Forward.h"
#include "core/MessageDispatcher.h"
#include "core/Singletons.h"

enum class MsgConst : int32;

// The greed mode: everybody who must be killed, before time runs out.
class GreedBorderManager final : public BehaviorSingleton<GreedBorderManager> {
 public:
  std::vector<Shared<Proto::Com::InstanceDropItem>> allDropItemList;  // what the level gives
  float Score = 0;                                                    // 1: all are dead

  void OpenManager();
  void updateShowAward();
  void StopTimeCountDown();

 private:
  void InitMonsterDict();
  void OnMonsterDie(const Message<MsgConst>& message);
  Routine CountDown(int32 seconds);
  Map<int32, int32> monsterDict;  // how many of each are still to be killed
  Handle<RoutineRun> timeCountDown;
};
