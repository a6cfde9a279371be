/*
 * Declares the widgets of the world tree's page: rewards and pictures for the steps, the buttons,
 * a tree for each world and the dial that turns between worlds.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/activities/version/WorldTreeParts.h"
#include "features/chapters/worldmap/LevelSelectWorldBtn.h"
#include "ui/UIControlBase.h"

class WorldTreeRewardControl final : public UIControlBase {
 public:
  std::vector<Handle<TreeProgressRewardItem>> trProgresRewards;  // one for each step
  // Element 0 is the root, so step i has picture i + 1 but reward i.
  std::vector<Handle<WorldTreeProgressPic>> progressPic;         // the root first
  Handle<SceneObject> btnHide, btnMovie, btnUnlock, btnReward, btnClose, goPicList;
  Handle<Label> lbHide, lbUnlock, lbReward;
  std::vector<Handle<SceneObject>> txWorldTree;  // one for each world

  // The dial: five slots on a ring
  std::vector<Handle<LevelSelectWorldBtn>> btnWorldChanges;
  Handle<DragObject> btnWorldChangeDrag;
  Handle<RotationTween> worldBtnsRotation;

  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    // Eight pictures for seven rewards: the root has a picture and brings nothing. Change one
    // number and the other must follow.
    f("trProgresRewards", trProgresRewards, 7)("progressPic", progressPic, 8)("btnHide", btnHide)("btnMovie", btnMovie);
    f("btnUnlock", btnUnlock)("btnReward", btnReward)("btnClose", btnClose)("goPicList", goPicList)("lbHide", lbHide);
    f("lbUnlock", lbUnlock)("lbReward", lbReward)("txWorldTree", txWorldTree, 3);
    f("btnWorldChanges", btnWorldChanges, 5)("btnWorldChangeDrag", btnWorldChangeDrag);
    f("worldBtnsRotation", worldBtnsRotation);
  }
};
