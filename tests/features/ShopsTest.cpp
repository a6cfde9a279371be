#include "account/AccountSystem.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "com/com_instance.pb.h"
#include "com/com_role.pb.h"
#include "core/TimeUtil.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/Language.h"
#include "data/QualityColors.h"
#include "data/data_transactions.pb.h"
#include "engine/render/Camera.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/EventListener.h"
#include "features/activities/AdvertGiftInfoItem.h"
#include "features/activities/AdvertGiftScreen.h"
#include "features/activities/AdvertGiftScreenControl.h"
#include "features/activities/events/EventScreen.h"
#include "features/activities/events/EventScreenControl.h"
#include "features/draws/ExchangeDrawTicket.h"
#include "features/items/GetItemControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/equips/EquipDrawingInfo.h"
#include "features/shop/ExchangeShopScreen.h"
#include "features/shop/ExchangeShopScreenControl.h"
#include "features/shop/FashionSalesControl.h"
#include "features/shop/FashionSalesScreen.h"
#include "features/shop/GoodsAdScreen.h"
#include "features/shop/GoodsAdScreenControl.h"
#include "features/shop/SalesManager.h"
#include "features/shop/ShopWords.h"
#include "features/shop/pay/IAPManager.h"
#include "features/shop/pay/JewelBuyTimeTips.h"
#include "features/shop/pay/KyvIAPManager.h"
#include "features/shop/pay/PackageShop.h"
#include "features/shop/pay/PayRecords.h"
#include "features/shop/pay/PayShopScreen.h"
#include "features/shop/pay/PayShopScreenControl.h"
#include "features/shop/pay/PowerBuyScreen.h"
#include "features/shop/pay/PowerBuyScreenControl.h"
#include "features/shop/pay/PushGiftManager.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/send/Items.h"
#include "net/send/Login.h"
#include "net/send/Shop.h"
#include "net/store/Owned.h"
#include "tests/features/Sweep.h"
#include "tests/net/Answer.h"
#include "ui/UINetWaitting.h"
#include "ui/widgets/MainButton.h"

#include "features/shop/CommonBuyItem.h"

namespace {

Shared<ShopInfoManager> Shop() { return Store()->ShopInfoNew(); }

// A role in front of the shops, which the server has told it about.
class ShopsTest : public Growth {
 protected:
  void SetUp() override {
    Growth::SetUp();
    CClientSendMessage::SendSyncCsvReq("anna", "", "0");
    auto tables = DataManager::Instance();
    ASSERT_TRUE(Play([&] { return !tables->GetAllHunYuShop().empty() && tables->GetGoods(101); }));
    ASSERT_TRUE(TellShop());
  }
  static bool TellShop() {
    Shop()->isInit = false;
    CClientSendMessage::SendGetSaleShopInfoReq();
    return Play([] { return Shop()->IsShopInfoLoad(); });
  }
  // Whether a finger finds it.
  static bool IsInReach(Handle<SceneObject> button) {
    return EventCamera::Pick(Vector2(EventCamera::Main()->WorldToScreenPoint(button->Position()))) == button;
  }
  static Handle<GoodItem> Good(Handle<GoodsShowPanel> panel, size_t place) {
    return panel->gridGoodsList->object->Child(place)->Get<GoodItem>();
  }
  // What has just come, and is taken.
  testing::AssertionResult TakeGoods() {
    if (!Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }, 5))
      return testing::AssertionFailure() << "nothing has come";
    auto result = Click(GameUIRoots::Get<GetItemScreen>()->control->btnClose);
    Play([] { return !GameUIRoots::Get<GetItemScreen>(); }, 5);
    return result;
  }
  testing::AssertionResult BuyInDialog() {
    if (auto result = Click(GameUIRoots::Instance->CommonBuyItem->btnBuy); !result) return result;
    return TakeGoods();
  }
};

