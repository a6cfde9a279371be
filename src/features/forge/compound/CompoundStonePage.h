/*
 * Declares the page that turns materials and gold into gems. It is built as a tree: the page holds
 * rows for kinds of gem, each kind holds rows for its gems, and both levels keep a template beside
 * the list of rows. The page holds the chosen gem, and the row types take its id through
 * UpdateSelectId and SetSelectGemId so that they can mark it.
 */
#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "engine/ui/Widgets.h"

// A gem below its kind.
class CompoundScreenStoneSmallItem final : public Component {
 public:
  void UpdateInfo(Ptr<Data::CompoundGem> gem);
  void SetSelectGemId(int32 gemId);
  // Pairs each handle with a string key equal to its own name, so renaming a field means changing
  // both.
  void Fields(FieldList& f) override {
    f("lbName", lbName)("lbNum", lbNum)("btnItem", btnItem)("spGemIcon", spGemIcon)("spSelect", spSelect);
  }

 private:
  void OnClickGemItem();
  Ptr<Data::CompoundGem> mGemInfo;
  Handle<Label> lbName, lbNum;
  Handle<SceneObject> btnItem, spSelect;
  Handle<Sprite> spGemIcon;
};

// A kind of gem, which unfolds.
class CompoundScreenStoneBigItem final : public Component {
 public:
  void UpdateInfo(int32 gemType);
  void UpdateSelectId(int32 gemId);
  void OnGemListClick();
  void Fields(FieldList& f) override;

 private:
  Handle<Label> lbItemName, lbItemNameSelect;
  Handle<SceneObject> goItemBg, goSeletBg, btnGemList;
  Handle<Tween> playTween;
  Handle<CompoundScreenStoneSmallItem> smallItem;  // template
  std::vector<Handle<CompoundScreenStoneSmallItem>> mLstGemItem;
  // A kind starts folded.
  bool bGemListOpen = false;
};

// Gems out of materials and gold. It may fail, unless a rune protects it.
class CompoundScreenStone final : public Component {
 public:
  Handle<Label> lbUseRune;
  // Hands out the page's own pointer, not a copy of the gem.
  Ptr<Data::CompoundGem> GemInfo() const { return mGemInfo; }
  void ShowPage(Ptr<Data::CompoundGem> gem);  // none: the same as before
  void Fields(FieldList& f) override;

 private:
  void Bind();
  void UpdateStoneItem();
  void UpdateStoneInfos();
  void UpdateCostGold();
  void UpdateProtection();
  void SetCount(int32 count);
  int32 Count() const;
  void OnInputChange();
  void OnClickLeft();
  void OnClickRight();
  void OnClickMax();
  void OnClickUseRune();
  void OnClickCompound();

  Handle<TableLayout> tbLeftList;
  Handle<CompoundScreenStoneBigItem> stoneBigItem;  // template
  Handle<Label> lbStoneName, lbCompoundCostGold, lbCompoundCostItem, LbPropertyTitle, LbPropertyValue, LbRandomShow;
  Handle<Sprite> spStoneIcon, spNeedItemIcon, spRuneIcon;
  Handle<SceneObject> btnCompound, btnNoMateral, btnNoMoney, btnLeft, btnRight, btnMax, btnUseRune, spUsingRuneSign;
  Handle<InputField> ipNum;
  Handle<Label> lbRuneCount;

  Ptr<Data::CompoundGem> mGemInfo;
  std::vector<Handle<CompoundScreenStoneBigItem>> mLstGemItem;
  Color originCostColor_;
  int32 mMaxNum = 0;
  // The page starts on its first opening, with compounding allowed and no rune in use.
  bool bFirstOpen = true, mBCanCompound = true, usingProtectionRune = false;
};
