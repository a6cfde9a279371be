/*
 * Runs the shop screen: a column of main pages, tabs under two of them, and one panel at a time
 * beside them. A click on a page goes through OnClickBtnPageSelect to UpdateLeftMenu and
 * UpdateRightWindow; Packages and Funds go on to the tab handler and UpdateTab. defaultIndex is
 * both the page to open, set by callers beforehand, and the page now shown, and OnClose puts it
 * back to 1. Fresh shop data from the server redraws the open page without changing the selection.
 */
#include "features/shop/pay/PayShopScreen.h"

#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/UIMsg.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "features/activities/events/EventScreen.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/quests/passport/PassportInfoManager.h"
#include "features/session/InCity.h"
#include "features/shop/CommonBuyItem.h"
#include "features/shop/RewardDisplayScreen.h"
#include "features/shop/ShopInfoManager.h"
#include "features/shop/pay/PayShopScreenControl.h"
#include "net/MapOf.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Guild.h"
#include "net/send/Shop.h"
#include "ui/ComeBack.h"
#include "ui/GameUIRoots.h"
#include "ui/Refuse.h"
#include "ui/SmallWords.h"
#include "ui/redpoints/RedPointManager.h"

class VersionActivityScreen;

using namespace Proto::CS;

namespace {

// Positions in btnPageList, and so also the numbers given to SelectMainPage and defaultIndex. The
// order must match the buttons and their text keys, from uiActivityTabName_001 for Pictures to
// uiActivityTabName_008 for VersionExchange.
enum Page { Pictures, HunYu, Packages, MonthCards, Funds, Market, Passport, VersionExchange };
constexpr int32 kHighFundLevel = 60;

void ShowSelected(Handle<SceneObject> button, bool isSelected) {
  // Nothing is selected yet on the first call, so a null button is let through.
  if (!button) return;
  Show(button->Find("goSelect"), isSelected);
  Show(button->Find("goUnSelect"), !isSelected);
}
void ShowEventScreen(bool show) {
  if (auto events = GameUIRoots::Get<EventScreen>()) Show(events->mPanelRoot, show);
}

}  // namespace

// ---- Opening and closing

void PayShopScreen::OnLoadSuccess() {
  ScreenBase::OnLoadSuccess();
  title_.emplace();
  Listen(UIMsg::Shop_BuyRes, On<&PayShopScreen::OnShopBuyRes>(this));
  Listen(UIMsg::Refresh_Currency, On<&PayShopScreen::UpdateCurrency>(this));
  Listen(UIMsg::Shop_JumpPage, On<&PayShopScreen::OnJumpPage>(this));
  Listen(UIMsg::Shop_GetSaleShopInfo, On<&PayShopScreen::OnShopInfo>(this));
  Listen(UIMsg::RedPoint_Refresh, On<&PayShopScreen::OnRedPointRefresh>(this));
  Listen(UIMsg::Passport_Buy, On<&PayShopScreen::OnPassportBuy>(this));
  BindButtons();
  UpdateCurrency();
  QevCollectClient::SceneDuration(SceneDurationQevType::UIPayStore);
  auto& c = *control;
  c.fundPanel->Init(Store()->ShopInfoNew());
  c.fundPanel->AddListener();
  c.monthlyCardPanel->Init(Store()->ShopInfoNew());
  c.monthlyCardPanel->AddListener();
  // The panels are set up and hidden before SelectMainPage shows the one for defaultIndex; hiding
  // them afterwards would blank the page just opened.
  for (auto& panel :
       {c.smallGoodsShowPanel, c.bigGoodsShowPanel, c.chapterPackagePanel, c.marketPanel, c.versionExchangePanel}) {
    panel->Init();
    Show(panel, false);
  }
  for (Handle<Component> panel : std::initializer_list<Handle<Component>>{
           c.picShowPanel, c.HunYuPanel, c.monthlyCardPanel, c.fundPanel, c.passportPanel})
    Show(panel, false);
  for (auto& tab : {c.btnRecommend, c.btnDaily, c.btnChapter, c.btnFundNormal, c.btnFundHigh}) ShowSelected(tab, false);
  for (auto& page : c.btnPageList) ShowSelected(page, false);
  SelectMainPage(defaultIndex);
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::TradeMarket, "", "");
  UpdateRedPoints();
  ShowEventScreen(false);
  if (!Store()->VersionActivityInfoNew()->bVersionActivityActive())  // the city asks for it once nothing covers it
    CClientSendMessage::SendVersionActivityReq({this, [this] {
                                                  // InitLanguage also decides whether the button of
                                                  // the version exchange shows, which depends on the
                                                  // activity that the reply may have brought; the grid
                                                  // then closes or opens the gap.
                                                  InitLanguage();
                                                  control->gridBtnList->Reposition();
                                                }});
}

