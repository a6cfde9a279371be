/*
 * Holds the handles through which the result screen reaches its widgets, with no logic of its own.
 * Fields lists each one under its name, after the base class has listed its own. The screen hides
 * the success, failure, reward, damage and rank parts on loading and then reveals those that fit
 * the outcome.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/chapters/results/HurtDetailItem.h"
#include "features/chapters/results/InstanceResultScreenControl.h"
#include "ui/UIControlBase.h"

class ChallengeGodResultControl final : public UIControlBase {
 public:
  Handle<InstanceSuccessResultControl> successResultControl;
  Handle<InstanceFailedResultControl> failedResultControl;
  Handle<InstanceRewardPanel> rewardPanel;
  Handle<Label> curPower;
  Handle<SceneObject> goNetWaitingMask, HurtDetail;
  Handle<Button> HurtDetailClosebtn;
  std::vector<Handle<HurtDetailItem>> hurtDetailItems;
  Handle<SceneObject> rankRoot;
  Handle<Label> lbNewRank, lbRecord;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("successResultControl", successResultControl)("failedResultControl", failedResultControl);
    f("rewardPanel", rewardPanel)("curPower", curPower)("goNetWaitingMask", goNetWaitingMask);
    /* The list of damage rows is declared with a size of 3, unlike the single widgets around it. */
    f("HurtDetail", HurtDetail)("HurtDetailClosebtn", HurtDetailClosebtn)("hurtDetailItems", hurtDetailItems, 3);
    f("rankRoot", rankRoot)("lbNewRank", lbNewRank)("lbRecord", lbRecord);
  }
};
