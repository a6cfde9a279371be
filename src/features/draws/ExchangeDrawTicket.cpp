/*
 * Works out what an exchange costs, shows it, sends it, and leads the player to a purchase when
 * the premium currency runs short. InitQuickChange and Init put the rate into info, Take turns the
 * wanted number into a cost, and CanChange weighs that against the bag and fills req and
 * costItems. The display and Exchange use those results, so Take has to run before CanChange, and
 * CanChange before either of them. A purchase sets isBuying_; once the item screen closes,
 * OnBought checks the bag again and either exchanges or offers another pack.
 */
#include "features/draws/ExchangeDrawTicket.h"

#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/data_Item_Exchange.pb.h"
#include "data/data_item.pb.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/draws/DrawCardPanel.h"
#include "features/draws/DrawRewardsPanel.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/ShopWords.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/shop/pay/PushGiftManager.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/Pictures.h"
#include "ui/SmallWords.h"

namespace {

constexpr int32 kGiftOfDraws = 2;

int32 Owned(int32 id) { return Store()->GetRoleBagItemVoQtyByDataId(id); }
// Prices are reckoned in single precision, as the server does.
int32 RoundUp(float number) { return ToInt(std::ceil(number)); }
// A row says that price units of cast_id give num units of item_id. Callers take null to mean that
// the item can't be had by exchange.
Ptr<Data::ItemExchange> RateOf(int32 id) { return DataManager::Instance()->GetExchangeItemById(id); }

// Without a row or a sprite name the sprite keeps the picture it had.
void ShowIcon(Handle<Sprite> sprite, int32 id) {
  auto row = DataManager::Instance()->GetItemInfo(id);
  if (row && !IconRes(*row).sprite.empty()) ItemShowCompent::SetItemIcon(sprite, IconRes(*row));
}
std::string RateText(const Data::ItemExchange& rate) {
  return std::to_string(rate.price()) + ":" + std::to_string(rate.num());
}
// "1138,60"
std::string CountIn(const std::string& reward) {
  // Only a text of exactly two fields has a count: "1138,60" gives "60", anything else an empty
  // string.
  const auto parts = Split(reward, ',');
  return parts.size() == 2 ? parts[1] : "";
}

}  // namespace

void ExchangeDrawTicket::Start() {
  BindClick(btnYes, On<&ExchangeDrawTicket::OnClickYes>(this));
  BindClick(btnNo, On<&ExchangeDrawTicket::OnClickNo>(this));
  BindClick(cancleBtn, On<&ExchangeDrawTicket::OnClickCancel>(this));
  BindClick(cancleBtn1, On<&ExchangeDrawTicket::OnClickCancel>(this));
  BindClick(buyHunYu, On<&ExchangeDrawTicket::OnClickBuy>(this));
  useHunYu->onChange.Add(On<&ExchangeDrawTicket::UseHunYuBuy>(this));
  // OnBought ignores this message unless isBuying_ is set.
  MessageDispatcher<UIMsg>::AddListener(UIMsg::GetItemScreenClose, On<&ExchangeDrawTicket::OnBought>(this));
}

// ---- What it costs

void ExchangeDrawTicket::Take(int32 needNum) {
  // Units gained for each unit paid. At a price of 3 for 2 items the scale is about 0.67, so 5
  // items come to 7.5 and costNum is 8.
  const float scale = static_cast<float>(info->num()) / static_cast<float>(info->price());
  costNum = RoundUp(static_cast<float>(needNum) / scale);
  castId = info->cast_id();
  targetId = info->item_id();
  needNumber = needNum;
}