TEST_F(ShopsTest, OneDayByClicks) {
  auto shop = GameUI::Show<PayShopScreen>();
  auto& c = *shop->control;

  // Goods for diamonds
  ASSERT_TRUE(Click(c.btnPageList[2]));
  const int64 diamonds = Count(1000);
  auto forge = Good(c.smallGoodsShowPanel, 1);
  EXPECT_EQ(forge->labName->Text(), "For the forge");
  ASSERT_TRUE(Click(forge->btnBuy));
  c.smallGoodsShowPanel->Init(Shop()->info, Proto::CS::Shop_Normal);  // other goods take its place meanwhile
  ASSERT_TRUE(BuyInDialog());
  EXPECT_EQ(Count(1000), diamonds - 60);
  EXPECT_TRUE(Play([&] { return forge->goodFormSever->boughtcount() == 1; }));
  ASSERT_TRUE(Click(forge->btnBuy));
  auto& purchase = *GameUIRoots::Instance->CommonBuyItem;
  EXPECT_EQ(purchase.labLeftTime->Text(), "Today 1 of 3");
  forge->goodFormSever->set_boughtcount(0);  // midnight
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Shop_GetSaleShopInfo, 0);
  EXPECT_EQ(purchase.labLeftTime->Text(), "Today 0 of 3");
  ASSERT_TRUE(Click(purchase.btncClose));
  World::AdvanceFor(0.1f);

  // A card, and what it brings today
  ASSERT_TRUE(Click(c.btnPageList[3]));
  for (size_t i : {0, 1})
    EXPECT_EQ(c.monthlyCardPanel->cardItemList.at(i)->GetMonthCardData()->Id(), static_cast<int32>(i) + 1);
  auto card = c.monthlyCardPanel->cardItemList.at(0);
  ASSERT_TRUE(Click(card->btnBuy));
  ASSERT_TRUE(TakeGoods());
  ASSERT_TRUE(Click(card->btnClaim));
  ASSERT_TRUE(TakeGoods());
  EXPECT_EQ(Count(1000), diamonds - 60 + 300 + 60);
  EXPECT_TRUE(card->btnClaimed->ActiveSelf());

  // A fund
  ASSERT_TRUE(Click(c.btnPageList[4]));
  ASSERT_TRUE(Click(c.fundPanel->btnBuy));
  ASSERT_TRUE(TakeGoods());
  ASSERT_TRUE(Click(c.fundPanel->btnClaimAll));
  ASSERT_TRUE(TakeGoods());
  EXPECT_EQ(Count(1000), diamonds - 60 + 360 + 680 + 22 + 110);
  EXPECT_TRUE(c.fundPanel->btnClaimed->ActiveSelf());

  // The package of a chapter that has been passed
  auto& chapter = Store()->DictInstInfos[Proto::CS::IT_General][101];
  chapter = MakeShared<Proto::CS::InstanceChapterInfo>();
  auto* level = chapter->add_instance_list();
  level->set_instance_id(1011);
  level->set_pass_star(Proto::Com::StarOne);
  ASSERT_TRUE(Click(c.btnPageList[2]));
  ASSERT_TRUE(Click(c.btnChapter));
  ASSERT_TRUE(Click(Good(c.chapterPackagePanel, 0)->btnBuy));
  ASSERT_TRUE(Click(c.chapterPackagePanel->popItem->btnBuy));
  ASSERT_TRUE(TakeGoods());
  EXPECT_EQ(Count(1000), diamonds - 60 + 360 + 812 - 90);

  // Packages of the day
  ASSERT_TRUE(Click(c.btnDaily));
  ASSERT_TRUE(Click(c.bigGoodsShowPanel->btnDailyFree));
  ASSERT_TRUE(TakeGoods());
  ASSERT_TRUE(Click(Good(c.bigGoodsShowPanel, 0)->btnBuy));
  ASSERT_TRUE(TakeGoods());

  ASSERT_TRUE(Click(c.btnClose));
  EXPECT_EQ(PayShopScreen::defaultIndex, 1);

  // All of it is there at the next login, and can't be had again.
  const std::string owned = Owned();
  EXPECT_EQ(OwnedAfterLogin(), owned);
  ASSERT_TRUE(TellShop());
  EXPECT_EQ(Shop()->GetMonthCardDataById(1)->CardState(), RewardState::Claimed);
  EXPECT_TRUE(Shop()->IsFundBuy(2));
  EXPECT_TRUE(Shop()->GetChapterPackageInfoById(1)->IsBuy());
  for (auto& again : std::initializer_list<std::function<void()>>{
           [] { CClientSendMessage::SendShopMonthDailyRewardGetReq(1); },
           [] { CClientSendMessage::SendShopMonthlyCardBuyReq(1); }, [] { CClientSendMessage::SendShopFundBuy(2); },
           [] { CClientSendMessage::SendShopFundGetAllRewardReq(false); },
           [] { CClientSendMessage::SendShopChapterPackageBuy(1); },
           [] { CClientSendMessage::Send_BuyDailyRewardsReq(2); },
           [] { CClientSendMessage::Send_BuyOneDayDailyRewardReq(); },
           [] { CClientSendMessage::Send_GetDailyRewardsReq({1}); },
           [] { CClientSendMessage::Send_BuySaleShopReq(102, 1, 3); },
           [] { CClientSendMessage::Send_BuySaleShopReq(103, 1, -1); }}) {
    again();
    Settle();
    GameUIRoots::CloseCurrentDialog();
    EXPECT_EQ(Owned(), owned);
  }
  EXPECT_FALSE(PayOrderInfo::isInPay);

  // A whole week begins today, though one of today's packages was bought alone.
  const int64 gold = Count(1001);
  CClientSendMessage::Send_BuySevenDayDailyRewardReq();
  CClientSendMessage::Send_GetDailyRewardsReq({2});
  Settle();
  EXPECT_EQ(Count(1001), gold + 3000);
}

