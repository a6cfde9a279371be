#pragma once
#include "engine/ui/Widgets.h"
#include "features/shop/GoodItem.h"
#include "features/shop/pay/PackagePopInfoItem.h"

enum class UIMsg : int32;
template <class T>
struct Message;

// A page with a list of goods. Each instance has only the widgets of what it shows: goods on sale, packages for each
// day, or the packages of chapters.
class GoodsShowPanel final : public UIControlBase {
 public:
  Handle<Grid> gridGoodsList;
  Handle<GoodItem> itemTemplate, templateChapterPackageItem;

  // The reward of the day
  Handle<SceneObject> btnDailyFree, goDailyFreeRP;
  std::vector<Handle<ItemShowCompent>> freeDailyRewardList;

  // All packages at once
  Handle<SceneObject> btnBuyAllOneDay, btnBuyAllSevenDay, btnClaimAll, goClaimAllRP;
  Handle<Label> lbOneDayPrice, lbSevenDayPrice, lbSevenDayDiscount, lbRemainDay;
  Handle<Grid> btnGroup;
  Handle<ItemShowCompent> buyReward;

  // The selected package of a chapter
  Handle<PackagePopInfoItem> popItem;
  Handle<SceneObject> btnClosePopItem;

  void Init();
  void OnClose();
  void InitRecommended(Shared<Proto::CS::ResShopInfo> info);
  void Init(Shared<Proto::CS::ResShopInfo> info, Proto::CS::ShopIndex shopIndex);
  void InitDailyShop(const Proto::CS::DailyRewardsShop& dailyShopInfo);
  void InitChapterPackagePanel(Shared<ShopInfoManager> tempShopInfo);

  void OnEnable() override;
  void Fields(FieldList& f) override;

 private:
  struct Offer {
    Shared<Proto::CS::GoodInfo> good;
    Ptr<Proto::CS::Shop_goods> row;
    bool IsSoldOut() const;
  };
  std::vector<Offer> OffersOf(Shared<Proto::CS::ResShopInfo> info, Proto::CS::ShopIndex shopIndex);
  void ScrollToStart();
  void InitFreeReward(Ptr<Proto::CS::Daily_rewards_shop> row, int32 state);
  void InitBtnBuyAll(const Proto::CS::DailyRewardsShop& info, bool hasAll, bool hasSome);
  void ClaimAll();
  void UpdateChapterPackages();

  void OnDailyPackageBuy(const Message<UIMsg>& message);
  void OnDailyPackageGet(const Message<UIMsg>& message);
  void OnChapterPackageSelect(const Message<UIMsg>& message);
  void OnChapterPackageBuy(const Message<UIMsg>& message);

  Cells<GoodItem> cells_;
  bool isOpened_ = false;  // and hasn't been filled since
  Shared<ShopInfoManager> TempShopInfo;
  std::vector<int32> claimable_;  // packages whose reward of today can be had
  Handle<SceneObject> goDailyBottomEff, goDailyFireEff;
  bool areEffectsAsked_ = false;
};
