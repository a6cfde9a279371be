#include "features/shop/MallScreen.h"

#include "account/ProxyUser.h"
#include "com/com_battle.pb.h"
#include "com/com_role.pb.h"
#include "com/com_shop.pb.h"
#include "com/com_social.pb.h"
#include "core/Logger.h"
#include "core/MsgConst.h"
#include "core/ex/Parse.h"
#include "cs/cs_pve.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/items/ItemShowCompent.h"
#include "features/shop/MallScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Unsent.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

using namespace Proto::CS;
using namespace Proto::Com;

static constexpr int32 kFlashOpen = 3600, kFreeRefresh = 7200;  // s

static int64 Now() { return ProxyUser::Instance()->ServerTime(); }
static std::string Clock(int64 seconds) { return Ex::FormatTimeStr(seconds); }

// ---- Ways in

void MallScreen::ShowMallScreen(ShopType type) {
  Store()->CurrentShopType = type;
  GameUIRoots::Open<MallScreen>();
}
void MallScreen::ShowDiamondMall() { ShowMallScreen(DiamondStore); }
void MallScreen::ShowAreanMall() { ShowMallScreen(AreanStore); }
void MallScreen::ShowChaosMall() { ShowMallScreen(ChaoStore); }
void MallScreen::ShowMysteriousMall() { ShowMallScreen(SecretStore); }
void MallScreen::ShowGuildMall() {
  auto social = Store()->RoleSocialInfo;
  if (!social || social->guild_id() == 0) return Tip("PushTipNoGuild");
  ShowMallScreen(GuildStore);
}
void MallScreen::ShowTimeLimitMall() {
  auto shop = Store()->ShopInfo;
  if (!shop || Now() - shop->flash_store_last_open_time() > kFlashOpen) return Tip("PushTipBlackMarketNotOpen");
  ShowMallScreen(FlashStore);
}

std::string MallScreen::GetMallName(ShopType type) {
  static const Map<int32, std::string> names = {{DiamondStore, "灵魂碎片商店"}, {GuildStore, "旅团商店"},
                                                {AreanStore, "竞技场商店"},     {ChaoStore, "混沌边界场商店"},
                                                {FlashStore, "黑市"},           {SecretStore, "神秘商店"}};
  return GetUIText(names.Or(type, "商店"));
}

// ---- The screen

void MallScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  ShowGold();
  Listen(MsgConst::Msg_ServerRoleInfoChange, On<&MallScreen::ShowGold>(this));
  BindClick(control->btnClose, On<&MallScreen::OnClose>(this));
  BindClick(control->btnRefresh, On<&MallScreen::OnClickRefresh>(this));
  BindClick(control->btnRefreshSure, On<&MallScreen::OnClickRefreshSure>(this));
  BindClick(control->btnRefreshCancel, On<&MallScreen::OnClickRefreshCancel>(this));
  Show(control->mallBuyTipsControl, false);
  Show(control->objRefresh, false);
  UpdateMallScreen(Store()->CurrentShopType);
  CClientSendMessage::SendGetShopInfoReq(Store()->CurrentShopType);
}

void MallScreen::UpdateMallScreen(ShopType type) {
  if (type < DiamondStore || type > SecretStore)
    return Logger::Error(LoggerChannel::UI_CHANNEL, "There is no shop of the type ", static_cast<int32>(type));
  const bool isSecret = type == SecretStore, isFlash = type == FlashStore;
  SetTxt(control->lbMallTitle, GetUIText(isSecret ? "神秘商店" : isFlash ? "黑市" : "商城"));
  Show(control->mysteriousTipControl, isSecret);
  Show(control->timeLimitTipControl, isFlash);
  Show(control->btnSystemHelper, isSecret || isFlash);
  UpdateGoods(isSecret ? 1 : isFlash ? 2 : 0);
  ShowCurrency();
  control->StopAllRoutines();
  if (isSecret && Store()->ShopInfo) StartRoutine(MysteriousCountDown());
  if (isFlash && Store()->ShopInfo) StartRoutine(TimeLimitedShopCountDown());
  if (!isSecret && !isFlash && control->objNPCNode->ChildCount() == 0)
    AttachAsset("character/npc/$npc0010_ch/npc010_pf.prefab", control->objNPCNode);
}

void MallScreen::ShowGold() { SetTxt(control->lbGold, Ex::ChangeCurrencyByW(Store()->RoleBaseInfo->gold())); }

void MallScreen::ShowCurrency() {
  auto& goods = Store()->ShopItemList;
  const int32 type = goods.empty() ? ECT_Gold : goods[0]->comuse_type();
  auto arena = Store()->PVEArenaInfo;
  ShowOnly(control->spCurrency, type == ECT_Guild ? 0 : type == ECT_Chao ? 1 : type == ECT_Arean ? 2 : -1);
  SetTxt(control->lbCurrency, "");
  if (type == ECT_Guild) SetTxt(control->lbCurrency, Store()->RoleBaseInfo->guild_role_info().contribution());
  if (type == ECT_Chao) SetTxt(control->lbCurrency, Store()->RoleBaseInfo->feat());
  if (type == ECT_Arean && arena) SetTxt(control->lbCurrency, arena->info().honour());
}

