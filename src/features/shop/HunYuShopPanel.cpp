#include "features/shop/HunYuShopPanel.h"

#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_transactions.pb.h"
#include "features/shop/ShopWords.h"
#include "net/send/Shop.h"
#include "ui/Pictures.h"

using namespace Proto::CS;

void HunYuItem::SetHunYuItem(int32 money, Shared<FirstCharge> fC, size_t index) {
  firstCharge = fC;
  priceData = DataManager::Instance()->GetTransactionById(money);
  if (!priceData) return;
  const bool isFirst = !fC || !fC->charge();
  const int32 amount = priceData->price() * 10;
  SetTxt(sale, PriceInMoney(money));
  SetTxt(value, amount);
  CommonUtil::LoadSprite("UI/$PayShopScreen/$singleAtlas/ShopAtlas2", "PaidProps_N_00" + std::to_string(index + 1),
                         bigIcon);
  Show(smallIcon, isFirst);
  SetTxt(text, isFirst ? GetUIText("HunYuBankFirstGiveLb") : "");
  SetTxt(text2, isFirst ? "" : GetUIText("HunYuBankGetHunYuLb"));
  SetTxt(num, isFirst ? std::to_string(amount) : "");
  BindClick(btn, On<&HunYuItem::Buy>(this));
}

void HunYuItem::Buy() {
  SoundManager::PlayUISound(UISoundID::OldBanConfirm);
  if (!priceData) return;
  BuyForMoney(priceData->id(), QevCollectBillingEntrance::TreasurySC, [pack = firstCharge] {
    if (pack) CClientSendMessage::SendBuyShop(Shop_HunYu, pack->id(), 1, 0);
  });
}

// What has been bought before is told in the order of the table.
void HunYuShopPanel::Init(Shared<HunYuShopInfo> resShopInfo) {
  auto& rows = DataManager::Instance()->GetAllHunYuShop();
  std::vector<int32> offers;
  for (auto& row : rows) offers.push_back(row->transactions_id());
  QevCollectClient::UpdateBillingDisplay(QevCollectBillingEntrance::TreasurySC, offers);
  auto& charges = *resShopInfo->mutable_chargeinfo();
  size_t i = 0;
  cells_.Fill(gird, itemTemplate, rows, [&](Handle<HunYuItem> cell, auto& row) {
    const auto place = static_cast<int32>(i);
    Shared<FirstCharge> charge;
    if (place < charges.size()) charge = {resShopInfo, &charges[place]};
    cell->SetHunYuItem(row->transactions_id(), charge, i++);
  });
}
