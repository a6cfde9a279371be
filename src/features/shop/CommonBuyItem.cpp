/*
 * Runs the panel in which a player picks a count and buys one thing, whether from the pay shop, an
 * exchange shop, the item exchange, the passport or the rank mode. An Init method opens it for one
 * kind_, which clears the last use, and then fills in icon, text and price. Each change of the
 * count goes through CheckInput, which holds it to the limit and shows the new total. BuyItem
 * checks that the player can pay and sends the request that fits kind_. While the panel is
 * enabled, messages about currency and stock keep price and limit current, or close it when the
 * offer is gone.
 */
#include "features/shop/CommonBuyItem.h"

#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "battle/flow/Heroes.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Pairs.h"
#include "core/ex/Parse.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/TableEnums.h"
#include "data/data_Item_Exchange.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_item.pb.h"
#include "data/data_normal_goods.pb.h"
#include "data/rows/Icons.h"
#include "data/rows/Items.h"
#include "engine/ui/Widgets.h"
#include "features/guide/RecommendScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/shop/ExchangeShopScreen.h"
#include "features/shop/GoodItem.h"
#include "features/shop/ShopInfoManager.h"
#include "lang/Text.h"
#include "net/NetDataMgr.h"
#include "net/send/Common.h"
#include "net/send/InstanceRank.h"
#include "net/send/Passport.h"
#include "net/send/Quests.h"
#include "net/send/Shop.h"
#include "ui/DropItemInfo.h"
#include "ui/GameUIRoots.h"
#include "ui/GiftCell.h"
#include "ui/SmallWords.h"
#include "ui/widgets/CountField.h"
#include "ui/widgets/MainButton.h"

using namespace Proto::CS;

class PowerBuyScreen;

namespace {

// These share priceId with real item ids; any other value is an item whose quantity is looked up
// in the bag.
constexpr int32 Money = 0, Free = 1, Energy = -1;  // what is paid with
constexpr int32 MostAtOnce = 9999;

std::string Times(int32 count) { return "[i]x[/i]" + std::to_string(count); }

}  // namespace

// --- filling ---

void CommonBuyItem::OnEnable() {
  joystick_ = true;
  Heroes::StandForPage();
  // Diamonds that are short are exchanged above it.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Refresh_Currency, On<&CommonBuyItem::SetPriceString>(this));
  // What is added here is removed in OnDisable, so a hidden panel does not follow the shops.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::RefreshExchangeItem, On<&CommonBuyItem::FollowShelves>(this));
  MessageDispatcher<UIMsg>::AddListener(UIMsg::Shop_GetSaleShopInfo, On<&CommonBuyItem::FollowOffers>(this));
}

void CommonBuyItem::OnDisable() {
  joystick_ = false;
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Refresh_Currency, On<&CommonBuyItem::SetPriceString>(this));
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::RefreshExchangeItem, On<&CommonBuyItem::FollowShelves>(this));
  MessageDispatcher<UIMsg>::RemoveListener(UIMsg::Shop_GetSaleShopInfo, On<&CommonBuyItem::FollowOffers>(this));
}

void CommonBuyItem::Open(Kind kind, int32 leftTimes) {
  object->SetActive(true);
  kind_ = kind;
  // Set before the count below, because CheckInput holds a changed count against it.
  leftTimes_ = leftTimes;
  goodItem = nullptr;
  priceId = price = 0;
  btnNum->SetValue("1");
  Show(btnMax, true);
  Show(btnOne, true);
  Show(icon->itemSprite, true);
  labGoodNumber->SetText("");
  descScroll->ResetPosition();
  fromScroll->ResetPosition();
  hideObjs.clear();
}

void CommonBuyItem::Finish(const std::string& time, const std::string& times) {
  // The names run crosswise: time goes to labLeftTimes and times to labLeftTime. FollowShelves and
  // FollowOffers therefore write the purchase count to labLeftTime.
  labLeftTimes->SetText(time);
  Show(labLeftTimes, !time.empty());
  labLeftTime->SetText(times);
  Show(labLeftTime, !times.empty());
  rightTable->Reposition();
}

