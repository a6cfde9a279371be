#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class PassportInfoManager;

// A chest that the day's experience of the season opens.
class PassportChestItem final : public UIControlBase {
 public:
  Handle<SceneObject> rewardGet, btnReward;
  Handle<Label> lbDailyProgressVal;
  Color receiveColor = {1, 222 / 255.0f, 175 / 255.0f, 1};  // of the number, once it has been reached

  void Init(Shared<Proto::CS::PassportChestReward> data);
  Shared<Proto::CS::PassportChestReward> RewardData() const { return rewardData_; }
  void SetRecieive();  // the server has given it
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("rewardGet", rewardGet)("btnReward", btnReward)("lbDailyProgressVal", lbDailyProgressVal);
    f("receiveColor", receiveColor, Optional);
  }

 private:
  void Glisten(bool on);
  Shared<Proto::CS::PassportChestReward> rewardData_;
  Handle<SceneObject> effect_;
  bool isGlistening_ = false, isEffectAsked_ = false;
};
