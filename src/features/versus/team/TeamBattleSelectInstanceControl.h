/*
 * Holds the widgets of the screen where an instance is chosen, in two groups under goPlotPanel and
 * goActivePanel, of which the screen shows one at a time. Fields pairs them with their stored
 * names; the help button that the screen binds is not among them, as it comes with UIControlBase.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/versus/team/TeamBattleActiveInstItem.h"
#include "features/versus/team/TeamBattleInstanceItem.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/UITab.h"

class TeamBattleSelectInstanceControl final : public UIControlBase {
 public:
  Handle<UITabButton> tabActivtiy, tabPlot;
  Handle<Button> btnShop, btnFameHall;
  // Of the story
  Handle<SceneObject> goPlotPanel;
  Handle<TeamBattleInstanceItem> instanceTemplate;
  Handle<Grid> instanceGrid;
  // Of the season
  Handle<SceneObject> goActivePanel, btnActiveInstStart;
  Handle<TeamBattleActiveInstItem> guildInstItem, normalInstItem;  // the first one's place; the others' template
  Handle<Grid> activeInstGrid, activeRewardGrid;
  // Used in two ways: the screen looks for a ScrollView on the same object to return to the top,
  // and hands the panel itself to the particles of the selection effect as their parent panel.
  Handle<Panel> activeInstScroll;
  Handle<Label> lbActiveInstTitle, lbActiveInstTime, lbRemainCount;
  Handle<Sprite2D> spBossPic;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("tabActivtiy", tabActivtiy)("tabPlot", tabPlot)("btnShop", btnShop)("btnFameHall", btnFameHall);
    f("goPlotPanel", goPlotPanel)("instanceTemplate", instanceTemplate)("instanceGrid", instanceGrid);
    f("goActivePanel", goActivePanel)("guildInstItem", guildInstItem)("normalInstItem", normalInstItem);
    f("activeInstGrid", activeInstGrid)("activeInstScroll", activeInstScroll)("spBossPic", spBossPic);
    f("lbActiveInstTitle", lbActiveInstTitle)("lbActiveInstTime", lbActiveInstTime)("lbRemainCount", lbRemainCount);
    f("activeRewardGrid", activeRewardGrid)("btnActiveInstStart", btnActiveInstStart);
  }
};