void CommonBuyItem::InitGoodId(ShopIndex index, Handle<GoodItem> cell, int32 activity, const std::string& time,
                               const std::string& times, int32 leftTimes) {
  Open(Kind::Goods, leftTimes);
  index_ = index;
  activityId = activity;
  auto& goods = *cell->goodInfo;
  goodsId_ = goods.good_id();
  // For real money the goods carry a transaction id, which has to be turned into a price first;
  // for other currencies the number is the price itself.
  SetCurrency(goods.currency_type(),
              goods.currency_type() == Money ? GoodItem::TransactionIdToPrice(goods.price()) : goods.price());

  auto items = Ex::PairsOf(goods.items());
  // A single item is shown as itself, with its own description. Several, separated by ';', or none
  // that can be read, are shown as a pack with a list of contents.
  if (goods.items().find(';') == std::string::npos && !items.empty()) {
    InitItem(items.front().first, true);
    labGoodNumber->SetText(Times(items.front().second));
    if (auto row = DataManager::Instance()->GetItemInfo(Itemid))
      ShowDetial(row->basedesc().empty() ? row->desc() : row->basedesc());
  } else {
    InitGift(goods.goodname());
    ShowContents(goods.items());
    const std::string& chest = goods.texture_path();
    // Cuts the bare name out of the path: "a/b/gold.png" gives "gold". Without a '/', rfind
    // returns npos and adding 1 wraps to 0, so the name starts at the front; without a '.', the
    // rest is taken whole.
    const size_t from = chest.rfind('/') + 1;
    Show(icon->itemSprite, !chest.empty());
    icon->UpdateIconSprite("Kyv2IconChest", chest.substr(from, chest.rfind('.') - from));
  }
  Finish(time, times);
}

void CommonBuyItem::InitGoodId(Handle<GoodItem> cell, const std::string& time, const std::string& times,
                               int32 leftTimes) {
  Open(Kind::ExchangeGoods, leftTimes);
  // Kept because the price depends on the cell's current purchase count. GetTotalPrice below needs
  // it set already.
  goodItem = cell;
  goodsId_ = cell->normalGood->good_id();
  if (auto items = Ex::PairsOf(cell->normalGood->items()); !items.empty()) {
    ShowThing(items.front().first);
    labGoodNumber->SetText(Times(items.front().second));
  }
  SetCurrency(cell->normalGood->currency_type(), static_cast<int32>(GetTotalPrice(1)));
  Finish(time, times);
}

// An exchange shop has new stock: another price, and as many as on a new day.
void CommonBuyItem::FollowShelves() {
  if (kind_ != Kind::ExchangeGoods || !goodItem) return;
  const auto& goods = *goodItem->normalGood;
  // The cell may have been given other goods in the meantime, and the panel must not go on selling
  // those under the old name.
  if (goods.good_id() != goodsId_ || goodItem->IsExchangedOut()) return ClosePanel();
  // A limit_num of 0 sets no limit, so the count given at opening stays.
  if (goods.limit_num() > 0) leftTimes_ = goods.limit_num() - goodItem->exchangeGoodNormalGood->exchangetime();
  price = static_cast<int32>(GetTotalPrice(1));
  labLeftTime->SetText(goodItem->labBuyTimes->Text());
  // Comes last, as it works with the new limit and price.
  CheckInput();
}

// The same in the pay shop, where midnight may also have ended an offer.
void CommonBuyItem::FollowOffers() {
  if (kind_ != Kind::Goods) return;
  for (auto& tab : Store()->ShopInfoNew()->info->saleshopinfo().saleinfo())
    for (auto& good : tab.goods()) {
      // Tab, goods and activity must all match, since the goods id alone may not tell one offer
      // from another.
      if (tab.shopid() != index_ || good.goodid() != goodsId_ || good.activityid() != activityId) continue;
      // No limit, so there is nothing to follow.
      if (good.limitnum() < 1) return;
      // With a limit of 5 and 3 bought, 2 are left, and CheckInput holds the count to that. With
      // none left the panel closes.
      leftTimes_ = good.limitnum() - good.boughtcount();
      if (leftTimes_ < 1) return ClosePanel();
      labLeftTime->SetText(GetUIText(GoodItem::LimitTexts().Or(good.limittype()),
                                     {std::to_string(good.limitnum()), std::to_string(good.boughtcount())}));
      return CheckInput();
    }
  // Reached when the offer is no longer in any tab.
  ClosePanel();
}