TEST_F(ShopsTest, GoodsThatComeWhileHePlaysAreFetched) {
  Proto::CS::ResCsvData earlier;
  earlier.add_csvdata()->set_key("shop_goods");  // there were none yet
  NetDataMgr::Csv_Md5Dic["shop_goods"] = std::string(32, 'a');
  Answer(Proto::CS::CT_GetCsv, Proto::CS::cmd_GetCsvRes, earlier);
  ASSERT_FALSE(DataManager::Instance()->GetGoods(101));
  ASSERT_TRUE(TellShop());
  EXPECT_TRUE(Play([] { return static_cast<bool>(DataManager::Instance()->GetGoods(101)); }));
  earlier.mutable_csvdata(0)->mutable_value()->add_row("damaged");
  Answer(Proto::CS::CT_GetCsv, Proto::CS::cmd_GetCsvRes, earlier);
  EXPECT_TRUE(DataManager::Instance()->GetGoods(101));
}

TEST_F(ShopsTest, StaminaComesInAsManyPortionsAsArePaid) {
  const int64 diamonds = Count(1000);
  const int32 stamina = Store()->RoleBaseInfo->power();
  for (int32 bought : {3, 5, 5}) {  // as many a day
    auto& page = *GameUI::Show<PowerBuyScreen>()->control;
    EXPECT_EQ(IsMain(*page.btnBuy), Store()->RoleBaseInfo->buy_power_count() < 5);  // golden is what goes on
    for (int32 i = 0; i < 2; i++) ASSERT_TRUE(Click(page.BtnAdd));
    ASSERT_TRUE(Click(page.btnBuy));
    Settle();
    EXPECT_EQ(Count(1000), diamonds - 50 * bought);
    EXPECT_EQ(Store()->RoleBaseInfo->power(), stamina + 60 * bought);
  }
  EXPECT_TRUE(GameUIRoots::Get<PowerBuyScreen>());  // it stays when nothing has come
}

TEST_F(ShopsTest, EveryPageCanBeLeft) {
  auto shop = GameUI::Show<PayShopScreen>();
  auto menu = shop->control->scrollViewBtnList->GetPanel();
  menu->clipRegion.w = 200;
  for (int32 page = 0; page < 7; page++) {
    shop->SelectMainPage(page);
    World::AdvanceFor(0.3f);
    EXPECT_TRUE(IsInReach(shop->control->btnClose)) << page;
    auto& buttons = shop->control->btnPageList;  // the chosen one is in view, and all are in order
    EXPECT_TRUE(menu->IsInClip(buttons[static_cast<size_t>(page)]->Position())) << page;
    EXPECT_GT(buttons[0]->Position().y, buttons[3]->Position().y) << page;
  }
  shop->OnClose();
  auto events = GameUI::Show<EventScreen>();
  auto tabs = [&] { return events->control->leftMenu->object->GetAllBelow<EventListener>(); };
  ASSERT_TRUE(Play([&] { return tabs().size() > 4; }));
  size_t pages = 0;
  for (auto& tab : tabs()) {
    EXPECT_TRUE(Click(tab->object));
    World::AdvanceFor(0.3f);
    EXPECT_TRUE(IsInReach(events->control->btnBack->object)) << pages;
    pages++;
  }
}

