/*
 * Binds the widgets of the trial's result screen by name: the banners for won and lost, the panels
 * for reward and drops, and the buttons that lead on. TTOBInstanceResultScreen fills them and
 * decides which of them are visible.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/DropItemInfo.h"
#include "ui/UIControlBase.h"

class TTOBInstanceResultControl final : public UIControlBase {
 public:
  Handle<SceneObject> goSuccessed, goFailed, rewardPanel, dropPanel, rankScoreObj;
  Handle<Label> lbPassTime, lbPassLevel, rankScoreLb, rankIndexLb, lbReStart, lbNeed, lbWhy;
  Handle<ScrollView> dropScrollView;
  std::vector<Handle<Grid>> dropItemGrids;  // few, many
  Handle<DropItemInfo> dropItemPrefab;
  Handle<Grid> btnsGrid;
  Handle<Button> btnTryAgain, btnBackLevel, btnBackToCity;
  Handle<Sprite> spNeed;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("goSuccessed", goSuccessed)("goFailed", goFailed)("rewardPanel", rewardPanel)("dropPanel", dropPanel);
    f("rankScoreObj", rankScoreObj)("lbPassTime", lbPassTime)("lbPassLevel", lbPassLevel)("rankScoreLb", rankScoreLb);
    f("rankIndexLb", rankIndexLb)("lbReStart", lbReStart)("lbNeed", lbNeed)("dropScrollView", dropScrollView);
    // Two grids are needed, since ShowDrops picks index 0 for fewer than ten pictures and index 1
    // from ten on.
    f("dropItemGrids", dropItemGrids, 2)("dropItemPrefab", dropItemPrefab)("btnsGrid", btnsGrid);
    f("btnTryAgain", btnTryAgain)("btnBackLevel", btnBackLevel)("btnBackToCity", btnBackToCity)("spNeed", spNeed);
    f("lbWhy", lbWhy);
  }
};