void CommonBuyItem::InitExchangeItem(int32 id) {
  auto row = DataManager::Instance()->GetExchangeItemById(id);
  // An unknown id leaves the panel as it was, since Open comes after this test.
  if (!row) return;
  Open(Kind::Exchange, MostAtOnce);
  ShowThing(row->item_id());
  labGoodNumber->SetText(Times(row->num()));
  SetCurrency(row->cast_id(), row->price());
  Finish();
}

void CommonBuyItem::InitExchangePassportExp() {
  auto passport = Store()->PassportInfo();
  if (!passport->IsInActivity()) return;
  const int32 levelsLeft = passport->MaxLevel() - passport->CurrentLevel();
  // The count is limited to the levels still missing; from the last level on, the limit is 999.
  Open(Kind::PassportExp, levelsLeft > 0 ? levelsLeft : 999);
  ShowThing(kSeasonExperience);
  auto [currency, unitPrice] = passport->ExpBuyPrice();
  labGoodNumber->SetText(Times(unitPrice));
  SetCurrency(currency, unitPrice);
  Finish();
}

void CommonBuyItem::InitExchangeInstanceRankItem() {
  auto tables = DataManager::Instance();
  auto ticket = Split(tables->GetInstanceGlobalValue(InstanceRankGlobalType::CostItem, ""), ',');
  auto offer = Split(tables->GetGlobalValue(GlobalType::InstanceRankItem, ""), ',');
  auto id = ParseNumber<int32>(ticket.front());
  // The setting must have two parts, the first a number, or the panel does not open.
  if (ticket.size() != 2 || !id) return;
  Open(Kind::RankTicket, 999);
  ShowThing(*id);
  // The offer holds the energy price and then the amount received: "30,2" costs 30 energy for 2
  // tickets, and a count of 3 later sends 6.
  powerNum = offer.size() > 1 ? Ex::ParseInt(offer[1]) : 0;
  labGoodNumber->SetText(Times(powerNum));
  SetCurrency(Energy, Ex::ParseInt(offer.front()));
  Finish();
}

void CommonBuyItem::InitItem(int32 itemId, bool itemFromShop) {
  // InitGoodId has opened the panel itself and passes true; opening again here would change kind_
  // to Item and lose the limit.
  if (!itemFromShop) Open(Kind::Item, MostAtOnce);
  if (ItemShowCompent::IsEquip(itemId)) return ShowThing(itemId);
  Itemid = itemId;
  auto row = DataManager::Instance()->GetItemInfo(itemId);
  if (!row) return;
  // Soul cores use a texture named after the id, so 12 loads "soulcore_icon_12"; the rest, or an
  // icon without a texture, use a sprite.
  if (row->type() == Proto::Com::IT_SoulCore && icon->itemTexture)
    icon->UpdateIconTexture("Prefab/UI/$SkillLinkScreen/$SoulcoreIcon/", "soulcore_icon_" + std::to_string(itemId));
  else
    icon->UpdateIconSprite(IconRes(*row).atlas, IconRes(*row).sprite);
  InitGift(row->name());
}

void CommonBuyItem::InitGift(const std::string& giftName) {
  // Serves single items as well as packs, despite its name.
  icon->itemName->SetText(GetUIText(giftName));
  icon->itemSprite->SetWidth(100);
  rightTable->Reposition();
}

void CommonBuyItem::ShowThing(int32 id) {
  Itemid = id;
  auto tables = DataManager::Instance();
  // Equipment and items stand in different tables, so the id decides where name and description
  // come from. An id without a row keeps the previous name and text.
  if (!ItemShowCompent::IsEquip(id)) {
    auto row = tables->GetItemInfo(id);
    if (!row) return;
    icon->UpdateIconSprite(IconRes(*row).atlas, IconRes(*row).sprite);
    icon->itemName->SetText(FullName(*row));
    ShowDetial(row->desc());
  } else {
    ItemShowCompent::UpdateItemIcon(id, icon->itemSprite, nullptr);
    // Turned off so that the sprite is what shows.
    if (icon->itemTexture) icon->itemTexture->SetEnabled(false);
    icon->itemSprite->SetEnabled(true);
    auto row = tables->GetEquipInfo(id);
    if (!row) return;
    icon->itemName->SetText(GetUIText(row->name()));
    ShowDetial(row->desc());
  }
  icon->itemSprite->SetWidth(100);
}

