/*
 * Binds the widgets of the screen before the fight to handles, which Fields lists by name after
 * those of the base class; WorldBossScreen hooks up the buttons and fills in the rest.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class WorldBossScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnBack, btnStart;
  Handle<Label> lbName, lbLevel, lbProperty, lbPropertyNumber, lbBossName, lbBossSayText;
  Handle<Grid> rewardGrid;
  Handle<Label> lbActivityTime;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnBack", btnBack)("btnStart", btnStart)("lbName", lbName)("lbLevel", lbLevel)("lbProperty", lbProperty);
    f("lbPropertyNumber", lbPropertyNumber)("lbBossName", lbBossName)("lbBossSayText", lbBossSayText);
    f("rewardGrid", rewardGrid)("lbActivityTime", lbActivityTime);
  }
};
