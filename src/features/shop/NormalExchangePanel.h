#pragma once
#include "engine/ui/Widgets.h"
#include "features/shop/GoodItem.h"
#include "ui/UIControlBase.h"
#include "ui/widgets/Cells.h"

// A shop of the exchange: its goods, and when there will be others. Some can be refreshed by hand, for more each time.
class NormalExchangePanel final : public UIControlBase {
 public:
  Handle<Grid> gird;
  Handle<GoodItem> itemTemplate;
  Handle<ScrollView> scroll;
  Handle<Label> shopName, nextRefreshTime, refreshCount, refreshCostLab;
  Handle<SceneObject> refreshBtn, btnSystemHelp;
  Handle<Sprite> refreshCostIcon;

  void Init(Shared<Proto::CS::normalShopTabs> data, bool scrollReset);
  void UpdateRefresh();  // also when the purse has changed
  void OnEnable() override;
  void Fields(FieldList& f) override {
    UIControlBase::Fields(f);
    f("gird", gird)("itemTemplate", itemTemplate)("scroll", scroll)("shopName", shopName);
    f("nextRefreshTime", nextRefreshTime)("refreshCount", refreshCount)("refreshCostLab", refreshCostLab);
    f("refreshBtn", refreshBtn)("btnSystemHelp", btnSystemHelp)("refreshCostIcon", refreshCostIcon);
  }

 private:
  std::vector<ExchangegoodInfo> SortedGoods() const;
  bool CanPayRefresh() const;
  void RefreshBtn();
  void SendRefreshSoulcorePanelMessage();
  void OnClickBtnSystemHelp();
  void OnMsg_Refresh();
  void StartCountDown();
  Routine CountDown();

  Shared<Proto::CS::normalShopTabs> ExchangeTabInfo;
  Ptr<Data::NormalExchangeShop> shopData;
  int32 refreshCostNum = 0;
  Cells<GoodItem> items;
  Handle<RoutineRun> countDown_;
};

std::string TwoColored(const std::string& name);  // "Harbour|wares"
