/*
 * Binds the widgets of the trial's store: a list of buffs on offer, a list of those owned, and
 * four fixed rows for services.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/trial/TheTrialOfBraveBuffItem.h"
#include "ui/UIControlBase.h"

class TheTrialOfBraveStoreControl final : public UIControlBase {
 public:
  Handle<Button> btnClose;
  Handle<Label> lbGold, lbBuyAccount;
  // Both lists copy this one template, while the service rows below stand in the prefab itself.
  Handle<TheTrialOfBraveStoreBuffItem> buffItem;  // to copy from
  Handle<TheTrialOfBraveStoreBuffItem> hpBuyItem, energyBuyItem, reviveBuyItem, refreshBuyItem;
  Handle<Grid> haveBuffGrid, buyBuffGrid;
  Handle<ScrollView> haveBuffScroll, buyBuffScroll;
  Handle<Toggle> btnNoCost;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("lbGold", lbGold)("lbBuyAccount", lbBuyAccount)("buffItem", buffItem);
    f("hpBuyItem", hpBuyItem)("energyBuyItem", energyBuyItem)("reviveBuyItem", reviveBuyItem);
    f("refreshBuyItem", refreshBuyItem)("haveBuffGrid", haveBuffGrid)("buyBuffGrid", buyBuffGrid);
    // A prefab may lack btnNoCost.
    f("haveBuffScroll", haveBuffScroll)("buyBuffScroll", buyBuffScroll)("btnNoCost", btnNoCost, Optional);
  }
};
