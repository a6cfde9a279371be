/*
 * Shows the packages on sale in pages of three and sends purchases to the server. PackageShop
 * keeps the server's reply in info_ and its cells point into that same list, so a purchase is
 * written there once and the page is filled anew. Init adds the listeners and OnClose removes
 * them, so the two belong in pairs. On a new day Renew asks for a new list, and OnPackageInfo
 * swaps it in or, when it is empty, closes the window.
 */
#include "features/shop/pay/PackageShop.h"

#include "account/ProxyUser.h"
#include "core/ExUIEvent.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "features/items/GetItemScreen.h"
#include "features/shop/GoodItem.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Shop.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<UIMsg>;
using Days = MessageDispatcher<DayMsg>;

static constexpr int32 kFree = 0, kMoney = 1;  // what is paid with; otherwise an item

// ---- A package

void PackageInfoItem::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("gridItemList", gridItemList)("templateReward", templateReward)("btnBuy", btnBuy)("goSoldOut", goSoldOut);
  f("spCurrencyType", spCurrencyType)("lbPrice", lbPrice)("lbTRPrice", lbTRPrice)("lbLimit", lbLimit);
  f("lbTimer", lbTimer)("lbName", lbName)("lbDiscount", lbDiscount);
}

// 0 stands for a cell that hasn't been filled. Apart from this and OnEnable, the methods that read
// info_ expect it to be set.
int32 PackageInfoItem::Id() const { return info_ ? info_->id() : 0; }
bool PackageInfoItem::IsUsedUp() const {
  // A limit below 1 means no limit. With a limit of 3, the package is used up at the third
  // purchase.
  return info_->limit_count() >= 1 && info_->buy_count() >= info_->limit_count();
}
bool PackageInfoItem::IsSoldOut() const {
  // The server-wide limit is counted apart from the player's own, so a package can be sold out
  // though this player has bought none.
  return IsUsedUp() || (info_->server_limit() >= 1 && info_->server_buy_count() >= info_->server_limit());
}

void PackageInfoItem::Init(Shared<PackageInfo> packageInfo) {
  info_ = packageInfo;
  BindClick(btnBuy, On<&PackageInfoItem::OnClickBtnBuy>(this));
  UpdatePrice();
  ShowRewards(rewards_, gridItemList, templateReward, MapOf(info_->rewards()));
  SetTxt(lbName, GetUIText(info_->package_name()));
  Show(lbLimit, info_->limit_count() >= 1 || info_->server_limit() > 0);
  auto key = GoodItem::LimitTexts().Find(info_->limit_type());
  // When a package has both limits, the server-wide one is shown.
  if (info_->server_limit() > 0)
    SetTxt(lbLimit, GetUIText("UIPackageShop_ServerLimitBuy",
                              {std::to_string(info_->server_buy_count()), std::to_string(info_->server_limit())}));
  else if (key)
    SetTxt(lbLimit, GetUIText(*key, {std::to_string(info_->limit_count()), std::to_string(info_->buy_count())}));
  Show(lbDiscount, !info_->package_des().empty());
  SetTxt(lbDiscount, info_->package_des().empty() ? "" : GetUIText(info_->package_des()));
  // Called by hand because refilling a cell that is already active doesn't enable it again, and
  // the countdown must follow the new package.
  OnEnable();
}

void PackageInfoItem::UpdatePrice() {
  const bool isSoldOut = IsSoldOut();
  const int32 currency = info_->currency_type();
  const bool isInItems = !isSoldOut && currency != kFree && currency != kMoney;
  Show(goSoldOut, isSoldOut);
  Show(lbPrice, isInItems);
  Show(spCurrencyType, isInItems);
  Show(lbTRPrice, !isSoldOut && !isInItems);
  if (isSoldOut) return;
  if (isInItems) {
    ItemShowCompent::UpdateItemIcon(currency, spCurrencyType, nullptr);
    SetTxt(lbPrice, info_->price());
    ShowLack(lbPrice, Store()->GetRoleBagItemVoQtyByDataId(currency) < info_->price(), ToColor(0xf2e8d1));
  } else {
    SetTxt(lbTRPrice, currency == kFree ? GetUIText("ShopFreeBuyLb") : PriceInMoney(info_->price()));
  }
}

void PackageInfoItem::OnEnable() {
  // The old routine is stopped first, so a refilled cell doesn't have two of them writing to
  // lbTimer. A cell without a package just hides its timer, and an inactive one starts its
  // countdown when it is enabled.
  if (timeCounter) StopRoutine(timeCounter);
  timeCounter = nullptr;
  const bool ends = info_ && !IsUsedUp() && info_->limit_end_date() >= ProxyUser::Instance()->ServerTime();
  Show(lbTimer, ends);
  if (ends && IsActiveAndEnabled()) timeCounter = StartRoutine(CountDown());
}
Routine PackageInfoItem::CountDown() {
  for (;;) {
    const int64 left = info_->limit_end_date() - ProxyUser::Instance()->ServerTime();
    // An end time equal to the server time still counts as running: 0 seconds left is shown, and
    // the closing text follows on the next turn.
    if (left < 0) break;
    SetTxt(lbTimer, GetUIText("uiRemainngTime") + Ex::FormatTimeLeft(left));
    AWAIT(RealSeconds(1));
  }
  SetTxt(lbTimer, GetUIText("uiSevenDayCountDownOver"));
}

