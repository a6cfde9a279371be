#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// What the first purchase brings on that day and the two after it.
class ChargeRewardInfoManager {
 public:
  bool IsInit() const { return info_ != nullptr; }
  void HandleChargeRewardInfoRes(Shared<Proto::CS::ChargeRewardCheckRes> reply);
  void HandleChargeRewardClaimRes(const Proto::CS::ChargeRewardClaimRes& reply);

  // Only once it is known (IsInit).
  bool IsCharged() const;
  int32 GetChargeDayCount() const;                    // days since then; -1 without a purchase
  Map<int32, int32> GetRewardByDay(int32 day) const;  // item -> count; days from 1 to 3
  bool IsClaimed(int32 day) const;
  bool IsAllClaimed() const { return IsClaimed(1) && IsClaimed(2) && IsClaimed(3); }

 private:
  Shared<Proto::CS::ChargeRewardCheckRes> info_;
};
