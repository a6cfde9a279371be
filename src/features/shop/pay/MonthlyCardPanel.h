#pragma once
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ShopWords.h"
#include "ui/UIControlBase.h"

enum class UIMsg : int32;
template <class T>
struct Message;

NAMED_ENUM(MonthCardType, None, Week, Month);  // also the card's id

// A card: what it brings at once and each day, and the rights that it gives.
class MonthCardInfoItem final : public UIControlBase {
 public:
  MonthCardType cardType{};  // none: its place among the cards tells
  Handle<ItemShowCompent> templateReward;
  Handle<Grid> gridDailyReward, gridBuyReward;
  Handle<Label> lbPrice, lbSweepCount;
  Handle<Label> lbDays;  // that it lasts, or that are left
  Handle<SceneObject> btnBuy, btnClaim, btnClaimed, btnSweep, goRetrieve, goEff;
  std::vector<Handle<ItemShowCompent>> privilegeItemList;

  void Init(Shared<MonthCardData> info, int32 maxSweepCount);  // absent: nothing changes
  Shared<MonthCardData> GetMonthCardData() const { return info_; }
  void Fields(FieldList& f) override;

 private:
  void UpdateBtnState();
  void OnClickBtnBuy();
  void OnClickBtnClaim();
  void OnClickBtnClaimed();
  void OnClickBtnSweep();
  void OnClickBtnPrivilegeItem(size_t index);
  Shared<MonthCardData> info_;
  int32 MaxSweepCount = 0;
  RewardCells dailyRewards_, buyRewards_;
};

// What a click on a right tells.
struct SelectedPrivilege {
  MonthCardType card{};
  int32 index = 0;
  std::string text;  // key
};

// The page with both cards.
class MonthlyCardPanel final : public UIControlBase {
 public:
  std::vector<Handle<MonthCardInfoItem>> cardItemList;
  Handle<SceneObject> btnSystemhelp, goSystemHelp, btnSystemHelpClose;
  Handle<Label> lbSystemHelpTitle, lbSystemHelpContent;
  Handle<SceneObject> goDesPanel, goDes, btnCloseDes;  // about a right
  Handle<Label> lbDesTitle, lbDesContent;

  void Init(Shared<ShopInfoManager> info);
  void AddListener();
  void RemoveListener();
  void UpdateMonthCardPanel();
  void UpdateQevCollect();
  void Fields(FieldList& f) override;

 private:
  void OnMsgShop_MonthCard_Buy(const Message<UIMsg>& message);
  void OnMsgShop_MonthCard_Claim(const Message<UIMsg>& message);
  void OnMsgShop_MonthCard_Sweep(const Message<UIMsg>& message);
  void OnMsgShop_MonthCard_PriviliegeSelect(const Message<UIMsg>& message);
  void OnClickBtnSystemhelp();
  Shared<ShopInfoManager> TempShopInfo;
};