TEST_F(ShopsTest, AnOfferIsBoughtOnce) {
  constexpr int32 kTickets = 1134, kOffer = 2;
  GameUIRoots::OpenExchangeHunShi(kTickets, 600, nullptr);
  World::AdvanceFor(0.1f);
  ASSERT_TRUE(Click(GameUIRoots::Instance->exchangeDrawTicket->cancleBtn));  // who doesn't buy jade is offered it
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<AdvertGiftScreen>()); }));
  World::AdvanceFor(0.1f);
  const int64 tickets = Count(kTickets);
  auto gifts = GameUIRoots::Get<AdvertGiftScreen>()->control->gridItemList->object;
  ASSERT_TRUE(Click(gifts->GetBelow<AdvertGiftInfoItem>()->btnBuy));
  ASSERT_TRUE(TakeGoods());
  EXPECT_EQ(Count(kTickets), tickets + 6);
  EXPECT_TRUE(Play([] { return !GameUIRoots::Get<AdvertGiftScreen>(); }));
  const std::string owned = Owned();
  EXPECT_EQ(OwnedAfterLogin(), owned);
  CClientSendMessage::SendShopAdvertGiftBuyReq(kOffer, 0);
  Settle();
  EXPECT_EQ(Owned(), owned);
}

TEST_F(ShopsTest, ArrowsLeadOnFromWhereTheWheelHasTurnedThePackages) {
  for (int32 level : {1011, 1012, 1013, 1021, 1022}) Pass(level);
  CClientSendMessage::SendGetSaleShopInfoReq();
  Settle();
  AdvertGiftScreen::Show(AdvertGiftScreen::Offer::Packages);
  World::AdvanceFor(0.5f);
  auto& c = *GameUIRoots::Get<AdvertGiftScreen>()->control;
  for (int32 i = 0; i < 2; i++) {
    c.gridPackage->object->GetAbove<ScrollView>()->Scroll(-0.1f);
    World::AdvanceFor(2);
  }
  EXPECT_FALSE(c.btnRightNew->ActiveSelf());
  ASSERT_TRUE(Click(c.btnLeftNew));
  EXPECT_EQ(c.centerOn->CenteredObject(), c.gridPackage->GetChildList().at(1));
}

TEST_F(ShopsTest, WhoHasTakenTheOfferFindsTheShopBehindIt) {
  constexpr int32 kOffer = 2;
  CClientSendMessage::SendShopAdvertGiftReq(kOffer, 0);
  Settle();
  CClientSendMessage::SendShopAdvertGiftBuyReq(kOffer, 0);  // by its button in the city
  Settle();
  Hands::Press(Keys::Return);  // goes on from what he has got
  EXPECT_FALSE(GameUIRoots::Get<GetItemScreen>());
  GameUIRoots::OpenExchangeHunShi(kHunYu, 1, nullptr);
  World::AdvanceFor(0.5f);
  ASSERT_TRUE(Play([] { return !UINetWaitting::KeepsInputAway(); }));  // what a new day asks for
  Hands::Press(Keys::Return);
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<PayShopScreen>()); }, 5));
}

// No pack is large enough alone: the box stays until there is enough, then changes it.
TEST_F(ShopsTest, WhoLacksMuchJadeBuysPacksUntilHeHasIt) {
  constexpr int32 kTicket = 1134, kWanted = 600;
  auto box = GameUIRoots::Instance->exchangeDrawTicket;
  GameUIRoots::OpenExchangeHunShi(kTicket, kWanted, nullptr);
  World::AdvanceFor(0.1f);
  for (int32 bought = 0; bought < 2; bought++) {
    ASSERT_TRUE(Click(box->buyHunYu)) << bought;
    ASSERT_TRUE(TakeGoods()) << bought;
  }
  EXPECT_TRUE(Play([] { return Count(kTicket) >= kWanted; }));
}

TEST_F(ShopsTest, SoldOutPackagesOfferNoJade) {
  Handle<PackageShop> shop;
  AttachAsset("Prefab/UI/$PayShopScreen/PackageShop.prefab", GameUIRoots::Instance->fixedLayout2,
              [&](Handle<SceneObject> loaded) { shop = loaded->Get<PackageShop>(); });
  auto init = [&](const CNetRecvMsg& msg) { shop->Init(msg.GetMsgData<Proto::CS::ResShopPackageInfo>()); };
  ASSERT_TRUE(Play([&] { return static_cast<bool>(shop); }));
  CClientSendMessage::SendItemGetItem(kHunYu, 90 - static_cast<int32>(Count(kHunYu)));
  CClientSendMessage::SendShopPackageInfoReq({shop, init});
  Settle();
  auto package = shop->gridPageList->object->Child(2)->Get<PackageInfoItem>();
  for (int32 jade : {29, 90}) {  // it costs 30
    Store()->RoleBaseInfo->set_hunyu(jade);
    TellOwned();
    World::AdvanceFor(0.1f);
    EXPECT_EQ(package->lbPrice->color == kWarning, jade < 30);
  }
  for (int32 bought = 0; bought < 3; bought++) {
    ASSERT_TRUE(Click(package->btnBuy));
    ASSERT_TRUE(TakeGoods());
  }
  EXPECT_EQ(Count(kHunYu), 0);
  ASSERT_TRUE(Click(package->btnBuy));
  EXPECT_TRUE(Play([] {
    return std::ranges::any_of(GameUIRoots::Instance->object->GetAllBelow<Label>(),
                               [](auto& label) { return label->Text() == GetUIText("ShopBuyTimesUsedupLb"); });
  }));
}

