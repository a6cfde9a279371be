/*
 * Shows exchange shops as tabs over two panels, one for soul cores and one for the server's shops.
 * Loading needs the shop info in the store; without it the screen closes and asks the server for
 * it. Otherwise the tabs are built from that info and sorted, and one is opened through
 * ClickMainTab, which sets shown_, switches the panels and clears the tab's mark for new goods.
 * Later messages read shown_ to decide which currencies and which panel to bring up to date.
 */
#include "features/shop/ExchangeShopScreen.h"

#include "account/QevCollectClient.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "core/events/DayMsg.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_normal_exchangeShop.pb.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "net/NetDataMgr.h"
#include "net/send/Guild.h"
#include "net/send/Shop.h"
#include "ui/ExFunctionOpen.h"
#include "ui/GameUIRoots.h"
#include "ui/redpoints/RedPointManager.h"

using namespace Proto::CS;

// ---- A tab

void ShopTab::SetSoulCores() {
  tabId = 0;
  SetTxt(tabName, TwoColored(GetUIText("ExchangeShopScreen_SoulCoreShop")));
  SetFunction(static_cast<int32>(FunctionType::SoulcoreShop), "UIUnlockTips_SoulcoreShop");
}

void ShopTab::SetTabData(const normalShopTabs& tab) {
  tabId = tab.tabid();
  auto row = DataManager::Instance()->GetExchangeShopInfo(tabId);
  if (!row) {
    Console::Error("There is no exchange shop " + std::to_string(tabId));
    return Show(object, false);
  }
  const int32 level = Store()->RoleBaseInfo->level();
  index = row->rank_index();
  object->name = "MainTab" + std::to_string(index);
  SetTxt(tabName, TwoColored(GetUIText(row->tabname())));
  SetFunction(row->function_id(), "UIUnlockTips_CommonUnlock");
  // Checked last because SetFunction shows the tab again. Both ends belong to the range: with 10
  // to 20, levels 10 and 20 still see it.
  if (level < row->level_min() || level > row->level_max()) Show(object, false);
}

// How a locked one looks stands in the function's row: 0 open, 1 closed, 2 closed with an explanation.
void ShopTab::SetFunction(int32 id, const char* unlockTips) {
  const auto type = static_cast<FunctionType>(id);
  function = id;
  isLock = !DataManager::Instance()->IsFunctionOpen(type);
  // An open function counts as look 0 whatever its row says. A locked one with look 0 stays
  // usable, since isLock is true but isClosed is not; a look outside 0 to 2 hides the tab.
  const int32 look = isLock ? DataManager::Instance()->GetFunctionShow(type) : 0;
  isClosed = look == 1 || look == 2;
  Show(object, look >= 0 && look <= 2);
  Show(spLock, isClosed);
  ShowMark();
  toggle->SetEnabled(!isClosed);
  if (isClosed) toggle->SetValue(false);
  if (isLock) {
    tabName->SetText(Label::StripMarkup(tabName->Text()));
    tabName->color = {0.3764706f, 0.3607843f, 0.3686275f, 1};
  }
  // InitTabs has already bound the normal click, which returns early for a closed tab. The lambda
  // keeps the bare pointer, so unlockTips must outlive the tab; both callers pass literals.
  if (look == 2) BindClick(toggle, [=](auto) { ExFunctionOpen::CheckFunctionOpen(type, GetUIText(unlockTips), true); });
}

void ShopTab::ShowMark() {
  auto& marks = RedPointManager::Instance()->ExchangeShopRedPoint();
  Show(redPoint, !isLock && marks.CheckPoint(function, ExchangeShopRedPointType::New));
}

// ---- Opening and closing

void ExchangeShopScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  if (!Store()->Kyv2ExchangeShopInfo) {  // it comes back with its goods
    // The base is called directly, because this class's OnClose would also report a return to the
    // camp from a visit that never began.
    ScreenBase::OnClose();
    return CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq();
  }
  title_.emplace();
  if (control->SoulCoreRoot)
    AttachAsset("arts/effect/$soulcore/$partOther/soulcore_430020_ui_gorran.prefab", control->SoulCoreRoot);
  Show(control->equipCompareItem, false);
  BindClick(control->equipCompareItem->mask, On<&ExchangeShopScreen::OnClickBtnEquipShowPanelClose>(this));
  BindClick(control->btnClose, On<&ExchangeShopScreen::GoBack>(this));
  BindClick(control->btnAddLowPiece, [](auto) { GameUIRoots::Instance->CommonBuyItem->InitExchangeItem(kLowPiece); });
  BindClick(control->btnAddHighPiece, [](auto) { GameUIRoots::Instance->CommonBuyItem->InitExchangeItem(kHighPiece); });
  QevCollectClient::SceneDuration(SceneDurationQevType::UIEXStore);
  Listen(DayMsg::NewDay, On<&ExchangeShopScreen::Update>(this));
  Listen(UIMsg::Shop_BuyRes, On<&ExchangeShopScreen::InitCurrency>(this));
  Listen(UIMsg::Shop_RefreshExchangeShop, On<&ExchangeShopScreen::InitCurrency>(this));
  Listen(UIMsg::Refresh_Currency, {this, [this] {
                                     InitCurrency();
                                     // shown_ is null until a first tab opens, and this panel
                                     // belongs to the server's shops alone.
                                     if (shown_ && shown_->tabId != 0) control->normalExchangePanel->UpdateRefresh();
                                   }});
  InitTabs();
  OpenFirst();
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::TradeMarket, "", "");
}

