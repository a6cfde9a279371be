#pragma once
#include "Forward.h"
#include "ui/Screen.h"

class FashionSalesControl;
class FashionSalesItem;
class FashionSalesItemControl;
struct PayStateInfo;
enum class TransactionType : int32;

// Fashions and lottery tickets for money, and sets of weapon and clothes for such tickets. One of the three is shown
// on the right.
class FashionSalesScreen final : public Screen<FashionSalesControl> {
 public:
  void SelectSalesItem(int32 type, int32 transactionId);  // a pack of fashions, or the tickets
  void SelectSalesItem() { swithOneAxePage(0); }
  void updateLotteryNum();

  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  using Page = std::vector<Ptr<Data::AxeGoods>>;  // its weapon, its clothes

  void InitSalesInfo();
  void AddPages();
  void AddGifts();
  void AddTickets();
  static void SaveSeenFashion();

  void onSwitchLottery(bool on);
  void onSwitchAxeFashion(bool on);
  void ShowLottery();
  void swithOneAxePage(size_t page);
  void ClickChooseRefesh(size_t gift);
  void updateState(Ptr<Data::Transactions> row);
  void PlayMovie(const std::string& file);
  void MarkGift(bool on);

  void OnClickedBuy();
  void Buy(Ptr<Data::Transactions> row);
  void buyAxeGoods(size_t which);
  void onSalesCallback(const PayStateInfo& result);

  std::vector<Handle<FashionSalesItem>> mFSItems;
  std::vector<Handle<FashionSalesItemControl>> listFashionSales;
  std::vector<Page> pages_;
  size_t SelectId = 0, axeGoodsSelect = 0;
  bool isAcquiredFashionGift = false;
};
