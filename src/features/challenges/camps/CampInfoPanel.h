/*
 * Declares the camp panel and the control with its widgets. The panel owns no data of the camp:
 * its owner calls Init once with the control, then OnCampInfoUpdate whenever the numbers change.
 */
#pragma once
#include <string>

#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class CampInfoPanelControl final : public UIControlBase {
 public:
  Handle<Sprite> spCampIcon;
  Handle<Label> lbCamp, lbCreed, lbCampLevel, lbCampExp;
  Handle<Sprite> spCampExp;
  Handle<Label> lbLevelTitle, lbSacrifice, lbSavior, lbSacrificeAdd, lbSaviorAdd, lbBtnGetGift;
  Handle<SceneObject> btnGetGift;
  Handle<Grid> gridReward;
  // None of these is Optional, and the panel uses them without checking.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("spCampIcon", spCampIcon)("lbCamp", lbCamp)("lbCreed", lbCreed)("lbCampLevel", lbCampLevel);
    f("lbCampExp", lbCampExp)("spCampExp", spCampExp)("lbLevelTitle", lbLevelTitle)("lbSacrifice", lbSacrifice);
    f("lbSavior", lbSavior)("lbSacrificeAdd", lbSacrificeAdd)("lbSaviorAdd", lbSaviorAdd);
    f("lbBtnGetGift", lbBtnGetGift)("btnGetGift", btnGetGift);
    f("gridReward", gridReward);
  }
};

// What the role's camp is and gives.
class CampInfoPanel final : public Component {
 public:
  void Init(Handle<CampInfoPanelControl> control);
  void OnCampInfoUpdate(int32 campId, int32 level, int32 campExp, int32 giftTime);

 private:
  void ShowGift(int32 giftTime, const std::string& rewards);
  void OnClickGetGift();
  Handle<CampInfoPanelControl> mControl;
  // Set by ShowGift and read by OnClickGetGift; false until the first update, so an early click
  // does nothing.
  bool canGetGift = false;
};
