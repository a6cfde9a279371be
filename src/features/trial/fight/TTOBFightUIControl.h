/*
 * Holds the widgets of the trial's display during a fight. Fields binds them by name, and Start
 * then finds the two tweens that slide the right side.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/trial/TheTrialOfBraveRoleInfo.h"
#include "ui/UIControlBase.h"

class TTOBFightUIControl final : public UIControlBase {
 public:
  Handle<SceneObject> rightScreen;  // slides in and out by its two tweens
  // Not among the Fields. They are empty until Start has run, which OnClickArrow allows for.
  Handle<PositionTween> tpShow, tpHide;
  Handle<Button> btnArrow, btnDoorInput;
  Handle<Label> lbLevel, lbTip, lbDiff, rankScoreLb, rankScoreLbAdd, ttobCoinLb, lbAcquiredGoods, lbNextGoods;
  Handle<Grid> objAwardGridGet, objAwardGridCurLevel;
  Handle<ScrollView> scrollAwardGet, scrollAwardCurLevel;
  Handle<InputField> lbDoorInput;
  Handle<TheTrialOfBraveRoleInfo> mRoleInfo;

  // The tweens are told apart only by their order on rightScreen: the first shows, the second
  // hides. Swapping them there would turn the arrow's effect round.
  void Start() override {
    const auto tweens = rightScreen->GetAll<PositionTween>();
    tpShow = tweens.at(0);
    tpHide = tweens.at(1);
  }
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("rightScreen", rightScreen)("btnArrow", btnArrow)("btnDoorInput", btnDoorInput, Optional)("lbLevel", lbLevel);
    f("lbTip", lbTip)("lbDiff", lbDiff)("rankScoreLb", rankScoreLb)("rankScoreLbAdd", rankScoreLbAdd);
    f("ttobCoinLb", ttobCoinLb)("lbAcquiredGoods", lbAcquiredGoods, Optional)("lbNextGoods", lbNextGoods, Optional);
    f("objAwardGridGet", objAwardGridGet, Optional)("objAwardGridCurLevel", objAwardGridCurLevel, Optional);
    f("scrollAwardGet", scrollAwardGet, Optional)("scrollAwardCurLevel", scrollAwardCurLevel, Optional);
    f("lbDoorInput", lbDoorInput, Optional)("mRoleInfo", mRoleInfo);
  }
};