void ExchangeShopScreen::OnClose() {
  // A second call stops here, so the reports below go out once.
  if (IsClosed()) return;
  ScreenBase::OnClose();
  title_.reset();
  QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
  currSelectShotType = 0;
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
}

void ExchangeShopScreen::Update() {
  CClientSendMessage::SendGetSoulcoreExchangeShopInfoReq();
  // Clears the shown tab's mark before the loop asks for the marks again, so that it isn't lit
  // while the player looks at it.
  OnSeen(shown_);
  for (auto& tab : tabs_) tab->ShowMark();
}

void ExchangeShopScreen::InitTabs() {
  auto add = [&] {
    auto tab = AddChild(control->tabTable->object, control->tabTemplate);
    BindClick(tab->toggle, {this, [this, tab] { OnClickTab(tab); }});
    tabs_.push_back(tab);
    return tab;
  };
  // Must be added first: OpenFirst counts places in tabs_, so 0 is this tab and 1 the server's
  // first.
  add()->SetSoulCores();
  for (auto& tab : Store()->Kyv2ExchangeShopInfo->tabs()) add()->SetTabData(tab);
  control->tabTable->sorting = Sorting::Custom;
  control->tabTable->onCustomSort = [](Handle<SceneObject> a, Handle<SceneObject> b) {
    auto first = a->Get<ShopTab>(), second = b->Get<ShopTab>();
    // Open functions come first, then larger indexes: an unlocked 3 stands before a locked 9, and
    // an unlocked 9 before an unlocked 3.
    return first->isLock != second->isLock ? first->isLock - second->isLock : second->index - first->index;
  };
  control->tabTable->Reposition();
}

void ExchangeShopScreen::OpenFirst() {
  using Control = ExchangeShopScreenControl;
  // Both wishes are taken and reset together, so they count for one opening. The default -1 turns
  // into the largest size_t and fails the range check below.
  const auto place = static_cast<size_t>(std::exchange(Control::firstOpenTabIndex, -1));
  const std::string word = std::exchange(Control::firstOpenTabKeyWord, "");
  if (place < tabs_.size() && !tabs_[place]->isClosed) return ClickMainTab(tabs_[place]);
  if (!word.empty() && ClickMainTab(word)) return;
  for (auto& child : control->tabTable->GetChildList())  // as they are shown
    if (auto tab = child->Get<ShopTab>(); tab && !tab->isClosed) return ClickMainTab(tab);
}

// ---- Pages

void ExchangeShopScreen::OnClickTab(Handle<ShopTab> tab) {
  if (tab->isClosed) return;
  SoundManager::PlayUISound(UISoundID::SidebarNormalClick);
  ClickMainTab(tab);
}

bool ExchangeShopScreen::TakeTurn() {
  // The first call takes the turn, and later ones fail until the timer gives it back after 0.2
  // seconds, so fast clicks don't refill the panels each time.
  if (!std::exchange(canRefresh, false)) return false;
  control->Invoke({this, [this] { canRefresh = true; }}, 0.2f);
  return true;
}

std::string ExchangeShopScreen::ShownTab() const { return shown_ ? shown_->tabName->Text() : ""; }

// True means that a tab matched, even if the change itself was refused for coming too soon.
bool ExchangeShopScreen::ClickMainTab(const std::string& word) {
  for (auto& tab : tabs_) {
    if (tab->tabName->Text().find(word) == std::string::npos) continue;
    ClickMainTab(tab);
    return true;
  }
  return false;
}

void ExchangeShopScreen::ClickMainTab(Handle<ShopTab> tab) {
  // A refusal means that an earlier call took the turn and set shown_, so it isn't null here.
  if (!TakeTurn()) return shown_->toggle->SetValue(true);  // the click alone has lit its own
  const bool isSoulCores = tab->tabId == 0;
  shown_ = tab;
  tab->toggle->SetValue(true);
  Show(control->soulCoreExPanel, isSoulCores);
  Show(control->normalExchangePanel, !isSoulCores);
  InitCurrency();
  if (isSoulCores)
    control->soulCoreExPanel->ShowGoods();
  else
    control->normalExchangePanel->Init(Store()->GetNormolExchangeTab(tab->tabId), true);
  OnSeen(tab);
}

void ExchangeShopScreen::OnSeen(Handle<ShopTab> tab) {
  Show(tab->redPoint, false);
  RedPointManager::Instance()->ExchangeShopRedPoint().RemovePoint(tab->function, ExchangeShopRedPointType::New);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_UpdateMaincityRedPoint, 0);
}

void ExchangeShopScreen::InitCurrency() {
  const bool isSoulCores = !shown_ || shown_->tabId == 0;
  const auto kinds =
      isSoulCores ? std::vector<int32>{kLowPiece, kHighPiece} : Store()->GetNormalExhchangeShopCurrency(shown_->tabId);
  Show(control->btnAddLowPiece, isSoulCores);
  Show(control->btnAddHighPiece, isSoulCores);
  for (size_t i = 0; i < control->currency.size(); i++) {
    // Widgets beyond the list are hidden: of three, soul cores use two and the last disappears.
    // Kinds beyond the widgets aren't shown.
    Show(control->currency[i], i < kinds.size());
    if (i < kinds.size()) control->currency[i]->Init(kinds[i], Store()->GetRoleBagItemVoQtyByDataId(kinds[i]));
  }
}

// ---- A piece of equipment beside the one worn

Handle<EquipContrastControl> ExchangeShopScreen::ShowComparison() {
  Show(control->equipCompareItem, true);
  return control->equipCompareItem;
}
void ExchangeShopScreen::OnClickBtnEquipShowPanelClose() { Show(control->equipCompareItem, false); }

SCREEN(ExchangeShopScreen);