// Rebuilds req and costItems from nothing at each call, so it can run again after a purchase has
// changed the bag. It reads info and the numbers that Take has set. Besides the result it leaves
// needHunyuNum, from which the callers learn whether premium currency could close the gap.
bool ExchangeDrawTicket::CanChange() {
  req = MakeShared<Proto::CS::Kyv2_ExchangeReq>();
  costItems.clear();
  auto ask = [&](int32 id, int32 num) {
    auto& item = *req->add_items();
    item.set_id(id);
    item.set_num(num);
  };
  const int32 owned = Owned(castId);
  // This value stands if the exchange fails below: the whole cost when the premium currency itself
  // is the price, otherwise 0, which InitQuickChange reads as a reason to offer the shop.
  needHunyuNum = castId == kHunYu ? costNum : 0;
  if (owned >= costNum) {
    needHunyuNum = 0;
    ask(targetId, RoundUp(static_cast<float>(needNumber) / static_cast<float>(info->num())));
    costItems = {{castId, costNum}};
    return true;
  }
  // Only diamonds can be topped up. For another currency that is short there is no second rate,
  // and the exchange fails here.
  auto rate = castId == kDiamonds ? RateOf(kDiamonds) : nullptr;
  if (!rate) return false;
  // The missing diamonds, priced in premium currency and rounded up. With a cost of 300, 100 owned
  // and a rate of 1:10, the 200 missing come to 20.
  needHunyuNum = RoundUp(static_cast<float>(costNum - owned) * static_cast<float>(rate->price()) /
                         static_cast<float>(rate->num()));
  // Diamonds the player has are spent first. With none, the list holds the premium currency alone,
  // and ShowExchange then shows a single cost.
  if (owned != 0) costItems.push_back({kDiamonds, owned});
  costItems.push_back({rate->cast_id(), needHunyuNum});
  // The diamonds stand before the target in the request, since they are what pays for it.
  ask(kDiamonds, needHunyuNum);
  ask(targetId, needNumber);
  return Owned(rate->cast_id()) >= needHunyuNum;
}

// ---- The exchange

void ExchangeDrawTicket::InitQuickChange(int32 id, int32 needNum, Action<> callBackYes) {
  clickCallBack = std::move(callBackYes);
  // Clears what an earlier SecondSureShow may have left, as OnClickNo behaves differently after
  // it.
  isSecond = false;
  info = RateOf(id);
  if (!info) return OfferShop(id);
  Take(needNum);
  if (CanChange()) return ShowExchange();
  if (needHunyuNum == 0) return OfferShop(castId);  // no pack would help
  ShowPack();
}

// One object carries both faces, the exchange and the sale of a pack; exactly one of them is
// visible.
void ExchangeDrawTicket::ShowFace(bool isBuying) {
  Show(object, true);
  Show(BuyHunYuPanel, isBuying);
  Show(ExhchangeItem, !isBuying);
}

// Needs a CanChange that has just succeeded, which leaves one or two entries in costItems.
void ExchangeDrawTicket::ShowExchange() {
  ShowFace(false);
  Show(useHunYu, false);
  labChangeScale->SetText(RateText(*info));
  ShowIcon(sprChange, targetId);
  // Items come in whole steps of num: 5 wanted at 2 a step take 3 steps, and the label says 6.
  const int32 steps = RoundUp(static_cast<float>(needNumber) / static_cast<float>(info->num()));
  labChangeNum->SetText(std::to_string(steps * info->num()));
  ShowIcon(sprCost1, costItems[0].id);
  labCostNum1->SetText(std::to_string(costItems[0].num));
  const bool hasTwo = costItems.size() > 1;
  // The second cost is hidden together with its row, so that the Reposition at the end closes the
  // gap.
  Show(sprCost->object->Parent(), hasTwo);  // its row in the grid
  std::string given = DataManager::Instance()->GetItemName(costItems[0].id);
  if (hasTwo) {
    ShowIcon(sprCost, costItems[1].id);
    labCostNum->SetText(std::to_string(costItems[1].num));
    given += " + " + DataManager::Instance()->GetItemName(costItems[1].id);
  }
  labTitle->SetText(GetUIText("UIBuyItem_Exchange", {given, DataManager::Instance()->GetItemName(targetId)}));
  grid->Reposition();
}

// Unlike InitQuickChange, it goes to the shop on any failure and never offers a pack.
void ExchangeDrawTicket::Init(int32 id, int32 needNum) {
  info = RateOf(id);
  if (info) Take(needNum);
  if (!info || !CanChange()) return OfferShop(id);
  ShowFace(false);
  labChangeNum->SetText(std::to_string(needNum));
  labCostNum->SetText(std::to_string(costNum));
  ShowIcon(sprChange, targetId);
  ShowIcon(sprCost, castId);
  labTitle->SetText(GetUIText("UIBuyItem_Exchange", {DataManager::Instance()->GetItemName(castId),
                                                     DataManager::Instance()->GetItemName(targetId)}));
  labChangeScale->SetText(RateText(*info));
  Show(useHunYu, targetId == kHighTicket);
  // The choice lives in the store, where UseHunYuBuy writes it, so it outlasts this dialog.
  useHunYu->SetValue(Store()->UseHunYuBuyTrick);
}