void PayShopScreen::InitLanguage() {
  for (size_t i = 0; i < control->btnPageList.size(); i++)
    for (auto& label : control->btnPageList[i]->GetAllBelow<Label>(true))
      label->SetText(GetUIText("uiActivityTabName_00" + std::to_string(i + 1)));
  const std::pair<Handle<SceneObject>, const char*> tabs[] = {{control->btnRecommend, "DreamShopSubTabRecommend"},
                                                              {control->btnDaily, "DreamShopSubTabDaily"},
                                                              {control->btnChapter, "DreamShopSubTabChapter"}};
  for (auto& [tab, key] : tabs)
    for (auto& label : tab->GetAllBelow<Label>(true)) label->SetText(GetUIText(key));
  Show(control->btnPageList[Passport], DataManager::Instance()->IsFunctionOpen(FunctionType::Passport));
  Show(control->btnPageList[VersionExchange], Store()->VersionActivityInfoNew()->bVersionActivityActive());
}

void PayShopScreen::BindButtons() {
  auto& c = *control;
  BindClick(c.btnClose, On<&PayShopScreen::GoBack>(this));
  BindClick(c.btnAddCurrency, {this, [this] {
                                 Click();
                                 SelectMainPage(HunYu);
                               }});
  BindClick(c.btnAddLowCurrency, {this, [this] { BuyCurrency(kDiamonds); }});
  BindClick(c.btnAddHighTrick, {this, [this] { BuyCurrency(kHighTicket); }});
  BindClick(c.btnAddVersionCurrency, {this, [] {
                                        if (AppGlobal::isInPvp) return Tip("uiInTeamTips");
                                        if (!IsInCity()) return Refuse("PushTipBackMaincityToCultivate");
                                        // The page is copied now because OnClose sets defaultIndex
                                        // back to 1 before the player returns.
                                        ComeBackTo<PayShopScreen>([page = defaultIndex] { defaultIndex = page; });
                                        // What has led here would lie over the festival.
                                        GameUIRoots::ClearAllScreenOtherMainCityScreen();
                                        GameUIRoots::Open<VersionActivityScreen>();
                                      }});
  for (auto& page : c.btnPageList) BindClick(page, On<&PayShopScreen::OnClickBtnPageSelect>(this));
  for (auto& tab : {c.btnRecommend, c.btnDaily, c.btnChapter, c.btnFundNormal, c.btnFundHigh})
    BindClick(tab, On<&PayShopScreen::OnClickBtnSecondaryPageSelect>(this));
}
void PayShopScreen::BuyCurrency(int32 item) {
  Click();
  GameUIRoots::Instance->CommonBuyItem->InitExchangeItem(item);
}

// Hides a screen that lies behind this one and remembers it, so that OnClose shows again just
// those hidden here.
void PayShopScreen::InitBackScreen(Handle<SceneObject> screen) {
  if (!screen || !screen->ActiveSelf()) return;  // another page hides it, and will show it
  screen->SetActive(false);
  backScreen.push_back(screen);
}

