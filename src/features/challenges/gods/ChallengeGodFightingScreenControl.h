/*
 * Holds the widgets of the team battle's screen and ties them to names through Fields. The battle
 * screen's code fills and shows them; nothing here acts by itself.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/challenges/gods/ChallengeGodPlayerControl.h"
#include "ui/UIControlBase.h"

class ChallengeGodFightingScreenControl final : public UIControlBase {
 public:
  Handle<Grid> playerGrid;
  Handle<ChallengeGodPlayerControl> templateCtrl;
  Handle<SceneObject> goReborn;  // offers to get up again
  Handle<Button> btnRebornConfirm;
  Handle<Label> lbRebornTimeCountdown;
  Handle<SceneObject> goWaitFightingStart;
  Handle<Label> lbJewelCost, lbJewelCount, lbWaitingPlayer, lbWaitingReborn, lbReborn;
  // The base registers its own fields first. A handle added above needs its entry here too, as the
  // names are what links it.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("playerGrid", playerGrid)("templateCtrl", templateCtrl)("goReborn", goReborn);
    f("btnRebornConfirm", btnRebornConfirm)("lbRebornTimeCountdown", lbRebornTimeCountdown);
    f("goWaitFightingStart", goWaitFightingStart)("lbJewelCost", lbJewelCost)("lbJewelCount", lbJewelCount);
    f("lbWaitingPlayer", lbWaitingPlayer)("lbWaitingReborn", lbWaitingReborn)("lbReborn", lbReborn);
  }
};
