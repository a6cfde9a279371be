/*
 * Holds the widgets of a screen that shows normal and high rewards side by side, a title and a
 * grid for each, and hands them to the field list by name; it adds no behaviour of its own.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class RewardDisplayScreenControl final : public UIControlBase {
 public:
  Handle<ItemShowCompent> templateReward;
  Handle<Label> lbTitleNormal, lbTitleHigh;
  Handle<Grid> gridNormal, gridHigh;
  Handle<SceneObject> btnCloseMask, goCloseTip;          // a tap anywhere closes it ...
  Handle<SceneObject> btnPassportClose, btnPassportBuy;  // ... or these do
  Handle<SceneObject> itemInfoParent;                    // where details open
  // A handle added above also needs its pair of name and member here.
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("templateReward", templateReward)("lbTitleNormal", lbTitleNormal)("gridNormal", gridNormal);
    f("lbTitleHigh", lbTitleHigh)("gridHigh", gridHigh)("btnCloseMask", btnCloseMask)("goCloseTip", goCloseTip);
    f("btnPassportClose", btnPassportClose)("btnPassportBuy", btnPassportBuy)("itemInfoParent", itemInfoParent);
  }
};
