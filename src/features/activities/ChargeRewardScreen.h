#pragma once
#include "core/UIMsg.h"
#include "ui/Screen.h"

class ChargeRewardScreenControl;

// Three days of rewards after the first purchase.
class ChargeRewardScreen final : public Screen<ChargeRewardScreenControl> {
 public:
  void OnLoadSuccess() override;

 private:
  void UpdateItemList();
  void LoadUIEff();
  void OnMsgEvent_RewardGot(const Message<UIMsg>& message);
};
