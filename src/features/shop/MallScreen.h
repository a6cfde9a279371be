#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class MallBuyTips;
class MallScreenControl;
class MallTemplateControl;

// Small shops of people in the city, all on one screen. Its goods are those that the store has of this kind.
class MallScreen final : public Screen<MallScreenControl> {
 public:
  static void ShowMallScreen(Proto::CS::ShopType type);
  static void ShowDiamondMall();
  static void ShowGuildMall();  // for members only
  static void ShowAreanMall();
  static void ShowChaosMall();
  static void ShowTimeLimitMall();  // open for an hour
  static void ShowMysteriousMall();
  static std::string GetMallName(Proto::CS::ShopType type);

  void UpdateMallScreen(Proto::CS::ShopType type);
  void OnLoadSuccess() override;
  void OnClickedSystemHelp() override;

 private:
  void UpdateGoods(size_t background);
  void AddNewItem(Shared<Proto::Com::ShopItem> record, size_t background);
  void ShowGold();
  void ShowCurrency();
  void OnClickBuy(Handle<MallTemplateControl> cell);
  void OnClickRefresh();
  void OnClickRefreshSure();
  void OnClickRefreshCancel();
  void Refresh();
  Routine MysteriousCountDown();
  Routine TimeLimitedShopCountDown();
  bool bCheck = false;  // a refresh is paid without a question
};