// Reuses the labels of the exchange for the step from premium currency to diamonds. It reads
// needHunyuNum, so CanChange must have run before.
void ExchangeDrawTicket::SecondSureShow(const std::string& text) {
  auto rate = RateOf(kDiamonds);
  isSecond = true;
  labTitle->SetText(text);
  labChangeNum->SetText(std::to_string(needHunyuNum * rate->num()));
  labCostNum->SetText(std::to_string(needHunyuNum));
  ShowIcon(sprChange, rate->item_id());
  ShowIcon(sprCost, rate->cast_id());
  labChangeScale->SetText(RateText(*rate));
}

void ExchangeDrawTicket::UseHunYuBuy() {
  Click();
  Store()->UseHunYuBuyTrick = useHunYu->Value();
}

void ExchangeDrawTicket::OnClickYes() {
  Click();
  Exchange();
}

void ExchangeDrawTicket::Exchange() {
  CClientSendMessage::Send_ExchangeItemReq(*req, On<&ExchangeDrawTicket::OnExchanged>(this));
  // With a callback waiting, the usual display of the reward is held back; OnExchanged allows it
  // again if the exchange is refused.
  Store()->showGetItemReward = !clickCallBack;
  Show(object, false);
}

void ExchangeDrawTicket::OnExchanged(bool isGranted) {
  // The callback leaves the member before it runs, so it may start another quick exchange with a
  // callback of its own without losing that one.
  if (isGranted)
    std::exchange(clickCallBack, nullptr)();
  else
    Store()->showGetItemReward = true;
}

void ExchangeDrawTicket::OnClickNo() {
  if (isSecond) return Close();
  SoundManager::PlayUISound(UISoundID::BtnBack);
  Show(object, false);
}

// ---- A pack of the premium currency

void ExchangeDrawTicket::ShowPack() {
  auto tables = DataManager::Instance();
  const int32 shortfall = needHunyuNum - Owned(kHunYu);
  // The choice of pack rests on what is still missing, not on the whole cost: 20 needed and 5
  // owned ask for a pack for 15.
  price = tables->GetNeedPriceId(shortfall);
  if (!price) return Show(object, false);
  ShowFace(true);
  lbTitle->SetText(GetUIText("uiBuyHunYuTitle", {std::to_string(shortfall)}));
  // The rank of the pack by id picks its picture: with two lower ids the name ends in "0031".
  const auto smaller =
      std::ranges::count_if(tables->GetAllHunYuShop(), [&](auto row) { return row->id() < price->id(); });
  CommonUtil::LoadSprite("Prefab/UI/$CommonPrefab/HunYuItems", "PaidProps_N_00" + std::to_string(1 + smaller) + "1",
                         bigIcon);
  lbBuy->SetText(GetUIText("uiBuyHunYuText", {CountIn(price->reward())}));
  // Shown at once from what the store already has, then again when the fresh shop data arrive.
  // Both need price to be set.
  ShowFirstCharge();
  CClientSendMessage::SendGetSaleShopInfoReq(On<&ExchangeDrawTicket::ShowFirstCharge>(this));
  lbBtnBuyNum->SetText(PriceInMoney(price->transactions_id()));
  lbCancle->SetText(GetUIText("UIPopDialogCancel"));
}

// The first purchase of each pack brings more.
void ExchangeDrawTicket::ShowFirstCharge() {
  auto shop = Store()->hunyuSopInfo;
  // The bonus shows only if the shop data list this pack as not yet charged. Until there are data
  // it stays hidden.
  const bool isFirst = shop && std::ranges::any_of(shop->chargeinfo(), [&](auto& pack) {
                         return pack.id() == price->id() && !pack.charge();
                       });
  Show(smallIcon, isFirst);
  if (!isFirst) firstCharge->SetText("");
  if (auto count = CountIn(price->first_buy_reward()); isFirst && !count.empty())
    firstCharge->SetText(GetUIText("HunYuBankFirstGiveLb") + " " + count);
}

