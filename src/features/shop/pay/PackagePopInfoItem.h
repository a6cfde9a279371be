/*
 * Declares the widget that shows one chapter package and lets the player buy it, keeping the
 * package handed to InitChapterPackage for its later clicks.
 */
#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ShopWords.h"
#include "ui/UIControlBase.h"

// The package of a chapter, with all that is in it.
class PackagePopInfoItem final : public UIControlBase {
 public:
  Handle<Label> lbName, lbPrice, lbCurrencyCount, lbTip1, lbLeftCount;
  Handle<TextureWidget> txIcon;
  Handle<Sprite> spCurrency;
  Handle<SceneObject> btnBuy, btnSold;
  Handle<ItemShowCompent> templateReward;
  Handle<Grid> gridReward;
  Handle<Panel> panelParent;  // clips its effect

  void InitChapterPackage(Shared<ChapterPackageInfo> info, QevCollectBillingEntrance entrance);
  // Null until InitChapterPackage has run.
  Shared<ChapterPackageInfo> GetChapterPackageInfo() const { return chapterPackageInfo; }
  int32 GetPackageTransactionId() const;  // -1: not paid with money
  void Fields(FieldList& f) override;

 private:
  void OnClickBtnChapterPackageBuy();
  static void GoToHunYu();
  Shared<ChapterPackageInfo> chapterPackageInfo;
  // Passed on to BuyForMoney; purchases that are free or paid in items don't use it.
  QevCollectBillingEntrance entrance_{};
  RewardCells rewards_;
  // Stays true after the first InitChapterPackage, so refilling adds no second effect.
  bool isEffectAsked_ = false;
};