// Where it is to be had stands in the same text, on a ground of its own.
void CommonBuyItem::ShowDetial(const std::string& description) {
  Show(itemGrid, false);
  Show(labShopDescParent, true);
  leftLabel->SetText(GetUIText("UIBuyItem_ItemTitle"));
  const std::string text = GetUIText(description), mark = GetUIText("UIBuyItem_from");
  // An empty mark would be found at 0 and move the whole text to the second label, so it counts as
  // not found. With the mark "From:", the text "A blade. From: shop" is split into "A blade. " and
  // "From: shop".
  const size_t at = mark.empty() ? std::string::npos : text.find(mark);
  std::string from = at == std::string::npos ? "" : text.substr(at);
  // Line breaks are dropped so that the source reads as one run of text.
  std::erase_if(from, [](char c) { return c == '\n' || c == '\r'; });
  labShopDesc->SetText(text.substr(0, at));
  labShopFrom->SetText(from);
  Show(fromBackSpr, at != std::string::npos);
}

void CommonBuyItem::ShowContents(const std::string& text) {
  // Open shows these buttons again for the next thing.
  Show(btnMax, false);
  Show(btnOne, false);
  leftLabel->SetText(GetUIText("UIBuyItem_GiftTitle"));
  Show(labShopDescParent, false);
  Show(itemGrid, true);
  auto items = Ex::PairsOf(text);
  // The first child is the pattern for new cells, so the grid must have one. Cells are reused:
  // after a pack of 5, a pack of 2 hides the other three instead of removing them.
  auto grid = itemGrid->object;
  while (grid->ChildCount() < items.size()) AddChild(grid, grid->Child(0));
  for (size_t i = 0; i < grid->ChildCount(); i++) {
    auto cell = grid->Child(i);
    cell->SetActive(i < items.size());
    if (i >= items.size()) continue;
    ShowGiftItem(cell, items[i].first);
    cell->Find("num")->Get<Label>()->SetText(Times(items[i].second));
  }
  itemGrid->Reposition();
}

// --- price and count ---

void CommonBuyItem::SetCurrency(int32 id, int32 unitPrice) {
  // Set before SetPriceString, which reads both.
  priceId = id;
  price = unitPrice;
  Show(currencyIcon, id != Money);
  Show(rmbIcon, id == Money);
  SetPriceString();
  if (id == Free)
    currencyIcon->spriteName.clear();
  else if (id == Energy)
    ItemShowCompent::SetItemIcon(currencyIcon, {"Kyv2IconItem", "Item_W_009"});
  else if (auto row = DataManager::Instance()->GetItemInfo(id))
    ItemShowCompent::SetItemIcon(currencyIcon, IconRes(*row));
  labMoney->object->localPosition.x = id == Free ? 0 : 18;  // beside the currency
  SetTxt(btnBuy->object->GetBelow<Label>(), GetUIText(id == Free ? "uiCommonReceive" : "uiBuyStaminaConfimBtn"));
}

// The text field is the one place where the count is kept.
int32 CommonBuyItem::GetBuyNum() const { return Ex::ParseInt(btnNum->Value()); }

void CommonBuyItem::SetCount(int64 count) { btnNum->SetValue(std::to_string(count)); }

void CommonBuyItem::ChangeInputValue(bool add) {
  const int32 count = btnNum->Value().empty() ? 1 : GetBuyNum();
  const int32 most = std::min(MostAtOnce, leftTimes_);
  // The inner min stops at the limit and the outer max keeps a step from going the wrong way. With
  // a limit of 5, adding to 5 stays at 5, and adding to 7 stays at 7 instead of dropping. Taking
  // from 1 stays at 1, and from 0 at 0.
  SetCount(add ? std::max(count, std::min(count + 1, most)) : std::max(count - 1, std::min(count, 1)));
}