void ExchangeDrawTicket::OnClickBuy() {
  Click();
  isBuying_ = true;
  // Both callbacks keep the pack chosen now, because a later ShowPack replaces price.
  CClientSendMessage::SendTransactionReq(
      [row = price] {
        CClientSendMessage::SendTransactionReq(row->transactions_id());
        QevCollectClient::UpdateProduceStartOrderCount(QevCollectBillingEntrance{5}, row->transactions_id());
      },
      [row = price] { CClientSendMessage::SendBuyShop(Proto::CS::Shop_HunYu, row->id(), 1, 0); });
}

void ExchangeDrawTicket::OnBought() {
  // The flag is cleared as it is read, so one purchase continues the exchange once. The player has
  // already agreed to it, so Exchange runs without asking again; if the pack was too small,
  // ShowPack offers one for the rest.
  if (std::exchange(isBuying_, false)) CanChange() ? Exchange() : ShowPack();
}

void ExchangeDrawTicket::OnClickCancel() {
  Close();
  CClientSendMessage::SendShopAdvertGiftReq(kGiftOfDraws, 0, On<&AdvertGiftScreen::RunPending>());
}

void ExchangeDrawTicket::Close() {
  Show(object, false);
  isBuying_ = false;
}

// ---- The way to the shop

void ExchangeDrawTicket::OfferShop(int32 id) {
  CClientSendMessage::SendShopAdvertGiftReq(kGiftOfDraws, 0);
  GameUIRoots::ShowDialogEx(GetUIText("uiPopDialogTips"),
                            GetUIText("UIBuyItem_NotEnougthTips", {DataManager::Instance()->GetItemName(id)}),
                            PopDlgStyle::PS_YESNO, On<&ExchangeDrawTicket::AskShop>(this));
}

void ExchangeDrawTicket::AskShop() {
  // A gift that was offered may have been bought since, or be over.
  const bool isOffered = AdvertGiftScreen::advertGiftCallback() && Store()->PushGift()->GetLastGiftInfo();
  // A gift that is still on offer takes the place of the shop.
  if (isOffered) return AdvertGiftScreen::RunPending();
  CClientSendMessage::SendGetSaleShopInfoReq(On<&ExchangeDrawTicket::OnShopOpens>(this));
}

void ExchangeDrawTicket::OnShopOpens() {
  Show(object, false);
  // Set before the screen opens, so that it can start on this page.
  PayShopScreen::defaultIndex = 1;  // packs of the premium currency
  GameUIRoots::Open<PayShopScreen>({.post = [] {
    auto shop = GameUIRoots::Get<PayShopScreen>();
    // Runs after opening, when the shop can be told which draw panels are open behind it.
    if (auto cards = GameUIRoots::Get<DrawCardPanel>()) shop->InitBackScreen(cards->GetGameobject());
    if (auto drawn = GameUIRoots::Get<DrawRewardsPanel>()) shop->InitBackScreen(drawn->GetGameobject());
  }});
}

void ExchangeDrawTicket::Fields(FieldList& f) {
  f("labChangeNum", labChangeNum)("labCostNum", labCostNum)("labTitle", labTitle)("labChangeScale", labChangeScale);
  f("sprCost", sprCost)("sprChange", sprChange)("useHunYu", useHunYu)("btnYes", btnYes)("btnNo", btnNo);
  f("sprCost1", sprCost1)("labCostNum1", labCostNum1)("grid", grid)("ExhchangeItem", ExhchangeItem);
  f("BuyHunYuPanel", BuyHunYuPanel)("buyHunYu", buyHunYu)("cancleBtn", cancleBtn)("cancleBtn1", cancleBtn1);
  f("lbTitle", lbTitle)("lbNum", lbNum)("lbBtnBuyNum", lbBtnBuyNum)("lbCancle", lbCancle)("lbBuy", lbBuy);
  f("smallIcon", smallIcon)("bigIcon", bigIcon)("firstCharge", firstCharge);
}