TEST_F(ShopsTest, TroublesLeaveNoWait) {
  using namespace Proto::CS;
  using namespace CClientSendMessage;
  auto at = [](size_t page, auto ask) {
    return [=] {
      GameUIRoots::Get<PayShopScreen>()->SelectMainPage(static_cast<int32>(page));
      ask();
    };
  };
  Sweep(
      server, [] { GameUI::Show<PayShopScreen>(); },
      [] {
        if (auto shop = GameUIRoots::Get<PayShopScreen>()) shop->OnClose();
      },
      {{CT_Shop, CC_GetShopInfoRes, at(0, [] { SendGetSaleShopInfoReq(); })},
       {CT_Shop, CC_BuyHunYuItemRes, at(1, [] { Send_BuyHunYuItemReq(1); })},
       {CT_Shop, CC_BuySaleShopRes, at(2, [] { Send_BuySaleShopReq(102, 1, 1); })},
       {CT_Shop, CC_ShopSaleInfoRes, at(2, SendShopSaleInfoReq)},
       {CT_Shop, CC_ShopChapterPkgBuyRes, at(2, [] { SendShopChapterPackageBuy(1); })},
       {CT_Shop, CC_GetDailyRewardsRes, at(2, [] { Send_GetDailyRewardsReq({1}); })},
       {CT_Shop, CC_BuyDailyRewardsRes, at(2, [] { Send_BuyDailyRewardsReq(2); })},
       {CT_Shop, CC_BuyDailyRewardsOneDayRes, at(2, Send_BuyOneDayDailyRewardReq)},
       {CT_Shop, CC_BuyDailyRewardsSevenDayRes, at(2, Send_BuySevenDayDailyRewardReq)},
       {CT_Shop, CC_BuyMonthCardRes, at(3, [] { SendShopMonthlyCardBuyReq(1); })},
       {CT_Shop, CC_RecvMonthCardRewardRes, at(3, [] { SendShopMonthDailyRewardGetReq(1); })},
       {CT_Shop, CC_ShopMonthCardSweepRes, at(3, SendShopMontCardSweepReq)},
       {CT_Shop, CC_BuyFundItemRes, at(4, [] { SendShopFundBuy(2); })},
       {CT_Shop, CC_ShopFundQuestRewardGetRes, at(4, [] { SendShopFundQuestRewardGetReq(1, 1); })},
       {CT_Shop, CC_ShopFundGetAllRewardRes, at(4, [] { SendShopFundGetAllRewardReq(false); })}});
  EXPECT_FALSE(PayOrderInfo::isInPay);

  Sweep(
      server,
      [] {
        SendGetSoulcoreExchangeShopInfoReq();
        EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<ExchangeShopScreen>()); }));
        World::AdvanceFor(0.1f);
      },
      [] {
        if (auto shop = GameUIRoots::Get<ExchangeShopScreen>()) shop->OnClose();
      },
      {{CT_Shop, CC_BuyExchangeShopRes, [] { Send_ExchangeNormalGoodReq(1, 1, 1); }},
       {CT_Shop, CC_RefreshExchangeShopRes, [] { Send_RefreshExchangeShopReq(1); }},
       {CT_Shop, CC_BuySoulcoreRes, [] { Send_BuySoulcoreReq(0); }},
       {CT_Shop, CC_RefreshSoulcoreShopRes, [] { Send_RefreshSoulcoreReq(1); }},
       {CT_Shop, CC_GetSoulcoreShopRes, [] { SendGetSoulcoreExchangeShopInfoReq(); }}});
}

