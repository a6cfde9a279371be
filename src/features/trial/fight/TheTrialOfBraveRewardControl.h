/*
 * Binds the widgets of the reward list by name, among them a grid and a template for difficulties
 * and another pair for layers. The screen's header is included because it declares the type of
 * rewardItem.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/trial/fight/TheTrialOfBraveRewardScreen.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/Prices.h"

class TheTrialOfBraveRewardControl final : public UIControlBase {
 public:
  Handle<Button> btnClose;
  Handle<Panel> diffPanel;
  Handle<Grid> diffGrid, rewardGrid;
  Handle<ButtonAndTxt> btnDiffItem;  // to copy from, like the next
  Handle<TheTrialOfBraveRewardItem> rewardItem;
  Handle<Slider> biffSlider;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("diffPanel", diffPanel)("diffGrid", diffGrid)("rewardGrid", rewardGrid);
    f("btnDiffItem", btnDiffItem)("rewardItem", rewardItem)("biffSlider", biffSlider);
  }
};
