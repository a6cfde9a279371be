/*
 * Holds the widgets of HookRewardsScreen and binds them to their layout names; the screen fills
 * them and copies the three templates for its rows.
 */
#pragma once
#include "features/chapters/worldmap/HookRewardsScreen.h"
#include "ui/UIControlBase.h"

class HookRewardsControl final : public UIControlBase {
 public:
  Handle<Button> btnClose, btnMaskClose, btnGetHookReward, btnQuestGo;
  Handle<Label> lbHookTitle, lbHookTime, lbGetHookReward, lbChapterLockTips, lbChasoLockTips;
  Handle<HookChapterTabButton> tabButtonTemplate;
  Handle<HookSubTabButton> tabSubButtonTemplate;
  Handle<HookReward> rewardItemTemplate;
  /* Clips the particles of the selection effect. */
  Handle<Panel> scrollViewPanel;
  /* The tabGrid holds difficulty tabs and chapter tabs as siblings, so their sibling order decides
     which chapters stand below which difficulty. */
  Handle<Grid> tabGrid, outputGrid, hookRewardGrid;
  Handle<SceneObject> goChapterLock, goChaosLock;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("btnMaskClose", btnMaskClose)("lbHookTitle", lbHookTitle)("lbHookTime", lbHookTime);
    f("scrollViewPanel", scrollViewPanel)("tabGrid", tabGrid)("tabButtonTemplate", tabButtonTemplate);
    f("tabSubButtonTemplate", tabSubButtonTemplate)("outputGrid", outputGrid);
    f("rewardItemTemplate", rewardItemTemplate)("hookRewardGrid", hookRewardGrid);
    f("btnGetHookReward", btnGetHookReward)("lbGetHookReward", lbGetHookReward)("btnQuestGo", btnQuestGo);
    f("goChapterLock", goChapterLock)("lbChapterLockTips", lbChapterLockTips)("goChaosLock", goChaosLock);
    /* The spelling must match the name in the layout. */
    f("lbChasoLockTips", lbChasoLockTips);
  }
};