TEST_F(ShopsTest, ExchangeByClicks) {
  GameUI::Show<ExchangeShopScreen>();  // fetches its goods
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<ExchangeShopScreen>()); }));
  auto screen = GameUIRoots::Get<ExchangeShopScreen>();
  ASSERT_TRUE(Play([&] { return screen->control && screen->control->tabTable->object->ChildCount() > 2; }));
  World::AdvanceFor(0.1f);
  for (auto& tab : screen->control->tabTable->GetChildList()) EXPECT_TRUE(IsInReach(tab)) << tab->Path();
  World::AdvanceFor(0.2f);
  auto tabs = screen->control->tabTable->object->GetAllBelow<ShopTab>();
  for (size_t i : {1, 2}) Hands::Click(tabs.at(i)->toggle->object);  // the second one comes too soon
  EXPECT_TRUE(tabs[1]->toggle->Value());
  auto& panel = *screen->control->normalExchangePanel;
  const int64 gold = Count(1001), stones = Count(2001);
  auto first = [&] { return panel.gird->object->Child(0)->Get<GoodItem>(); };
  EXPECT_EQ(first()->labPrice->Text(), "800");
  auto isRedWith = [&](int64 purse, Handle<Label> price) {
    Store()->RoleBaseInfo->set_gold(purse);
    TellOwned();
    World::AdvanceFor(0.1f);
    return price->color == kWarning;
  };
  EXPECT_TRUE(isRedWith(799, first()->labPrice));
  EXPECT_FALSE(isRedWith(gold, first()->labPrice));
  ASSERT_TRUE(Click(first()->btnBuy));
  EXPECT_EQ(GameUIRoots::Instance->CommonBuyItem->labLeftTime->Text(), "Today 0 of 5");
  EXPECT_TRUE(isRedWith(799, GameUIRoots::Instance->CommonBuyItem->labMoney));
  EXPECT_FALSE(isRedWith(gold, GameUIRoots::Instance->CommonBuyItem->labMoney));
  ASSERT_TRUE(BuyInDialog());
  EXPECT_EQ(Count(1001), gold - 800);
  EXPECT_EQ(Count(2001), stones + 3);
  EXPECT_TRUE(Play([&] { return first()->labPrice->Text() == "1000"; }));  // the next one is dearer

  // New goods, after a question
  EXPECT_EQ(panel.refreshCostLab->Text(), "20");
  ASSERT_TRUE(Click(panel.refreshBtn));
  World::AdvanceFor(0.5f);
  ExUIEvent::ExecuteClickEvents(first()->btnBuy);  // who is about to buy follows them
  CClientSendMessage::Send_RefreshExchangeShopReq(1);
  EXPECT_TRUE(Play([&] { return panel.refreshCount->Text() == "1/3" && first()->labPrice->Text() == "800"; }));
  auto& purchase = *GameUIRoots::Instance->CommonBuyItem;
  EXPECT_FALSE(isRedWith(1800, purchase.labMoney));
  ExUIEvent::ExecuteClickEvents(purchase.btnMax->object);
  EXPECT_EQ(purchase.btnNum->Value(), "2");
  isRedWith(gold, purchase.labMoney);
  purchase.ClosePanel();
  EXPECT_EQ(panel.refreshCostLab->Text(), "30");
  for (const char* count : {"2/3", "3/3", "3/3"}) {           // then there are no more today
    CClientSendMessage::Send_ExchangeNormalGoodReq(1, 1, 1);  // where all is there nothing is new
    ASSERT_TRUE(TakeGoods());
    CClientSendMessage::Send_RefreshExchangeShopReq(1);
    Settle();
    EXPECT_EQ(panel.refreshCount->Text(), count);
  }
  GameUIRoots::CloseCurrentDialog();

  // New soul cores show at once, however soon after the last news they come.
  auto& cores = *screen->control->soulCoreExPanel;
  World::AdvanceFor(0.3f);
  ASSERT_TRUE(screen->ClickMainTab("cores"));
  CClientSendMessage::Send_RefreshSoulcoreReq(0);
  EXPECT_TRUE(Play([&] { return cores.refreshTimes->Text() == "1/3"; }));

  // A drawing shows what it makes.
  World::AdvanceFor(0.3f);
  ASSERT_TRUE(screen->ClickMainTab("exchange"));
  Handle<GoodItem> good;
  EXPECT_TRUE(Play([&] {
    for (auto& one : panel.gird->object->GetAllBelow<GoodItem>())
      if (one->labName->Text() == DataManager::Instance()->GetItemName(2101)) good = one;
    return static_cast<bool>(good);
  }));
  ASSERT_TRUE(Click(good->itemBg));
  World::AdvanceFor(0.1f);
  auto drawing = GameUIRoots::Instance->fixedLayout4->GetBelow<EquipDrawingInfo>();
  ASSERT_TRUE(drawing);
  ASSERT_TRUE(Click(drawing->mControl->btnInfoCloseMask));
  EXPECT_FALSE(drawing);
}

