/*
 * Declares the widgets of a quest page with two tabs and of one quest row on it. The page holds a
 * template row and the grid for the rows; a row in turn holds a template reward and the grid for
 * its rewards.
 */
#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class NewQuestInfo;

class ActivityQuestInfoItem final : public UIControlBase {
 public:
  Handle<Label> lbQuestDes, lbProgress;
  Handle<SceneObject> btnGuide, btnClaim, btnClaimed, btnUnableClaim;
  Handle<Grid> gridReward;
  Handle<ItemShowCompent> templateReward;
  void Init(Shared<NewQuestInfo> quest);
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void UpdateRewardItemList();
  void OnClickBtnGuide();
  void OnClickBtnClaim();
  Shared<NewQuestInfo> info;
  std::vector<Handle<ItemShowCompent>> rewardItemList;
};

class VersionActivityQuestScreenControl final : public UIControlBase {
 public:
  Handle<ActivityQuestInfoItem> templateQuest;
  Handle<SceneObject> btnTab1, btnTab2;  // with "GoSelect" and "GoUnSelect"
  Handle<SceneObject> btnClose;
  Handle<Grid> gridQuest;
  Handle<ScrollView> panelQuest;
  Handle<Sprite> spProgress;
  Handle<Label> lbProgress;  // of its own currency today
  // The base's fields go first, then the page's own. A handle added above must be listed here too,
  // or the list never hears of it.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("templateQuest", templateQuest)("btnTab1", btnTab1)("btnTab2", btnTab2)("btnClose", btnClose);
    f("gridQuest", gridQuest)("panelQuest", panelQuest)("spProgress", spProgress)("lbProgress", lbProgress);
  }
};
