/*
 * Fields that the mall's screen, its goods cells and its count box offer to the code that fills
 * them. The types hold handles to widgets and little state: a cell keeps its index among the
 * goods, the count box keeps the good to buy and two counts. MallScreenControl ties them together,
 * with one template cell, the grid and the count box. Each Fields pairs a name with its member, so
 * a handle added to a type needs its entry there as well.
 */
#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "ui/UIControlBase.h"

// How many of a mall's goods the player wants.
class MallBuyTips final : public UIControlBase {
 public:
  Handle<Label> lbItemName, lbSumPrice, lbBaseDesc;
  Handle<SceneObject> spItemPos, btnAddCount, btnReduceCount, btnMaxCount, btnSure, btnCancel;
  Handle<InputField> lbBuyCount;

  void ShowMallBuyTips(Shared<Proto::Com::ShopItem> shopItem);  // absent: nothing
  int32 CurrentCount() const { return currentCount; }
  // The count is private, so code outside the box reads it with CurrentCount and changes it
  // through here.
  void SetCurrentCount(int32 count);
  void Start() override;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbItemName", lbItemName)("lbSumPrice", lbSumPrice)("lbBaseDesc", lbBaseDesc)("spItemPos", spItemPos);
    f("btnAddCount", btnAddCount)("btnReduceCount", btnReduceCount)("btnMaxCount", btnMaxCount)("btnSure", btnSure);
    f("btnCancel", btnCancel)("lbBuyCount", lbBuyCount);
  }

 private:
  void OnInputChange();
  int32 CalSumPrice() const;
  void OnClickSure();
  Shared<Proto::Com::ShopItem> buyItem;
  // Both are 0 until a good is shown, so a count of 0 can mean that nothing has been chosen yet.
  int32 maxCount = 0, currentCount = 0;
};

class MallTemplateControl final : public UIControlBase {
 public:
  Handle<Label> lbItemName, lbCurPrice, lbTipInfo1, lbtipInfo2;  // the last two: what is left for him, and for all
  std::vector<Handle<SceneObject>> spBG;                         // one for each kind of mall
  std::vector<Handle<SceneObject>> spConsumeType;                // soul jade, guild, feats, arena
  Handle<SceneObject> iconPos, spSoldOut;
  int32 index = 0;  // of its goods
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("lbItemName", lbItemName)("lbCurPrice", lbCurPrice)("lbTipInfo1", lbTipInfo1)("lbtipInfo2", lbtipInfo2);
    // The numbers go with the lists: 3 backgrounds, and 4 signs for the four kinds of money named
    // at spConsumeType.
    f("spBG", spBG, 3)("spConsumeType", spConsumeType, 4)("iconPos", iconPos)("spSoldOut", spSoldOut);
  }
};

class MallScreenControl final : public UIControlBase {
 public:
  Handle<SceneObject> btnClose;
  Handle<Label> lbGold, lbCurrency, lbMallTitle, lbEmpty;
  // One shorter than a cell's spConsumeType, which begins with soul jade: guild is 0 here and 1
  // there, arena 2 here and 3 there. An index for one list doesn't fit the other.
  std::vector<Handle<SceneObject>> spCurrency;  // guild, feats, arena
  Handle<Grid> gridItemGroup;
  Handle<MallTemplateControl> itemTemplateControl;
  Handle<SceneObject> objNPCNode;  // the shopkeeper
  Handle<SceneObject> mysteriousTipControl, timeLimitTipControl;
  Handle<Label> lbAutoRefresh, lbRefreshTime;
  Handle<SceneObject> btnRefresh;
  Handle<MallBuyTips> mallBuyTipsControl;
  Handle<SceneObject> objRefresh, btnRefreshSure, btnRefreshCancel;
  Handle<Toggle> toggleCheck;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("btnClose", btnClose)("lbGold", lbGold)("lbCurrency", lbCurrency)("lbMallTitle", lbMallTitle);
    // Alone among these fields it is marked Optional, so code that uses it must reckon with a
    // layout that lacks it.
    f("lbEmpty", lbEmpty, Optional);
    f("spCurrency", spCurrency, 3)("gridItemGroup", gridItemGroup)("itemTemplateControl", itemTemplateControl);
    f("objNPCNode", objNPCNode)("mysteriousTipControl", mysteriousTipControl);
    f("timeLimitTipControl", timeLimitTipControl)("lbAutoRefresh", lbAutoRefresh)("lbRefreshTime", lbRefreshTime);
    f("btnRefresh", btnRefresh)("mallBuyTipsControl", mallBuyTipsControl)("objRefresh", objRefresh);
    f("btnRefreshSure", btnRefreshSure)("btnRefreshCancel", btnRefreshCancel)("toggleCheck", toggleCheck);
  }
};
