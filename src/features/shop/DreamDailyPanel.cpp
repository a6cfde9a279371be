/*
 * Fills the grid from the first sale entry, one cell per goods by position, and copies the first
 * cell when they run out; goods without a table row still use up their place.
 */
#include "features/shop/DreamDailyPanel.h"

#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "features/shop/GoodItem.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;

void DreamDailyPanel::Init(Shared<SaleShopInfo> info) {
  if (!info || info->saleinfo().empty()) return;
  size_t place = 0;
  for (auto& good : *info->mutable_saleinfo(0)->mutable_goods()) {
    const size_t own = place++;
    auto row = DataManager::Instance()->GetGoods(good.goodid());
    if (!row) continue;
    auto cell = own < gird->ChildCount() ? gird->Child(own) : AddChild(gird, gird->Child(0));
    Show(cell, true);
    cell->Get<GoodItem>()->InitInfo({info, &good}, row, Shop_OnSale);
  }
}
