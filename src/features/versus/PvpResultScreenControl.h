/*
 * Holds the widgets of the duel's result for PvpResultScreen and pairs them with their names in
 * Fields. None is marked Optional, and the screen uses them without checks.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/versus/PvpRoleInfoItem.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"

class PvpResultScreenControl final : public UIControlBase {
 public:
  Handle<Button> btnMainCity, btnBackRoom, btnOnceMore, btnInfo;
  Handle<Grid> ways;  // out of here
  Handle<PvpRoleInfoItem> infoP1;
  Handle<SceneObject> dropPanel;  // rewards of the next rank that has some
  Handle<ScrollView> dropScrollView;
  Handle<Grid> dropItemGrids;
  // A pattern: ShowReward adds a copy to dropItemGrids for each cell and then repositions the
  // grid.
  Handle<DropItemInfo> dropItemPrefab;
  Handle<Label> nextRewardRank, curPlayerRank, curRankLevelEXP, reWardEXP;
  Handle<Sprite> exp;
  Handle<Label> netxExp, ShowTitle;
  // Copied into showGrid once per deed; its first child must carry the Label that takes the text.
  Handle<SceneObject> showInfo;  // a line of the deeds
  Handle<Grid> showGrid;
  Handle<SceneObject> successPanel, resultInfoPanel;
  Handle<Sprite> gameResultPic;
  Handle<Label> rankName;
  Handle<Sprite> pvpRankPic;
  // The first appears together with the rank's picture, the second a second later.
  Handle<SceneObject> eff_1, eff_2;

  void Fields(FieldList& f) override {
    // Keeps the handles of the base in the list.
    UIControlBase::Fields(f);
    f("btnMainCity", btnMainCity)("btnBackRoom", btnBackRoom)("btnOnceMore", btnOnceMore)("btnInfo", btnInfo);
    f("ways", ways)("infoP1", infoP1);
    f("dropPanel", dropPanel)("dropScrollView", dropScrollView)("dropItemGrids", dropItemGrids);
    f("dropItemPrefab", dropItemPrefab)("nextRewardRank", nextRewardRank)("curPlayerRank", curPlayerRank);
    f("curRankLevelEXP", curRankLevelEXP)("reWardEXP", reWardEXP)("exp", exp)("netxExp", netxExp);
    f("ShowTitle", ShowTitle)("showInfo", showInfo)("showGrid", showGrid)("successPanel", successPanel);
    f("resultInfoPanel", resultInfoPanel)("gameResultPic", gameResultPic)("rankName", rankName);
    f("pvpRankPic", pvpRankPic)("eff_1", eff_1)("eff_2", eff_2);
  }
};