void PayShopScreen::OnClose() {
  if (IsClosed()) return;
  ScreenBase::OnClose();
  QevCollectClient::SceneDuration(SceneDurationQevType::Camp);
  for (auto& screen : backScreen) Show(screen, true);
  title_.reset();
  defaultIndex = 1;
  if (control) {
    auto& c = *control;
    for (auto& panel :
         {c.smallGoodsShowPanel, c.bigGoodsShowPanel, c.chapterPackagePanel, c.versionExchangePanel, c.marketPanel})
      panel->OnClose();
    c.fundPanel->RemoveListener();
    c.monthlyCardPanel->RemoveListener();
    c.passportPanel->OnClose();
  }
  CClientSendMessage::SendMemberCurrentStateReq(GuildGameState::CampStroll, "", "");
  ShowEventScreen(true);
}

// ---- Pages

void PayShopScreen::SelectMainPage(int32 page) {
  if (page >= 0 && page < static_cast<int32>(control->btnPageList.size()))
    OnClickBtnPageSelect(control->btnPageList[static_cast<size_t>(page)]);
}
void PayShopScreen::SelectSecondaryPage(int32 page) {
  // Knows two tabs: 1 is the daily shop, any other number the high fund. The main page isn't
  // changed here, so it has to be selected first; selecting another page later would put the tab
  // back to the first one.
  OnClickBtnSecondaryPageSelect(page == 1 ? control->btnDaily : control->btnFundHigh);
}
void PayShopScreen::ChangeShop(ShopIndex shop) {
  // Shops can share a page: Shop_OnSale and Shop_DailyRewardsShop both lead to Packages. A shop
  // without an entry changes nothing.
  static const Map<int32, int32> pages = {
      {Shop_HunYu, HunYu},         {Shop_OnSale, Packages}, {Shop_DailyRewardsShop, Packages},
      {Shop_MoonCard, MonthCards}, {Shop_Fund, Funds},      {Shop_Normal, Market}};
  if (auto page = pages.Find(shop)) SelectMainPage(*page);
}

void PayShopScreen::OnClickBtnPageSelect(Handle<SceneObject> button) {
  if (button == currentBtnPage) return;
  ShowSelected(currentBtnPage, false);
  ShowSelected(button, true);
  currentBtnPage = button;
  if (control->goBtnSelectEff) {
    Show(control->goBtnSelectEff, true);
    // The page buttons share one effect object, which moves under the chosen button; its pose is
    // reset so that it sits at that button's origin.
    control->goBtnSelectEff->SetParent(button, false);
    control->goBtnSelectEff->ResetLocalPose();
  }
  const auto found = std::ranges::find(control->btnPageList, button);
  if (found == control->btnPageList.end()) return;
  const auto page = static_cast<int32>(found - control->btnPageList.begin());
  UpdateLeftMenu(page);
  ShowSelected(currentBtnSecondaryPage, false);  // each page starts on its first tab
  // Null makes UpdateRightWindow pick the first tab of Packages or Funds; a tab kept from the
  // other page would open the wrong panel.
  currentBtnSecondaryPage = nullptr;
  UpdateRightWindow(page);
  // Comes last because it scrolls by defaultIndex, which UpdateRightWindow has just set.
  TagViewPositionFix();
}

void PayShopScreen::UpdateLeftMenu(int32 page) {
  // At level 59, Funds has only the normal tab, with its bottomBanjiao shown; from level 60 the
  // high tab joins it and bottomBanjiao goes.
  const bool isHighFundOpen = Store()->RoleBaseInfo->level() >= kHighFundLevel;
  Show(control->btnRecommend, page == Packages);
  Show(control->btnDaily, page == Packages);
  Show(control->btnChapter, page == Packages && Store()->ShopInfoNew()->IsHaveUnlockChapterPackage());
  Show(control->btnFundNormal, page == Funds);
  Show(control->btnFundNormal->Find("bottomBanjiao"), !isHighFundOpen);
  Show(control->btnFundHigh, page == Funds && isHighFundOpen);
  control->gridBtnList->Reposition();
  Show(control->btnAddCurrency, page != HunYu);
}