void CommonBuyItem::SetInputMax() {
  // Free things have a price of 0, which would divide by zero below.
  if (price == 0) return;
  const int32 owned = Owned();
  // Searches between a count that is kept and one that is too many, because a rising price rules
  // out plain division. Starting at 10 and rising by 5, with 45 owned, the bound is 45 / 10 + 1 =
  // 5. Three cost 45 and fit, four cost 70 and do not, so the result is 3. With nothing owned the
  // loop does not run and 1 is set.
  int32 count = 1, tooMany = std::min({owned / price, MostAtOnce, leftTimes_}) + 1;
  while (count + 1 < tooMany) {
    const int32 middle = (count + tooMany) / 2;
    (GetTotalPrice(middle) > owned ? tooMany : count) = middle;
  }
  SetCount(count);
}

void CommonBuyItem::CheckInput() {
  // The limit of the offer and the general one both apply, whichever is lower.
  KeepCount(*btnNum, std::min(MostAtOnce, leftTimes_));
  SetPriceString();
}

void CommonBuyItem::SetPriceString() {
  const int64 total = GetTotalPrice(GetBuyNum());
  labMoney->SetText(priceId == Free ? GetUIText("ShopFreeBuyLb") : std::to_string(total));
  ShowLack(labMoney, !CanPay(total), ToColor(0xf2e8d1));
  MarkMain(btnBuy, GetBuyNum() > 0);  // none are asked for: it would only refuse
}

// Goods of an exchange shop get dearer with each purchase.
int64 CommonBuyItem::GetTotalPrice(int32 count) const {
  // Other kinds have a fixed unit price; widening it first keeps the product from overflowing 32
  // bits.
  if (kind_ != Kind::ExchangeGoods || !goodItem) return int64{price} * count;
  auto& goods = *goodItem->normalGood;
  int64 total = 0;
  for (int32 i = 0; i < count; i++) {
    // Each unit is priced by how many were bought before it. At a price of 100 and a step of 10,
    // with 2 already bought, three more cost 120 + 130 + 140 = 390. A max_price of 125 makes that
    // 120 + 125 + 125 = 370, and a max_price of 0 means no cap.
    const int64 next = goods.price() + int64{goodItem->exchangeGoodNormalGood->exchangetime() + i} * goods.up_step();
    total += goods.max_price() == 0 ? next : std::min<int64>(next, goods.max_price());
  }
  return total;
}

int32 CommonBuyItem::Owned() const {
  auto store = Store();
  // Energy has a counter of its own and does not lie in the bag.
  return priceId == Energy ? store->GetRoleEnergyCurrent() : store->GetRoleBagItemVoQtyByDataId(priceId);
}

// --- buying ---

bool CommonBuyItem::CanPay(int64 total) const { return priceId == Free || Owned() >= total; }

// Takes nothing from the player: true means the caller may send its request, false that the player
// has been shown how to get more.
bool CommonBuyItem::PaysOrAdvises(int32 count) {
  const int64 needed = GetTotalPrice(count);
  if (CanPay(needed)) return true;
  CurrencyNotEnougth(needed);
  return false;
}

