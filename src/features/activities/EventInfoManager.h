/*
 * Owns both managers by value and hands out pointers into itself, so these are valid only while
 * this object lives.
 */
#pragma once
#include "features/activities/ChargeRewardInfoManager.h"
#include "features/activities/TurntableLotteryInfoManager.h"

// What the store knows of standing events.
class EventInfoManager {
 public:
  Ptr<::TurntableLotteryInfoManager> TurntableLotteryManager() { return &turntable_; }
  Ptr<::ChargeRewardInfoManager> ChargeRewardInfoManager() { return &charge_; }

 private:
  ::TurntableLotteryInfoManager turntable_;
  ::ChargeRewardInfoManager charge_;
};