void PackageInfoItem::OnClickBtnBuy() {
  const bool isOver = info_->limit_end_date() != 0 && info_->limit_end_date() < ProxyUser::Instance()->ServerTime();
  if (isOver) return;  // new ones are on their way
  if (IsSoldOut()) return Refuse("ShopBuyTimesUsedupLb");
  const int64 held = Store()->GetRoleBagItemVoQtyByDataId(kHunYu);
  // Only a lack of kHunYu is caught here, and the exchange is opened for the missing part: a price
  // of 300 with 120 held asks for 180.
  if (info_->currency_type() == kHunYu && held < info_->price())
    return GameUIRoots::OpenExchangeHunShi(kHunYu, info_->price() - static_cast<int32>(held), nullptr);
  CClientSendMessage::SendShopPackageBuyReq(info_->id());
}

// ---- The window

void PackageShop::Fields(FieldList& f) {
  UIControlBase::Fields(f);
  f("gridPageList", gridPageList)("itemTemplate", itemTemplate)("btnLeft", btnLeft)("btnRight", btnRight);
  f("btnClose", btnClose);
}

void PackageShop::Init(Shared<ResShopPackageInfo> info) {
  info_ = info;
  Bus::AddListener(UIMsg::Shop_PackageInfo, On<&PackageShop::OnPackageInfo>(this));
  Bus::AddListener(UIMsg::Shop_PackageBuy, On<&PackageShop::OnPackageBuy>(this));
  Bus::AddListener(UIMsg::Refresh_Currency, On<&PackageShop::ShowPrices>(this));
  Days::AddListener(DayMsg::NewDay, On<&PackageShop::Renew>(this));
  BindClick(btnClose, On<&PackageShop::OnClose>(this));
  BindClick(btnLeft, {this, [this] { UpdateShopPage(currentIndex - 1); }});
  BindClick(btnRight, {this, [this] { UpdateShopPage(currentIndex + 1); }});
  UpdateShopPage(0);
}
void PackageShop::OnClose() {
  Bus::RemoveListener(UIMsg::Shop_PackageInfo, On<&PackageShop::OnPackageInfo>(this));
  Bus::RemoveListener(UIMsg::Shop_PackageBuy, On<&PackageShop::OnPackageBuy>(this));
  Bus::RemoveListener(UIMsg::Refresh_Currency, On<&PackageShop::ShowPrices>(this));
  Days::RemoveListener(DayMsg::NewDay, On<&PackageShop::Renew>(this));
  Show(object, false);
}
void PackageShop::Renew() { CClientSendMessage::SendShopPackageInfoReq(); }

void PackageShop::ShowPrices() { UpdateShopPage(currentIndex); }

void PackageShop::UpdateShopPage(int32 page) {
  auto& all = *info_->mutable_package_list();
  // Rounds up: 7 packages give (7 + 2) / 3 = 3 pages, the last with one package. An empty list
  // gives 0 pages, and the clamp then keeps currentIndex at 0.
  const int32 pages = (all.size() + packageCount - 1) / packageCount;
  currentIndex = std::clamp(page, 0, std::max(0, pages - 1));
  std::vector<Shared<PackageInfo>> shown;
  for (int32 i = currentIndex * packageCount; i < std::min(all.size(), (currentIndex + 1) * packageCount); i++)
    shown.push_back({info_, &all[i]});
  items_.Fill(gridPageList, itemTemplate, shown,
              [](Handle<PackageInfoItem> item, auto& package) { item->Init(package); });
  Show(btnLeft, currentIndex > 0);
  Show(btnRight, currentIndex < pages - 1);
}

void PackageShop::OnPackageInfo(const Message<UIMsg>& message) {
  auto info = message.data.Or(Shared<ResShopPackageInfo>());
  if (!info || !object->ActiveSelf()) return;
  info_ = info;
  // The player stays on the same page unless the new list is too short for it; UpdateShopPage then
  // falls back to the last one.
  if (!info->package_list().empty()) return UpdateShopPage(currentIndex);
  Tip("UICommonCloseNow");
  OnClose();
}

void PackageShop::OnPackageBuy(const Message<UIMsg>& message) {
  auto reply = message.data.Or(Shared<ResShopPackageBuy>());
  if (!reply) return;
  GetItemScreen::ShowGetItems(MapOf(reply->rewards()));
  // The counts are brought up to date in the held list without asking for a new one: the player's
  // grows by one, the server's is taken from the reply.
  for (auto& package : *info_->mutable_package_list()) {
    if (package.id() != reply->id()) continue;
    package.set_buy_count(package.buy_count() + 1);
    package.set_server_buy_count(reply->server_buy_count());
  }
  UpdateShopPage(currentIndex);
}