void PayShopScreen::ShowWindow(Handle<Component> panel) {
  // Both fund tabs use the same panel, so it isn't hidden and shown again when the choice stays on
  // it.
  if (currentWindowPanel != panel->object) Show(currentWindowPanel, false);
  currentWindowPanel = panel->object;
  Show(currentWindowPanel, true);
}

void PayShopScreen::UpdateRightWindow(int32 page) {
  auto& c = *control;
  auto info = Store()->ShopInfoNew()->info;
  // From here on defaultIndex is the page shown; OnShopInfo and TagViewPositionFix rely on it.
  defaultIndex = page;
  Show(c.lowCurrencyBg, page != VersionExchange);
  Show(c.highCurrencyBg, page != VersionExchange);
  Show(c.versionCurrencyBg, page == VersionExchange);
  switch (page) {
    case Pictures: ShowWindow(c.picShowPanel); return c.picShowPanel->Init(info);
    case HunYu: ShowWindow(c.HunYuPanel); return c.HunYuPanel->Init({info, info->mutable_hunyushopinfo()});
    case MonthCards:
      ShowWindow(c.monthlyCardPanel);
      c.monthlyCardPanel->UpdateMonthCardPanel();
      return c.monthlyCardPanel->UpdateQevCollect();
    case Market: ShowWindow(c.marketPanel); return c.marketPanel->Init(info, Shop_Normal);
    case Passport:
      ShowWindow(c.passportPanel);
      c.passportPanel->InitPayShopPassportBuy();
      return c.passportPanel->UpdateQevCollect(QevCollectBillingEntrance::TreasurySC);
    case VersionExchange:
      ShowWindow(c.versionExchangePanel);
      return c.versionExchangePanel->Init(info, Shop_VersionActivity);
    default:
      // Packages and Funds get here. A tab already chosen is kept, and a freshly opened page falls
      // back to its first one.
      if (!currentBtnSecondaryPage) currentBtnSecondaryPage = page == Packages ? c.btnRecommend : c.btnFundNormal;
      return OnClickBtnSecondaryPageSelect(currentBtnSecondaryPage);
  }
}

void PayShopScreen::OnClickBtnSecondaryPageSelect(Handle<SceneObject> button) {
  ShowSelected(currentBtnSecondaryPage, false);
  ShowSelected(button, true);
  currentBtnSecondaryPage = button;
  UpdateTab();
  // The recommended goods are reported when their tab is selected. Redraws after a server message
  // call UpdateTab directly and so don't report them again.
  if (button != control->btnRecommend) return;
  std::vector<std::pair<int32, std::string>> shown;
  // Without sale data an empty list is reported; goods missing from the table are left out.
  if (auto& sales = Store()->saleInfo)
    for (auto& good : sales->goods())
      if (auto row = DataManager::Instance()->GetGoods(good.goodid()))
        shown.emplace_back(good.goodid(), GetUIText(row->goodname()));
  QevCollectClient::UpdateRecommendShopShowCount(shown);
}

// Draws the open tab from the current shop data, both on selection and on a redraw. The last
// branch takes whatever isn't a tab of Packages, so a new tab needs its own branch before it.
void PayShopScreen::UpdateTab() {
  auto& c = *control;
  auto info = Store()->ShopInfoNew()->info;
  auto tab = currentBtnSecondaryPage;
  if (tab == c.btnRecommend) {
    ShowWindow(c.smallGoodsShowPanel);
    c.smallGoodsShowPanel->InitRecommended(info);
  } else if (tab == c.btnDaily) {
    ShowWindow(c.bigGoodsShowPanel);
    c.bigGoodsShowPanel->InitDailyShop(info->dailyrewardsshop());
  } else if (tab == c.btnChapter) {
    ShowWindow(c.chapterPackagePanel);
    c.chapterPackagePanel->InitChapterPackagePanel(Store()->ShopInfoNew());
  } else {
    const bool isHigh = tab == c.btnFundHigh;
    ShowWindow(c.fundPanel);
    c.fundPanel->InitFundInfo(isHigh);
    if (isHigh)
      RedPointManager::Instance()->SetIsOpenHighFundPanel(true);
    else
      RedPointManager::Instance()->SetIsOpenNormalFundPanel(true);
    c.fundPanel->UpdateQevCollect();
  }
}

