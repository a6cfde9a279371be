/*
 * Holds the handles that GetItemScreen works with: the grid, the icon it copies into that grid,
 * the labels, and the parent it gives to icons for their details.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/UIControlBase.h"

class GetItemControl final : public UIControlBase {
 public:
  Handle<SceneObject> itemGroup, btnClose;
  Handle<ItemShowCompent> itemTemp;
  Handle<Grid> itemGrid;
  Handle<Label> lbGetItemTitle, lbBtnSure;
  Handle<SceneObject> parentItem;  // where details open
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("lbGetItemTitle", lbGetItemTitle)("itemGroup", itemGroup)("itemGrid", itemGrid);
    f("itemTemp", itemTemp)("lbBtnSure", lbBtnSure)("parentItem", parentItem);
  }
};