void CommonBuyItem::CurrencyNotEnougth(int64 needed) {
  SoundManager::PlayUISound(UISoundID::NoClick);
  auto ask = [](const std::string& missing, Action<> getMore) {
    GameUIRoots::ShowDialogEx(GetUIText("uiOvertimeTitle"), GetUIText("UIBuyItem_NotEnougthTips", {missing}),
                              PopDlgStyle::PS_YESNO, std::move(getMore));
  };
  const std::string currency = DataManager::Instance()->GetItemName(priceId);
  if (priceId == Energy)
    return ask(GetUIText("uiBuyStaminaItemStamina"), Action<>(this, [this] {
                 GameUIRoots::Open<PowerBuyScreen>();
                 ClosePanel();
               }));
  if (priceId == kDiamonds || priceId == kHunYu) {
    // The sum is 64 bits wide, so it is capped before it goes into an int32.
    const auto missing = static_cast<int32>(std::min<int64>(needed - Owned(), INT32_MAX));
    // If the missing diamonds can be exchanged for, that opens straight away without a question
    // first.
    if (priceId == kDiamonds && Store()->CheckCanChange(kDiamonds, missing))
      return GameUIRoots::OpenExchangeHunShi(kDiamonds, missing, nullptr);
    // The id is copied, because the panel may have been opened for something else by the time the
    // player answers.
    return ask(currency, Action<>(this, [this, id = priceId] {
                 GameUIRoots::AddShopHideObj(hideObjs);
                 GameUIRoots::OpenChangeCurrency(id, nullptr);
                 if (id != kDiamonds) ClosePanel();  // those are sold right here
               }));
  }
  GameUIRoots::ShowDefDialog(GetUIText("uiCompoundLackMaterial", {currency}), Action<>(this, [this, id = priceId] {
                               ClosePanel();
                               RecommendScreen::OpenRecommendScreenByItemId(id);
                             }));
}

// Whoever has got no answer has read so: nobody knows yet whether it is bought.
static bool BoughtOrTells(bool isGranted) {
  // The general message is left out if a failure has already been reported, so the player does not
  // read two. The result is passed on for the caller to stop on.
  if (!isGranted && !CClientSendMessage::IsFailureTold()) GameUIRoots::ShowDefDialog(GetUIText("UIBuyItem_ErrorTips"));
  return isGranted;
}

void CommonBuyItem::BuyItem() {
  const int32 count = GetBuyNum();
  if (count < 1) return SoundManager::PlayUISound(UISoundID::NoClick);
  // InitItem sets no price, so for that kind there is nothing to compare with.
  if (kind_ != Kind::Item && !PaysOrAdvises(count)) return;
  const bool isReward = kind_ == Kind::PassportExp || kind_ == Kind::RankTicket;
  SoundManager::PlayUISound(isReward ? UISoundID::GetRewards : UISoundID::BtnNormalClick);
  switch (kind_) {
    // This kind, the rank ticket and the item exchange close without waiting for an answer. The
    // others close when theirs arrives.
    case Kind::PassportExp: CClientSendMessage::SendPassportBuyExpReq(count); return ClosePanel();
    case Kind::RankTicket: CClientSendMessage::SendInstanceRankContaminateCost(count * powerNum); return ClosePanel();
    case Kind::Exchange: {
      Kyv2_ExchangeReq request;
      auto* item = request.add_items();
      item->set_id(Itemid);
      item->set_num(count);
      // The request is complete by now and no longer needs anything from the panel.
      ClosePanel();
      return CClientSendMessage::Send_ExchangeItemReq(request, nullptr);  // its handler tells why not
    }
    case Kind::ExchangeGoods: return Exchange(*goodItem, count, {this, [this] { ClosePanel(); }});
    case Kind::Goods: return BuyGoods(count);
    case Kind::Item:
      // An item is sent by its own id in place of a goods id, with 0 for the activity.
      return CClientSendMessage::SendBuyShop(Shop_Normal, Itemid, count, 0, {this, [this](bool isGranted) {
                                                                               ClosePanel();
                                                                               BoughtOrTells(isGranted);
                                                                             }});
  }
}

void CommonBuyItem::BuyGoods(int32 count) {
  // Goods from these two tabs are bought under Shop_OnSale; index_ itself stays, since
  // FollowOffers matches the tab by it.
  const bool isSoldAsOnSale = index_ == Shop_Normal || index_ == Shop_VersionActivity;
  // Whether it is a daily gift is settled now, as index_ may belong to another purchase when the
  // answer comes.
  auto answered = [this, isDailyGift = index_ == Shop_OnSale](bool isGranted) {
    ClosePanel();
    if (!BoughtOrTells(isGranted)) return;
    // Asks for the offers anew, so that the bought counts are current. After a refusal neither
    // this nor the quest update is sent.
    CClientSendMessage::SendGetSaleShopInfoReq();
    if (isDailyGift) CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::DailyGiftBuy, 1, 0, 0);
  };
  CClientSendMessage::SendBuyShop(isSoldAsOnSale ? Shop_OnSale : index_, goodsId_, count, activityId, {this, answered});
}

