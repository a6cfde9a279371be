#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class PassportInfoManager;

// What a new level of the season has opened.
class PassportLevelUpTip final : public UIControlBase {
 public:
  Handle<ItemShowCompent> templateReward;  // with "SpEmpty", a place without anything
  Handle<Panel> panelNormal, panelHigh;
  Handle<Grid> gridNormalReward, gridHighReward;
  Handle<SceneObject> btnConfirm;
  Handle<Label> lbTip, lbHighTip;

  // Items and their counts.
  void UpdateRewardDic(const Map<int32, int32>& normal, const Map<int32, int32>& high,
                       Shared<PassportInfoManager> passport, Action<> confirmed);
  void Fields(FieldList& f) override;

 private:
  void Fill(Handle<Grid> grid, const Map<int32, int32>& items, bool isLocked);
  void Confirm();
  Action<> confirmCallback;
};
