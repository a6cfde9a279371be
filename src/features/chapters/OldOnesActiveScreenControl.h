/*
 * Holds the widgets of the boss screen and of its two kinds of repeated cells. Each class lists
 * its handles by name in Fields, after those of its base. The screen copies the two template cells
 * into grids and fills the copies through Init and InitItemIcon, so a row keeps its offer while a
 * reward cell keeps just its icon.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/chapters/OldOnesInfo.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class OldOnesInfoItem final : public UIControlBase {
 public:
  Handle<Label> lbOldOnesTitle;
  // goSelect is the mark of the selected row; SetSelect only switches it, and the screen sees to
  // it that one row at a time has it.
  Handle<SceneObject> btnOldOnesSelect, goSelect;
  // Set by Init and read back by the screen on selection and challenge, so a row needs its Init
  // before it can be selected.
  OldOnesInfo::Offer ActiveInfo;
  void Init(OldOnesInfo::Offer offer, Action<Handle<OldOnesInfoItem>> selected);
  void SetSelect(bool isSelect) { goSelect->SetActive(isSelect); }
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbOldOnesTitle", lbOldOnesTitle)("btnOldOnesSelect", btnOldOnesSelect)("goSelect", goSelect);
  }
};

class OldOnesRewardItem final : public UIControlBase {
 public:
  Handle<Label> lbItemNum;
  // Null until the first text that isn't empty; from then on the same icon is changed in place.
  Handle<ItemShowCompent> itemInfo;
  void InitItemIcon(const std::string& text);  // "item$count"
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbItemNum", lbItemNum);
  }
};

class OldOnesActiveScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose, btnRule, btnPrevStage, btnPostStage, btnGetReward, btnChallenge;
  Handle<Sprite2D> bossPic;
  Handle<Label> lbActiveTime, lbBossName, lbAngerValue, lbGetReward, lbChallengeNum;
  Handle<ScrollView> oldOnesInfoScroll, challengeRewardScroll, dropRewardScroll;
  Handle<Grid> oldOnesInfoGrid, challengeRewardGrid, dropRewardGrid;
  Handle<OldOnesInfoItem> oldOnesInfoItem;          // to copy from,
  Handle<OldOnesRewardItem> challengeRewardItem;  // both
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("bossPic", bossPic)("btnRule", btnRule)("lbActiveTime", lbActiveTime);
    f("oldOnesInfoScroll", oldOnesInfoScroll)("oldOnesInfoGrid", oldOnesInfoGrid)("oldOnesInfoItem", oldOnesInfoItem);
    f("lbBossName", lbBossName)("btnPrevStage", btnPrevStage)("btnPostStage", btnPostStage);
    f("lbAngerValue", lbAngerValue)("challengeRewardScroll", challengeRewardScroll);
    f("challengeRewardGrid", challengeRewardGrid)("challengeRewardItem", challengeRewardItem);
    f("btnGetReward", btnGetReward)("lbGetReward", lbGetReward)("dropRewardScroll", dropRewardScroll);
    f("dropRewardGrid", dropRewardGrid)("lbChallengeNum", lbChallengeNum)("btnChallenge", btnChallenge);
  }
};
