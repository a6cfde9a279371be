/*
 * Declares the panel for joining or changing a camp, and the control with its widgets. The control
 * only holds handles; CampSwitchScreen keeps the selection and the price and acts on them.
 */
#pragma once
#include <vector>

#include "engine/ui/Widgets.h"
#include "features/challenges/camps/CampSwitchItem.h"
#include "ui/UIControlBase.h"

class CampSwitchScreenControl final : public UIControlBase {
 public:
  std::vector<Handle<CampSwitchItem>> campItems;
  Handle<Label> lbSwitchTips, lbSwitchCost;
  Handle<Sprite> spSwitchCost;
  Handle<SceneObject> btnBack, btnSwitch, goSelectEff;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("campItems", campItems, 3)("lbSwitchTips", lbSwitchTips)("lbSwitchCost", lbSwitchCost);
    f("spSwitchCost", spSwitchCost)("btnBack", btnBack)("btnSwitch", btnSwitch)("goSelectEff", goSelectEff);
  }
};

// In the camp's screen: the first camp is free, another one has its price.
class CampSwitchScreen final : public Component {
 public:
  void Init(Handle<CampSwitchScreenControl> control);
  void OpenCampSwitchScreen();
  void OpenCampSwitchScreen(int32 selectCamp);
  void OnClose();

 private:
  void ReadPrice();
  bool CanPay() const;  // the first camp costs nothing
  void ShowPrice();
  void OnSelectOneCamp(int32 camp);
  void OnClickBack();
  void OnClickSwitch();

  // Empty until Init has run; the opening takes an empty handle as the sign that Init is still
  // due.
  Handle<CampSwitchScreenControl> mControl;
  int32 curSelectedCamp = 0;
  // They hold unless the global SwitchCampCost value replaces them in ReadPrice.
  int32 switchCostItem = 1138, switchCostCount = 100;
};
