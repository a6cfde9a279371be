/*
 * Holds the widgets of the result screen, with no behaviour beyond listing them by name in Fields.
 * The screen shows one of the two effects first and the result panel after it.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/versus/team/InstanceBattleInfoPanel.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"

class TeamBattleInstanceResultControl final : public UIControlBase {
 public:
  Handle<SceneObject> successEffect, failedEffect;  // at first
  // dropItemPanel and clearanceTimePanel are switched separately: the one depends on whether the
  // server gave items, the other on a victory.
  Handle<SceneObject> resultPanel, dropItemPanel, clearanceTimePanel;
  Handle<ScrollView> dropItemScrollView;
  Handle<Grid> dropItemGrid, dropItemGrid2;  // the second for more than ten
  // A template that stays hidden; each item shown is a copy of it, added to one of the two grids.
  Handle<DropItemInfo> dropItemPrefab;
  Handle<Label> lbFailed, lbClearanceTime, lbLost;
  Handle<Button> btnBackMainCity, btnBackTeamBattle, btnDamageRank, btnOnceMore;
  Handle<Grid> ways;  // out of here
  Handle<InstanceBattleInfoPanel> battleInfoPanel;

  void Fields(FieldList& f) override {
    // The base class adds its own fields first.
    UIControlBase::Fields(f);
    f("successEffect", successEffect)("failedEffect", failedEffect)("resultPanel", resultPanel);
    f("dropItemPanel", dropItemPanel)("dropItemScrollView", dropItemScrollView)("dropItemGrid", dropItemGrid);
    f("dropItemGrid2", dropItemGrid2)("dropItemPrefab", dropItemPrefab)("clearanceTimePanel", clearanceTimePanel);
    f("lbClearanceTime", lbClearanceTime)("lbLost", lbLost)("btnBackMainCity", btnBackMainCity)("btnBackTeamBattle",
                                                                                                btnBackTeamBattle);
    f("btnDamageRank", btnDamageRank)("btnOnceMore", btnOnceMore)("ways", ways)("lbFailed", lbFailed);
    f("battleInfoPanel", battleInfoPanel);
  }
};
