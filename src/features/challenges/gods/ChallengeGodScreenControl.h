/*
 * Holds the handles to the widgets of the level selection, without any behaviour. Screens and
 * components reach them through the control, so a text such as the entries label can be written
 * from more than one place.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/challenges/gods/ChallengeGodInstanceItemControl.h"
#include "features/challenges/gods/ChallengeGodLoadingTips.h"
#include "ui/UIControlBase.h"

class ChallengeGodScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnBack;
  Handle<Grid> instanceGrid;
  Handle<ChallengeGodInstanceItemControl> goInstanceItemTemplate;
  Handle<Label> lbSurplusTime;  // entries
  Handle<ChallengeGodLoadingTipsControl> goLoading;
  Handle<Label> lbBattleCancel;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnBack", btnBack)("instanceGrid", instanceGrid)("goInstanceItemTemplate", goInstanceItemTemplate);
    f("lbSurplusTime", lbSurplusTime)("goLoading", goLoading)("lbBattleCancel", lbBattleCancel);
  }
};
