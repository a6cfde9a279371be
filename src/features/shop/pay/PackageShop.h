#pragma once
#include "Forward.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ShopWords.h"
#include "ui/UIControlBase.h"

enum class UIMsg : int32;
template <class T>
struct Message;

// A package on sale.
class PackageInfoItem final : public UIControlBase {
 public:
  Handle<Grid> gridItemList;
  Handle<ItemShowCompent> templateReward;
  Handle<SceneObject> btnBuy, goSoldOut;
  Handle<Sprite> spCurrencyType;
  Handle<Label> lbPrice, lbTRPrice, lbLimit, lbTimer, lbName, lbDiscount;

  void Init(Shared<Proto::CS::PackageInfo> packageInfo);
  int32 Id() const;
  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  bool IsUsedUp() const;  // by this player
  bool IsSoldOut() const;
  void UpdatePrice();
  void OnClickBtnBuy();
  Routine CountDown();
  Shared<Proto::CS::PackageInfo> info_;
  Handle<RoutineRun> timeCounter;
  RewardCells rewards_;
};

// Packages on sale, over the screen that asks for them: three on a page.
class PackageShop final : public UIControlBase {
 public:
  Handle<Grid> gridPageList;  // shows one page
  Handle<PackageInfoItem> itemTemplate;
  Handle<SceneObject> btnLeft, btnRight, btnClose;

  void Init(Shared<Proto::CS::ResShopPackageInfo> info);
  void OnClose();
  void Renew();  // on another day
  void Fields(FieldList& f) override;

 private:
  static constexpr int32 packageCount = 3;  // on a page
  void UpdateShopPage(int32 page);
  void ShowPrices();
  void OnPackageInfo(const Message<UIMsg>& message);
  void OnPackageBuy(const Message<UIMsg>& message);
  Shared<Proto::CS::ResShopPackageInfo> info_;
  Cells<PackageInfoItem> items_;
  int32 currentIndex = 0;
};
