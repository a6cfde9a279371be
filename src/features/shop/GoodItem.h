#pragma once
#include <string>
#include <utility>
#include <vector>

#include "Forward.h"
#include "engine/scene/Component.h"
#include "features/items/ItemShowDetails.h"
#include "lang/Map.h"

class ChapterPackageInfo;
class ItemShowCompent;
class Label;
class Panel;
class Sprite;
class TextureWidget;

// Goods of an exchange shop: what the server says of them, and their row.
struct ExchangegoodInfo {
  Shared<Proto::CS::ExchangeNormalGood> netGoodInfo;
  Ptr<Data::NormalGoods> goodData;
};

// A cell of a shop's list of goods. Each Init shows another kind, and says what a click does.
class GoodItem final : public Component, public ItemShowDetails {
 public:
  Proto::CS::ShopIndex index{};
  int32 activityId = 0;  // the tab in an exchange shop
  bool onsale = true;    // its time has come
  Shared<Proto::CS::GoodInfo> goodFormSever;
  Ptr<Proto::CS::Shop_goods> goodInfo;                           // in the pay shop
  Shared<Proto::CS::ExchangeNormalGood> exchangeGoodNormalGood;  // in an exchange shop
  Ptr<Data::NormalGoods> normalGood;

  static int32 TransactionIdToPrice(int32 transactionId);  // in money
  static const Map<int32, std::string>& LimitTexts();      // how often it can be bought: keys, by its kind of refresh

  void InitInfo(Shared<Proto::CS::GoodInfo> good, Ptr<Proto::CS::Shop_goods> row, Proto::CS::ShopIndex shop);
  void InitRecommendPackage(Shared<Proto::CS::GoodInfo> good, Ptr<Proto::CS::Shop_goods> row,
                            Proto::CS::ShopIndex shop);
  void UpdateIconList();                                                // its first three contents
  void InitInfo(int32 state, Ptr<Proto::CS::Daily_rewards_shop> info);  // 0 for sale, 1 today's is to be had, 2 taken
  void InitInfo(const Proto::CS::ExchangeGood& good, Proto::CS::ShopIndex shop);  // a soul core
  void InitInfo(const ExchangegoodInfo& good, int32 tabID);
  void Init(Shared<ChapterPackageInfo> info);
  bool IsExchangedOut() const;  // goods of an exchange shop

  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

  Handle<Sprite> itemBg, itemSpr, bgQualityBox, currencyIcon, qualityBox, spIconChest;
  Handle<TextureWidget> itemTexture, soulcoreIcon, txChestIcon;
  Handle<Label> labName, lbEnName, labPrice, lbTranstractionPrice, labDiscountPrice, labGet, labLeftTime, labBuyTimes,
      labCount;
  Handle<SceneObject> leftTimeGo, goRedpoint, btnBuy, btnClaim, btnClaimed;
  Handle<Panel> panelParent;  // clips its effects
  std::vector<Handle<ItemShowCompent>> rewardList;

 private:
  // ---- What it shows
  void Take(Shared<Proto::CS::GoodInfo> good, Ptr<Proto::CS::Shop_goods> row, Proto::CS::ShopIndex shop);
  bool IsSoldOut() const;
  void SetName();
  void LimitBuy(int32 LimitNum, int32 LimitType, int32 boughtCount);
  void ShowPrice(int32 amount, int32 currency);  // in an item
  void ShowWhetherPayable();
  void ShowPriceText(const std::string& text);  // in words, or in money
  void SetPriceText();
  void SetIconAndNum();
  void SetItemNameColor(int32 quality);
  void ShowContents(const std::string& items, size_t most);
  void UpdateRecommendPackageEff();
  void StartCountDown();
  Routine CountDown();
  int64 SecondsLeft() const;

  // ---- What a click does
  void ShowGoodDetial();
  void ShowGoodItemInfoAndSellOut();
  bool FitsJob() const;
  void ShowNormalGoodDetial();
  void ShowItemDetial();
  void BuyEquipGood();
  void ExchangeSoulcore();
  void OnClickBtnBuy();
  void OnClickBtnClaim();
  void OnClickBtnClaimed();
  void OnClickBtnChapterPackageBuy();

  std::vector<std::pair<int32, int32>> goods_;  // ids and counts
  Ptr<Data::Item> itemData;                     // when it is one thing
  Ptr<Data::Equip> equipData;
  std::string leftTimeText, leftTimesText;
  int32 endTime = 0;                // s; 0: always for sale
  bool countsSeconds_ = false;      // down to its end
  int32 price_ = 0, currency_ = 0;  // in an item, otherwise 0
  Handle<RoutineRun> timeCountDown;
  Handle<SceneObject> goPackageEff;
  bool isEffectAsked_ = false;
  Shared<Proto::CS::ExchangeGood> exchangeGoodFormSever;
  Ptr<Proto::CS::Daily_rewards_shop> dailyPackage_;
  Shared<ChapterPackageInfo> chapterPackageInfo;
};