TEST_F(ShopsTest, AsksBeforeSoulJadeIsSpent) {
  std::string heard;
  auto answer = [&](const char* word) {
    return JewelBuyTimeTips::Answer([&heard, word](Handle<SceneObject>) { heard += word; });
  };
  JewelBuyTimeTips::ShowBuyTimeTips(50, 3, answer("yes"), answer("no"));
  World::AdvanceFor(0.1f);
  auto question = GameUIRoots::Instance->object->GetBelow<JewelBuyTimeTips>();
  ASSERT_TRUE(question);
  EXPECT_NE(question->lbCost->Text().find("50"), std::string::npos);
  ASSERT_TRUE(Click(question->btnSure));
  EXPECT_EQ(heard, "yes");
  EXPECT_FALSE(question->object->ActiveInHierarchy());
}

// Where there is a store, orders go there, one at a time. However one ends, the next can begin.
struct OwnStore final : StoreController {
  std::vector<std::string> asked, confirmed;
  Offer Find(const std::string& product) override {
    return product == "card_week" ? Offer::ForSale : product == "fund" ? Offer::NotNow : Offer::Unknown;
  }
  void InitiatePurchase(const std::string& product) override { asked.push_back(product); }
  void ConfirmPendingPurchase(const std::string& product) override { confirmed.push_back(product); }
};

TEST_F(ShopsTest, OrdersAtAStore) {
  using namespace CClientSendMessage;
  Store()->IsTransaction = true;
  auto& servers = AccountSystem::Instance()->ServerList;
  if (servers.empty()) servers.push_back(MakeShared<ServerInfo>());
  auto isWaiting = [] { return UINetWaitting::GetTagExist(PayOrderInfo::kWait); };
  int32 direct = 0;
  auto buy = [&](int32 id) { SendTransactionReq([id] { SendTransactionReq(id); }, [&] { direct++; }); };

  buy(10001);  // there is no store yet
  EXPECT_FALSE(PayOrderInfo::isInPay || isWaiting());

  OwnStore store;
  auto manager = IAPManager::Instance();
  manager->OnInitialized(&store);
  for (int32 id : {77, 10011, 10012}) {  // unknown, not for sale now, not in the store
    buy(id);
    EXPECT_FALSE(PayOrderInfo::isInPay || isWaiting()) << id;
  }
  buy(10001);
  buy(10001);
  EXPECT_EQ(store.asked.size(), 1u);
  EXPECT_TRUE(PayOrderInfo::isInPay && isWaiting());
  manager->OnPurchaseFailed("card_week", PurchaseFailureReason::UserCancelled);
  buy(10001);
  manager->ProcessPurchase("card_week");
  EXPECT_EQ(store.asked.size(), 2u);
  EXPECT_EQ(store.confirmed.size(), 1u);
  EXPECT_FALSE(PayOrderInfo::isInPay || isWaiting());
  EXPECT_EQ(direct, 0);

  EXPECT_EQ(IAPManager::GetErrorMsg(105), "The payment was declined");
  EXPECT_EQ(IAPManager::GetErrorMsg(42), IAPManager::GetErrorMsg(107));
}

TEST_F(ShopsTest, PricesOfTheStore) {
  ProxyUser::Instance()->NotifyGoogleSkus(
      R"([{"currencyCode":"HKD","originPrice":"HK$1,038.50","productId":"10001"},
          {"currencyCode":"SGD","originPrice":"$7.98","productId":"10002"},
          {"currencyCode":"USD","originPrice":"soon","productId":"10031"}])");
  ProxyUser::Instance()->NotifyGoogleSkus("[{");  // damaged: the old ones stay
  struct Case {
    int32 id;
    float discount;
    const char* currency;
    float price, full;
  };
  for (auto& [id, discount, currency, price, full] : std::initializer_list<Case>{
           {10001, 1, "HK$", 1038.5f, 1038.5f}, {10002, 0.5f, "S$", 7.98f, 15.96f}, {10031, 1, "$", 0.99f, 0.99f}}) {
    const auto found = Store()->GetPriceInfo(id, discount);
    EXPECT_EQ(found.currency, currency);
    EXPECT_FLOAT_EQ(found.price, price);
    EXPECT_FLOAT_EQ(found.fullPrice, full);
  }
  EXPECT_EQ(PriceInMoney(10001), "HK$1038.50");
}

