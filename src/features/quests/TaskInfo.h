/*
 * Carries one task's type, condition and progress as plain numbers, and two rewards as text, which
 * becomes a map anew at each call.
 */
#pragma once
#include <string>

#include "lang/Lang.h"

// A task as a web service lists it.
struct TaskInfo {
  int32 taskType = 0, taskCondition = 0, taskProcess = 0;
  std::string taskReward, taskReward4Passport;  // "1001:5;1002:3"
  Map<int32, int32> RewardMap() const { return Rewards(taskReward); }
  Map<int32, int32> Reward4PassportMap() const { return Rewards(taskReward4Passport); }

 private:
  static Map<int32, int32> Rewards(const std::string& text);
};