void CommonBuyItem::Exchange(const GoodItem& cell, int32 count, Action<> answered) {
  // Holds the purchase state itself and not the cell, which is passed by reference and may be gone
  // by then. It is not tied to the panel either, so the purchase is still counted after the panel
  // has gone.
  auto bought = [count, answered, state = cell.exchangeGoodNormalGood](bool isGranted) {
    answered();
    if (!BoughtOrTells(isGranted)) return;
    const int32 shop = ExchangeShopScreen::currSelectShotType;
    CClientSendMessage::SendQuestInfoUpdateReq(QuestCompleteType::ShopGoodsBuy, count, shop, shop);
    // Must come before the message: FollowShelves works out limit and price from this count.
    // Buying 3 after 2 makes it 5.
    state->set_exchangetime(state->exchangetime() + count);
    MessageDispatcher<UIMsg>::SendMessage(UIMsg::RefreshExchangeItem, 0);
  };
  CClientSendMessage::Send_ExchangeNormalGoodReq(cell.normalGood->good_id(), count, cell.activityId, bought);
}

// --- the rest ---

void CommonBuyItem::AddShopHideObj(const std::vector<Handle<SceneObject>>& objects) {
  // Open clears this list, so objects are to be added after the Init call.
  hideObjs.insert(hideObjs.end(), objects.begin(), objects.end());
}
void CommonBuyItem::AddShopHideObj(Handle<SceneObject> hidden) { hideObjs.push_back(hidden); }

void CommonBuyItem::ClosePanel(Handle<SceneObject> clicked) {
  // A button passes itself and gets the sound; calls from code pass nothing and stay silent.
  if (clicked) SoundManager::PlayUISound(UISoundID::BtnBack);
  // A routine needs an active object to run on, and a panel that is already hidden has nothing to
  // close.
  if (object->ActiveInHierarchy()) StartRoutine(Close());
}
Routine CommonBuyItem::Close() {
  // The panel stays active until the next frame, so code that follows a ClosePanel call still
  // finds it enabled.
  AWAIT(NextFrame());
  object->SetActive(false);
}

void CommonBuyItem::Start() {
  // For buttons with the plain click sound. Buying and closing are bound directly, because they
  // choose their own sounds.
  auto click = [](Handle<Component> button, Action<> then) {
    BindClick(button, [then](auto) {
      Click();
      then();
    });
  };
  click(btnAdd, [this] { ChangeInputValue(true); });
  click(btnDel, [this] { ChangeInputValue(false); });
  click(btnMax, On<&CommonBuyItem::SetInputMax>(this));
  click(btnOne, [this] { SetCount(1); });
  BindClick(btnBuy, On<&CommonBuyItem::BuyItem>(this));
  BindClick(sprBack, On<&CommonBuyItem::ClosePanel>(this));
  BindClick(btncClose, On<&CommonBuyItem::ClosePanel>(this));
  // Typing and the count buttons meet here, so SetCount needs no repricing of its own.
  btnNum->onChange.Add(On<&CommonBuyItem::CheckInput>(this));
  CheckInput();  // the first count stands there already
}

// Lists the widgets under names spelled like the members. State such as kind_ or price is left
// out, since Open and the Init methods set it.
void CommonBuyItem::Fields(FieldList& f) {
  f("icon", icon)("btnAdd", btnAdd)("btnDel", btnDel)("btnMax", btnMax)("btnOne", btnOne)("btnBuy", btnBuy);
  f("btnNum", btnNum)("sprBack", sprBack)("btncClose", btncClose)("leftLabel", leftLabel);
  f("labShopDescParent", labShopDescParent)("labShopDesc", labShopDesc)("labShopFrom", labShopFrom);
  f("fromBackSpr", fromBackSpr)("descScroll", descScroll)("fromScroll", fromScroll)("itemGrid", itemGrid);
  f("labLeftTimes", labLeftTimes)("labLeftTime", labLeftTime)("labMoney", labMoney)("currencyIcon", currencyIcon);
  f("rmbIcon", rmbIcon)("labGoodNumber", labGoodNumber)("rightTable", rightTable);
}
