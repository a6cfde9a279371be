#pragma once
#include "Forward.h"
#include "lang/Lang.h"

// The lottery with its two wheels, as the server has told it.
class TurntableLotteryInfoManager {
 public:
  Shared<Proto::CS::ResShopTurntableLotteryInfo> info;
  bool IsActive() const;
  // Only while it is active.
  int32 StepOneTokenId() const;  // items that a draw costs
  int32 StepTwoTokenId() const;
};