TEST_F(ShopsTest, TheNextGiftTakesThePlaceOfTheBoughtOne) {
  for (int32 id : {1, 2, 3}) {
    auto gift = MakeShared<Proto::CS::AdvertGiftInfo>();
    gift->set_id(id);
    gift->set_starttime(TimeUtil::GetTime("yyyy-MM-dd HH:mm:ss"));
    Store()->PushGift()->AddGift(gift);
  }
  AdvertGiftScreen::Show(AdvertGiftScreen::Offer::PushedGifts);
  World::AdvanceFor(0.3f);
  auto gifts = GameUIRoots::Get<AdvertGiftScreen>();
  auto buy = [&](int32 id, auto meanwhile) {
    auto bought = MakeShared<Proto::CS::ResAdvertGiftBuy>();
    bought->set_id(id);
    bought->add_reward()->set_key(1001);
    gifts->UpdateGiftBuyRes(bought);
    meanwhile();
    if (!Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); })) return 0;
    Click(GameUIRoots::Get<GetItemScreen>()->control->btnClose);
    World::AdvanceFor(0.3f);
    auto shown = gifts->control->gridItemList->object->GetBelow<AdvertGiftInfoItem>();
    EXPECT_EQ(shown->object->localPosition.x, 0);
    return shown->Gift()->info->id();
  };
  EXPECT_EQ(buy(3, [&] { Click(gifts->control->btnRight); }), 2);  // the latest stands first
  EXPECT_EQ(buy(2, [] {}), 1);
}

TEST_F(ShopsTest, AdvertsComeOneAfterAnother) {
  auto adverts = GameUI::Show<GoodsAdScreen>();
  auto& c = *adverts->control;
  EXPECT_TRUE(c.goAD3->ActiveSelf());  // fashions that nobody has yet
  EXPECT_FALSE(c.goAD4->ActiveSelf());
  ASSERT_TRUE(Click(c.btnClose));  // no event is running: that was all
  EXPECT_FALSE(GameUIRoots::Get<GoodsAdScreen>());
}

TEST_F(ShopsTest, FashionsForTickets) {
  Handle<FashionSalesScreen> sales = new FashionSalesScreen;  // nobody opens it yet
  sales->StartLoad("$RoleFashionScreen/FashionSalesScreen.prefab", {});
  World::AdvanceFor(0.1f);
  auto& c = *sales->control;
  EXPECT_TRUE(c.goLotteryPart->ActiveSelf());
  sales->SelectSalesItem();
  EXPECT_FALSE(c.goLotteryPart->ActiveSelf());
  EXPECT_TRUE(c.lbBuyClothes->Text().ends_with("9 tickets")) << c.lbBuyClothes->Text();
  ASSERT_TRUE(Click(c.btnBuyClothes));  // he has no tickets
  EXPECT_FALSE(Store()->isAcquiredFashionByDataId(35002));
}

TEST_F(ShopsTest, ResultsOfTheSalesRoad) {
  auto manager = KyvIAPManager::Instance();
  std::string heard;
  manager->OnPayCallBack = [&](const PayStateInfo& result) {
    heard = std::to_string(result.PayItem->id()) + (result.IsSuccess ? " bought " : " failed ") + result.FailCode +
            " " + result.OrderId;
  };
  const std::pair<const char*, const char*> kResults[] = {{"SUCCESS;0;10001;A1", "10001 bought 0 A1"},
                                                          {"success;0;10001;A1", "10001 failed 0 A1"},
                                                          {"FAIL;7", ""},
                                                          {"SUCCESS", ""},
                                                          {"SUCCESS;0;many", ""},
                                                          {"", ""}};
  for (auto& [text, expected] : kResults) {
    heard.clear();
    manager->SMSPurchaseResult(text);
    EXPECT_EQ(heard, expected) << text;
  }
  manager->SMSPurchaseResult("SUCCESS;0;10001");
  EXPECT_TRUE(heard.ends_with("10001_android")) << heard;

  // Without a store the answer is there at once, and nobody waits.
  manager->BuyItemTrigger(SalesManager::Instance()->GetTransactionsById(10001), manager->OnPayCallBack);
  EXPECT_EQ(heard, "10001 failed 100 ");
  EXPECT_FALSE(UINetWaitting::GetTagExist("KyvIAPManager.BuyNetWaitting"));
}

}  // namespace