void MallScreen::UpdateGoods(size_t background) {
  TransformExtension::DestroyImmediateAllChild(control->gridItemGroup->object);
  for (auto& record : Store()->ShopItemList) AddNewItem(record, background);
  control->gridItemGroup->Reposition();
  Show(control->lbEmpty, Store()->ShopItemList.empty());
}

// Some goods are limited for each role, some for all players together.
static bool IsSoldOut(const ShopItem& item) {
  return (item.max_count() > 0 && item.buy_count() >= item.max_count()) ||
         (item.service_max_count() > 0 && item.service_buy_count() >= item.service_max_count());
}

void MallScreen::AddNewItem(Shared<ShopItem> record, size_t background) {
  auto cell = AddChild(control->gridItemGroup->object, control->itemTemplateControl);
  const ShopItem& item = *record;
  cell->index = item.index();
  BindClick(cell, {this, [this, cell] { OnClickBuy(cell); }});
  ShowOnly(cell->spBG, static_cast<int32>(background));
  ShowOnly(cell->spConsumeType, item.comuse_type() - 1);
  SetTxt(cell->lbItemName, DataManager::Instance()->GetItemName(item.item_id()));
  ItemShowCompent::CopyItemShowCompent(item.item_id(), item.item_group_count(), cell->iconPos, false, false, true);
  SetTxt(cell->lbCurPrice, item.price_id() == 0 ? item.comuse_price()
                                                : DataManager::Instance()->GetDiamondPricebyPidAndBuyCount(
                                                      item.price_id(), item.buy_count() + 1));
  Show(cell->lbTipInfo1, item.max_count() > 0);
  SetTxt(cell->lbTipInfo1, GetUIText("MallRest", {std::to_string(item.max_count() - item.buy_count())}));
  Show(cell->lbtipInfo2, item.service_max_count() > 0);
  SetTxt(cell->lbtipInfo2,
         GetUIText("MallRestOfAll", {std::to_string(item.service_max_count() - item.service_buy_count())}));
  Show(cell->spSoldOut, IsSoldOut(item));
}

void MallScreen::OnClickBuy(Handle<MallTemplateControl> cell) {
  for (auto& record : Store()->ShopItemList)
    if (record->index() == cell->index)
      return IsSoldOut(*record) ? Tip("PushTipProductSoldOut") : control->mallBuyTipsControl->ShowMallBuyTips(record);
}

void MallScreen::OnClickedSystemHelp() {
  const auto keys = Split(control->systemHelperStrId, ';');
  const size_t place = Store()->CurrentShopType == FlashStore ? 0 : Store()->CurrentShopType == SecretStore ? 1 : 2;
  if (place < keys.size()) GameUIRoots::ShowHelperDialog(GetUIText(keys[place]));
}

// ---- Other goods of the mysterious mall. The server takes no such requests.

void MallScreen::OnClickRefresh() {
  auto shop = Store()->ShopInfo;
  const int64 waited = shop ? Now() - shop->sercet_store_last_refresh_time() : 0;
  const int64 free = shop ? shop->sercet_store_can_refresh_count() + waited / kFreeRefresh : 0;
  const int32 ticket =
      Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::MYSTERIOUS_MALL_REFRESH_ITEM, "0"));
  if (free <= 0 && Store()->GetRoleBagItemVoQtyByDataId(ticket) < 1 && !bCheck) return Show(control->objRefresh, true);
  Refresh();
}
void MallScreen::OnClickRefreshSure() {
  bCheck = control->toggleCheck->Value();
  Show(control->objRefresh, false);
  Refresh();
}
void MallScreen::Refresh() {
  CClientSendMessage::SendMysteriousShopRefresh();
  Tip("MallTakesNoOrders");
}
void MallScreen::OnClickRefreshCancel() {
  bCheck = false;
  Show(control->objRefresh, false);
}

Routine MallScreen::MysteriousCountDown() {
  for (;;) {
    const int64 waited = Now() - Store()->ShopInfo->sercet_store_last_refresh_time();
    SetTxt(control->lbAutoRefresh, Clock(kFreeRefresh - waited % kFreeRefresh));
    AWAIT(RealSeconds(1));
  }
}
Routine MallScreen::TimeLimitedShopCountDown() {
  for (;;) {
    const int64 left = Store()->ShopInfo->flash_store_last_open_time() + kFlashOpen - Now();
    if (left < 0) co_return;
    SetTxt(control->lbRefreshTime, Clock(left));
    AWAIT(RealSeconds(1));
  }
}

SCREEN(MallScreen);
