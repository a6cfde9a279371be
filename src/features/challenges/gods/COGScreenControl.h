/*
 * Holds the widgets of the hub and of its three mode panels as handles, which Fields ties to their
 * names. The panels build on one another: a plain one has the grid and the item template, one with
 * seasons adds the time left, and the quick one adds the runs. An override of Fields calls its
 * base first so that the inherited widgets are bound too.
 */
#pragma once
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/challenges/gods/ChallengeGodInstanceItemControl.h"
#include "features/challenges/gods/ChallengeGodLoadingTips.h"
#include "features/challenges/gods/quick/COGQuickFriendItem.h"
#include "ui/UIControlBase.h"

// The levels of one mode.
class COGModeScreenControl : public UIControlBase {
 public:
  Handle<Grid> instanceGrid;
  // COGInstanceList::Init adds a copy of it to the grid for each level.
  Handle<ChallengeGodInstanceItemControl> goInstanceItemTemplate;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("instanceGrid", instanceGrid)("goInstanceItemTemplate", goInstanceItemTemplate);
  }
};

// Those of a mode with seasons.
class COGSingleScreenControl : public COGModeScreenControl {
 public:
  Handle<Label> lbSurplusTime;                      // until the season ends
  // They don't show together: UpdateCountdown picks one by whether the season runs, and neither
  // while input is held back outside a season.
  Handle<SceneObject> RightgroupScroll, noOpenSea;  // the list, and what stands there between seasons
  void Fields(FieldList& f) override {
    COGModeScreenControl::Fields(f);
    f("lbSurplusTime", lbSurplusTime)("RightgroupScroll", RightgroupScroll)("noOpenSea", noOpenSea);
  }
};
class COGQuickScreenControl final : public COGSingleScreenControl {
 public:
  Handle<Label> lbSurplusTimes;  // runs with a reward
  void Fields(FieldList& f) override {
    COGSingleScreenControl::Fields(f);
    f("lbSurplusTimes", lbSurplusTimes);
  }
};
class COGNetScreenControl final : public COGModeScreenControl {
 public:
  // Declared anew because this panel derives from the plain one; the countdown for panels with
  // seasons can't take it.
  Handle<Label> lbSurplusTime;
  void Fields(FieldList& f) override {
    COGModeScreenControl::Fields(f);
    f("lbSurplusTime", lbSurplusTime);
  }
};

class COGScreenControl final : public UIControlBase {
 public:
  Handle<ChallengeGodLoadingTipsControl> goLoading;
  Handle<Label> lbBattleCancel, lbBtnStore;
  Handle<SceneObject> singleMode, quickMode;  // tabs
  Handle<Sprite> singleModeIcon, quickModeIcon, spSingle, spQuick;
  Handle<Label> lbSingle, lbQuick;
  Handle<SceneObject> iconSingleffect, iconQuickEffect, singleLock, quickLock;
  Handle<COGSingleScreenControl> singleModeScreenCtrl;
  Handle<COGQuickScreenControl> quickModeScreenCtrl;
  Handle<COGNetScreenControl> netModeScreenCtrl;
  Handle<Button> btnGoChallengeShop;
  Handle<SceneObject> checkMultip;  // where helpers are chosen
  Handle<Button> checkMultipOKBtn, checkMultipCloseBtn, checkMultipRefreshBtn;
  std::vector<Handle<COGQuickFriendItem>> gridFridendList;
  Handle<Sprite> costRefresh;
  Handle<Label> costRefreshCount;
  Handle<Widget> bg;
  Handle<Widget> bgTexture, blackEdge;
  Action<> onUpdate;  // every 10th frame

  void Update() override {
    // At 60 frames a second this makes six calls a second, plenty for a countdown in minutes.
    if (Time::frameCount % 10 == 0) onUpdate();
  }
  void Fields(FieldList& f) override;
};