// Brings the selected button into the menu's view.
void PayShopScreen::TagViewPositionFix() {
  auto menu = control->scrollViewBtnList;
  // The extents are half sizes, so this compares the full height of the menu with the view; a menu
  // that fits isn't scrolled.
  if (!menu || menu->GetBounds().extents.y * 2 <= menu->GetPanel()->ViewSize().y) return;
  // Runs from 0 for the first page to 1 for the last: with eight buttons, Funds gives 4 / 7, about
  // 0.57. Hidden buttons count too.
  menu->SetDragAmount(0, static_cast<float>(defaultIndex) / static_cast<float>(control->btnPageList.size() - 1));
}

// ---- Currencies and marks

void PayShopScreen::UpdateCurrency() {
  auto show = [](Handle<Label> label, int32 item) { SetTxt(label, Store()->GetRoleBagItemVoQtyByDataId(item)); };
  show(control->lbHighCurrency, kHunYu);
  show(control->lbLowCurrency, kDiamonds);
  show(control->lbHighTicket, kHighTicket);
  show(control->lbVersionCurrency, kTideShell);
  show(control->lbGold, kGold);
}

// A page's mark is on as soon as one of its tabs has a reason for it: a daily reward alone lights
// both goSaleRedPoint and goDailyShopRP.
void PayShopScreen::UpdateRedPoints() {
  auto red = RedPointManager::Instance();
  Show(control->goFundRedPoint, red->HaveNormalFundReward || red->HaveHighFundRewrd);
  Show(control->goNormalFundRP, red->HaveNormalFundReward);
  Show(control->goHighFundRP, red->HaveHighFundRewrd);
  Show(control->goMonthCardPoint, red->HaveMonthCardReward);
  Show(control->goSaleRedPoint, red->HaveDailyShopReward || red->CheckSaleInfo());
  Show(control->goSaleRecommeedRedPoint, red->CheckSaleInfo());
  Show(control->goDailyShopRP, red->HaveDailyShopReward);
}

// ---- What happens meanwhile

void PayShopScreen::OnShopBuyRes() { CClientSendMessage::SendGetSaleShopInfoReq(); }
// The picture in the message names its shop, and ChangeShop turns that into a page; a message with
// other data is ignored.
void PayShopScreen::OnJumpPage(Msg message) {
  if (auto picture = message.data.Or(Shared<RecommendInfo>())) ChangeShop(picture->shopindex());
}
void PayShopScreen::OnShopInfo() {
  // Packages and Funds redraw through UpdateTab, which keeps the open tab and doesn't report the
  // recommended goods again; the other pages have no tabs.
  if (defaultIndex == Packages || defaultIndex == Funds)
    UpdateTab();
  else
    UpdateRightWindow(defaultIndex);
}
void PayShopScreen::OnRedPointRefresh(Msg message) {
  // A message that names no type counts as a change of everything.
  const auto changed = message.data.Or(RedPointType::ALL);
  if (changed == RedPointType::ALL || changed == RedPointType::PAYSHOPSCREEN) UpdateRedPoints();
}

void PayShopScreen::OnPassportBuy(Msg message) {
  auto reply = message.data.Or(Shared<ResPassportHighBuy>());
  if (!reply) return;
  RewardDisplayScreen::ShowEdition(*reply);
  control->passportPanel->InitPayShopPassportBuy();
}

SCREEN(PayShopScreen);
