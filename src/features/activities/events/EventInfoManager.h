/*
 * Owns the managers of three standing events and lends them out. The pointers lead into this
 * object, so they must not outlive it.
 */
#pragma once
#include "features/activities/ChargeRewardInfoManager.h"
#include "features/activities/lotteries/ChessLotteryInfoManager.h"
#include "features/activities/lotteries/TurntableLotteryInfoManager.h"

// What the store knows of standing events.
class EventInfoManager {
 public:
  Ptr<::TurntableLotteryInfoManager> TurntableLotteryManager() { return &turntable_; }
  // The leading :: is needed because the method has the name of the class and hides it in here.
  Ptr<::ChessLotteryInfoManager> ChessLotteryInfoManager() { return &chess_; }
  Ptr<::ChargeRewardInfoManager> ChargeRewardInfoManager() { return &charge_; }

 private:
  ::TurntableLotteryInfoManager turntable_;
  ::ChessLotteryInfoManager chess_;
  ::ChargeRewardInfoManager charge_;
};
