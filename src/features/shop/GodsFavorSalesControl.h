/*
 * Holds the widgets of a shop screen and of one entry in its grid. Fields names each handle for
 * binding after the base class has added its own, and itemTemp is the pattern that the screen
 * copies for each row.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class GFSalesItem final : public UIControlBase {
 public:
  Handle<Label> lbBuyPrice, lbName;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbBuyPrice", lbBuyPrice)("lbName", lbName);
  }
};

class GodsFavorSalesControl final : public UIControlBase {
 public:
  Handle<Label> lbBottleCount;
  Handle<GFSalesItem> itemTemp;
  Handle<Grid> itemGrid;
  Handle<SceneObject> btnBack, btnBudan;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbBottleCount", lbBottleCount)("itemTemp", itemTemp)("itemGrid", itemGrid)("btnBack", btnBack);
    f("btnBudan", btnBudan);
  }
};
