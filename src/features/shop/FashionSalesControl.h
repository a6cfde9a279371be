/*
 * Declares the widgets of the fashion sales page and of the entries in its lists. The screen
 * copies some of these entries once per table row and hands a pack its row through setInfo, which
 * also fills its labels.
 */
#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

class VideoPlayer;

// The entry of the lottery, and of a page with a weapon and clothes.
class FashionSalesItemControl : public UIControlBase {
 public:
  Handle<Label> lbName, lbDiscount;
  Handle<Sprite> spIcon, spSelect, spDiscount;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbName", lbName)("lbDiscount", lbDiscount)("spIcon", spIcon)("spSelect", spSelect)("spDiscount", spDiscount);
  }
};

// A pack of fashions for money.
class FashionSalesItem final : public FashionSalesItemControl {
 public:
  // Set by setInfo; the screen finds a pack by this row's id and buys from it.
  Ptr<Data::Transactions> itemSalesInfo;
  void setInfo(Ptr<Data::Transactions> row);
};

// Tickets for money.
class ConsumeSalesItem final : public UIControlBase {
 public:
  Handle<Label> lbBuyPrice, lbCount, lbName;
  Handle<Sprite> spIcon;
  Handle<SceneObject> btnBuy;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbBuyPrice", lbBuyPrice)("lbCount", lbCount)("lbName", lbName)("spIcon", spIcon)("btnBuy", btnBuy);
  }
};

class FashionSalesControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnBack, btnBudan, btnBuy, btnBuyWeapon, btnBuyClothes, btnlLotteryAdd;
  Handle<SceneObject> goAxeFashionBuyArea, goMoviePart, goLotteryPart;
  Handle<Label> LbSketch, LbSalesState, lbBuyWeapon, lbBuyClothes, lblLotteryNum, lbFashionTitle;
  Handle<Grid> itemGrid, gridAxeItem;
  // A template, like AxeFashionItem and goAxeItem: the screen copies it for its rows, while
  // LotteryItem is used itself.
  Handle<FashionSalesItem> itemTemp;
  Handle<FashionSalesItemControl> AxeFashionItem, LotteryItem;
  Handle<ConsumeSalesItem> goAxeItem;
  Handle<VideoPlayer> moviePlayer;
  Handle<SceneObject> movieTarget;
  Handle<Sprite> sp2dSalesInfo;
  void Fields(FieldList& f) override;
};
