/*
 * Plays the event screen: which pages its menu lists and in what order, how rewards are claimed,
 * and what becomes of answers that are refused, late or meant for another page. Open shows the
 * screen and waits for its menu, after which Menu and PageOf read the pages by their id. The data
 * of several pages lie in static fields that outlive the screen, so the fixture empties them after
 * each test. A few tests only call functions for progress bars, account formats and survey titles.
 * The last one feeds the screen for the first purchase with replies made by hand.
 */
#include <ctime>

#include "account/ProxyUser.h"
#include "core/MessageDispatcher.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_seven_days.pb.h"
#include "cs/cs_shop.pb.h"
#include "engine/ui/Widgets.h"
#include "features/activities/ChargeRewardScreen.h"
#include "features/activities/ChargeRewardScreenControl.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/events/EventPageAccountBind.h"
#include "features/activities/events/EventPageCommunity.h"
#include "features/activities/events/EventPageLoginTimeLimit.h"
#include "features/activities/events/EventPageNewPlayerLogin.h"
#include "features/activities/events/EventPageSevenDays.h"
#include "features/activities/events/EventPageSurvey.h"
#include "features/activities/events/EventScreen.h"
#include "features/activities/events/EventScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "features/items/ItemShowCompent.h"
#include "features/quests/sevendays/SevenDayTask.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Lotteries.h"
#include "tests/features/Sweep.h"
#include "ui/UISuspendTextMgr.h"
#include "ui/redpoints/RedPointManager.h"
#include "ui/widgets/AnnouncementPage.h"

using namespace Proto::CS;
using Page = ActivityEventSID;

namespace {

class EventsTest : public Growth {
 protected:
  void TearDown() override {
    // Static fields would carry one test's answers into the next, where a page could look filled
    // before its own answer came. They are emptied before the base class takes down the rest.
    EventPageNewPlayerLogin::info = nullptr;
    EventPageLoginTimeLimit::info = nullptr;
    EventPageAccountBind::info = nullptr;
    ::EventScreen::OpenningPage = Page::None;
    Growth::TearDown();
  }
  static Handle<::EventScreen> Open() {
    auto screen = GameUI::Show<::EventScreen>();
    // Showing the screen returns before its menu is filled, so the entries are awaited. This is an
    // EXPECT because ASSERT can't be used in a function that returns a value.
    EXPECT_TRUE(Play([&] { return screen->control->leftMenu->actualPageCount > 0; }));
    World::AdvanceFor(0.1f);
    return screen;
  }
  static std::vector<Page> Menu(::EventScreen& screen) {
    std::vector<Page> pages;
    auto& menu = *screen.control->leftMenu;
    // Goes by actualPageCount and not by the size of menuPageList, so entries beyond the count
    // aren't taken for pages.
    for (int32 i = 0; i < menu.actualPageCount; i++)
      pages.push_back(Page{menu.menuPageList[static_cast<size_t>(i)]->AnnouncementID()});
    return pages;
  }
  // The caller has to name the class that belongs to the id, as the component is looked up on the
  // page's object by its type.
  template <class T>
  static Handle<T> PageOf(Handle<::EventScreen> screen, Page sid) {
    return screen->GetEventPageViaSID(sid)->object->template Get<T>();
  }
  // Each claim brings up a window with what was got. It has to be gone before the next click, and
  // the short step gives the closing time to happen.
  static void CloseReward() {
    ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
    GameUIRoots::Close<GetItemScreen>();
    World::Advance(0.02f);
  }
};

// Claims one reward on each of two login pages, then asks again past the buttons, to see that the
// server itself gives nothing twice.
TEST_F(EventsTest, LoginsAreRewardedOnce) {
  auto screen = Open();
  auto page = PageOf<EventPageNewPlayerLogin>(screen, Page::NewPlayerLogin);
  ASSERT_TRUE(page->object->ActiveInHierarchy());  // the first one shows
  EXPECT_TRUE(RedPointManager::Instance()->HaveLoginNewPlayerReward);
  const int64 gold = Count(1001);
  ASSERT_TRUE(Click(page->rewardItemList.at(0)->btnIcon));
  CloseReward();
  // The first day brings 5000 gold, and with nothing left to claim both the button and the red
  // point must go.
  EXPECT_EQ(Count(1001), gold + 5000);
  EXPECT_FALSE(page->btnGetAll->ActiveSelf());
  EXPECT_FALSE(RedPointManager::Instance()->HaveLoginNewPlayerReward);

  screen->SelectEvent(Page::LoginTimeLimit);
  auto festival = PageOf<EventPageLoginTimeLimit>(screen, Page::LoginTimeLimit);
  ASSERT_TRUE(Click(festival->btnGetAll));
  CloseReward();
  EXPECT_FALSE(festival->btnGetAll->ActiveSelf());
  EXPECT_TRUE(Click(screen->control->leftMenu->menuPageList.at(0)->pageButton));  // its picture doesn't cover the menu

  // Noted before the repeated requests. Day 1 of both pages is already claimed and day 2 isn't due
  // yet, so none of the three may change what the role owns.
  const std::string owned = Owned();
  CClientSendMessage::SendActivityLoginNewPlayerRewardReq({1});
  CClientSendMessage::SendActivityLoginNewPlayerRewardReq({2});
  CClientSendMessage::SendActivityLoginTimeLimitRewardReq(EventPageLoginTimeLimit::info->activity_id(), {1});
  Settle();
  screen->OnClose();
  EXPECT_EQ(OwnedAfterLogin(), owned);
  // The old answer is dropped first, as the wait below would otherwise be satisfied at once by
  // what was already there.
  EventPageNewPlayerLogin::info = nullptr;
  CClientSendMessage::SendActivityLoginNewPlayerInfoReq();
  ASSERT_TRUE(Play([] { return static_cast<bool>(EventPageNewPlayerLogin::info); }));
  // Only the one real claim may be on record, in spite of the repeated requests.
  EXPECT_EQ(EventPageNewPlayerLogin::info->get_reward_id_list_size(), 1);
}

TEST_F(EventsTest, HeavyPagesStandFirst) {
  auto& weights = Store()->activityPageWeightDic;
  // These two states have to be asked for and be in the store before the screen opens, since the
  // lists below expect their pages.
  CClientSendMessage::SendOfficialAccountCommunityGetReq();
  CClientSendMessage::SendSevenDaysStateReq();
  ASSERT_TRUE(Play([] { return Store()->OfficialAccounts && Store()->SevenDaysState; }));
  const std::vector<Page> laidOut = {Page::NewPlayerLogin,   Page::LoginTimeLimit,   Page::SevenDay,  Page::Community,
                                     Page::OfficialAccounts, Page::TurntableLottery, Page::JLJLottery};
  auto screen = Open();
  // Without weights the pages stand in the order in which they are laid out.
  EXPECT_EQ(Menu(*screen), laidOut);
  screen->OnClose();
  World::Advance(0.02f);

  // The heaviest page goes first. The two with weight 5 keep their laid-out order, SevenDay before
  // Community, and those without a weight follow in theirs.
  weights = {{FollowOfficial, 9}, {SevenDay, 5}, {JoinCommunity, 5}};
  ::EventScreen::OpenningPage = Page::Community;
  screen = Open();
  EXPECT_EQ(Menu(*screen),
            (std::vector<Page>{Page::OfficialAccounts, Page::SevenDay, Page::Community, Page::NewPlayerLogin,
                               Page::LoginTimeLimit, Page::TurntableLottery, Page::JLJLottery}));
  auto community = screen->GetEventPageViaSID(Page::Community).As<EventPageCommunity>();
  // The screen opens on the page that was wished for, although that is only the third in the menu.
  EXPECT_TRUE(community->object->ActiveSelf());
  ASSERT_TRUE(Click(community->btnJoinCommunity));
  EXPECT_TRUE(Play([&] { return community->rewardGot->ActiveInHierarchy(); }));
  auto tips = GameUIRoots::Instance->object->GetBelow<UISuspendTextMgr>(true)->tipsGrid->object;
  EXPECT_TRUE(Play([&] { return tips->ChildCount() == 2; }));  // diamonds and gold
  // The wish is used up by one opening; otherwise each later one would land on the same page.
  EXPECT_EQ(::EventScreen::OpenningPage, Page::None);
}

// Closes the screen in the same step in which it was shown, before any answer can have come. The
// wait must end at once, and the answers arriving during Settle must not bring the screen back.
TEST_F(EventsTest, RefusedAnswersLeaveNoWait) {
  auto screen = GameUI::Show<::EventScreen>();
  screen->OnClose();
  EXPECT_FALSE(UINetWaitting::GetTagExist("EventScreenLoad"));
  Settle();
  EXPECT_FALSE(GameUIRoots::Get<::EventScreen>());
}

TEST_F(EventsTest, TroublesLeaveNoWait) {
  using namespace CClientSendMessage;
  auto turntable = Store()->EventInfoManager()->TurntableLotteryManager();
  // Turns to the page before asking, as a player would have to. The screen is looked up only when
  // the action runs, because it is opened and closed repeatedly and a captured one might be gone.
  auto at = [](Page page, auto ask) {
    return [=] {
      GameUIRoots::Get<::EventScreen>()->SelectEvent(page);
      ask();
    };
  };
  auto open = [] { Open(); };
  auto close = [] {
    // There may be no screen to close, if the trouble kept it from opening.
    if (auto screen = GameUIRoots::Get<::EventScreen>()) screen->OnClose();
  };
  // Each row names the answer that is to go wrong and the action that asks for it.
  Sweep(server, open, close,
        {{CT_Activity, CC_ActivityLogInNewPlayerRewardRes,
          at(Page::NewPlayerLogin, [] { SendActivityLoginNewPlayerRewardReq({1}); })},
         {CT_Activity, CC_ActivityLoginTimeLimitRewardRes,
          at(Page::LoginTimeLimit, [] { SendActivityLoginTimeLimitRewardReq(7, {1}); })},
         {CT_SevenDays, CC_QuestSevenRewardGetRes, at(Page::SevenDay, [] { SendSevenDayRewardGetReq(6110); })},
         {CT_SevenDays, CC_QuestSevenChestRewardGetRes, at(Page::SevenDay, [] { SendSevenDayChestRewardGetReq(0); })},
         {CT_Activity, CC_CommunityRewardsRes, at(Page::Community, [] { SendCommunityRewardsReqGetReq(2); })},
         {CT_Activity, CC_OfficialAccountRewardsRes,
          at(Page::OfficialAccounts, [] { SendOfficialAccountRewardsGetReq(1); })},
         {CT_Activity, CC_ActivityAccountCheckCodeRes,
          at(Page::NewPlayerLogin, [] { SendActivityAccountCheckCodeReq(1, "anna", "1"); })},
         {CT_Shop, CC_ShopTurntableLotteryDrawRes,
          at(Page::TurntableLottery,
             [=] {
               // The ids are read when the action runs and not when the table is built, as the
               // manager may not have them before the screen has loaded.
               SendShopTurntableLotteryDrawReq(turntable->ActivityId(), turntable->GetStepInfo(1)->activityid(), 1);
             })},
         {CT_Shop, CC_TurntableDrawRecordListRes,
          at(Page::TurntableLottery, [=] { SendTurntableDrawRecordReq(turntable->ActivityId()); })},
         {CT_Shop, CC_ShopDiceLotteryDrawRes, at(Page::JLJLottery, [] { SendShopDiceLotteryDrawReq(1); })},
         {CT_Shop, CC_ShopDLProgressRewardGetRes, at(Page::JLJLottery, [] { SendShopDLProgressRewardGetReq(1, 1); })}});

  // What the menu is made of
  auto nothing = [] {};
  // Here the opening itself is what asks, so nothing is opened beforehand. Open wouldn't do, as it
  // expects a filled menu, which a failed answer may prevent.
  auto show = [] { GameUI::Show<::EventScreen>(); };
  Sweep(server, nothing, close,
        {{CT_Activity, CC_ActivityLoginNewPlayerInfoRes, show},
         {CT_Activity, CC_ActivityLoginTimeLimitInfoRes, show},
         {CT_Activity, CC_ActivityAccountBindInfoRes, show},
         {CT_Shop, CC_ShopTurntableLotteryInfoRes, show},
         {CT_Shop, CC_ShopDiceLotteryInfoRes, show}});
}

TEST_F(EventsTest, QuestsOfTheFirstDaysOpenChests) {
  CClientSendMessage::SendSevenDaysStateReq();
  ASSERT_TRUE(Play([] { return static_cast<bool>(Store()->SevenDaysState); }));
  auto screen = Open();
  screen->SelectEvent(Page::SevenDay);
  auto page = PageOf<EventPageSevenDays>(screen, Page::SevenDay);
  EXPECT_TRUE(page->dayTags.at(1)->lockSign->ActiveSelf());  // tomorrow
  ASSERT_TRUE(Click(page->questPrefab->btnGet));             // for today's login
  CloseReward();
  EXPECT_EQ(page->progressValue->Text(), "2");
  EXPECT_TRUE(page->questPrefab->goRecived->ActiveSelf());

  // Answers count even if the player has turned to another page.
  auto store = Store();
  // With the page hidden, the handlers have to put the news into the store and onto the menu
  // entry, and the page catches up when it is shown again.
  page->object->SetActive(false);
  auto reward = MakeShared<SevenDayRewardGetRes>();
  reward->set_hasstar(2);
  store->HandleSevenDayRewardGet(reward);
  EXPECT_TRUE(store->haveSevenDaysRewardWaitRecive);
  auto entry = screen->control->leftMenu->GetPageViaSPID(static_cast<int32>(Page::SevenDay));
  // Put out by hand, so that the red point found below must have been lit by the state that comes
  // in.
  entry->SetRedPoint(false);
  store->HandleSevenDaysState(store->SevenDaysState);  // as at midnight
  EXPECT_TRUE(entry->redPoint->ActiveSelf());
  page->object->SetActive(true);
  EXPECT_TRUE(page->chestPrefab->overButton->ActiveSelf());
  // After the claim the mark has to take the place of the button; both at once would invite a
  // second claim.
  store->HandleSevenDayChestRewardGet(MakeShared<SevenDayChestRewardGetRes>());
  EXPECT_TRUE(page->chestPrefab->overRecived->ActiveSelf());
  EXPECT_FALSE(page->chestPrefab->overButton->ActiveSelf());
}

// The first mark, at 5 stars, stands at 0.086 of the bar. From there to the next a star adds 0.03,
// so 7 stars give 0.086 + 0.06 = 0.146. At the last mark the bar is full, and 90 stars don't push
// it past 1.
TEST(EventPages, FillTheirBars) {
  const std::vector<int32> points = {5, 10, 15, 20, 25, 30, 35};
  const std::pair<int32, float> cases[] = {{0, 0}, {5, 0.086f}, {7, 0.146f}, {35, 1}, {90, 1}};
  for (auto& [stars, fill] : cases) EXPECT_NEAR(EventPageSevenDays::ProgressOf(stars, points), fill, 1e-5) << stars;
}

TEST_F(EventsTest, AccountsToBind) {
  const struct {
    int32 type;
    const char* account;
    bool isFine;
  } cases[] = {{1, "abc1", true},       {1, "abc", false},         {2, "a.b@sea-side.com", true},
               {2, "a@sea.org", false}, {2, "a@b.c.net", true},    {2, "@sea.com", false},
               {2, "a@.com", false},    {2, "a b@sea.com", false}, {2, "", false}};
  for (auto& one : cases)
    EXPECT_EQ(EventPageAccountBind::CheckInputFormat(one.type, one.account), one.isFine) << one.account;
}

// A Roman numeral at the end of the title becomes the number of the picture, whatever its case:
// III gives _3 and iI gives _2. A title without one gets the plain picture.
TEST(EventPages, NumberSurveys) {
  const std::pair<const char*, const char*> cases[] = {
      {"Survey", "Pic_Title_WJDC"}, {"Survey III", "Pic_Title_WJDC_3"}, {"iI", "Pic_Title_WJDC_2"}};
  for (auto& [title, picture] : cases) EXPECT_EQ(EventPageSurvey::TitlePicture(title), picture);
  // Compares 28 characters: ten of the address, twelve of "?sojumpparm=" and six of "12;3;2". What
  // follows them is left open.
  EXPECT_EQ(EventPageSurvey::AddressOf("http://a/b", 12, 3).substr(0, 28), "http://a/b?sojumpparm=12;3;2");
}

TEST_F(EventsTest, TheFirstPurchaseRewardsThreeDays) {
  auto info = Store()->EventInfoManager()->ChargeRewardInfoManager();
  auto reply = MakeShared<ChargeRewardCheckRes>();
  reply->add_reward("1001,7;1002,3");
  info->HandleChargeRewardInfoRes(reply);
  auto screen = GameUI::Show<ChargeRewardScreen>();
  auto& rows = screen->control->itemList;
  // Without a time of purchase the first day is locked like the others.
  EXPECT_TRUE(rows.at(0)->btnLock->ActiveSelf());
  // A whole number of days, so the server's clock stands exactly at midnight UTC. The purchase one
  // minute earlier already counts as yesterday, which shows that calendar days are counted and not
  // spans of 24 hours.
  ProxyUser::Instance()->GetServerTime(20000LL * 86400);
  reply->set_chargetime("2024-10-03 23:59:00");  // yesterday
  info->HandleChargeRewardInfoRes(reply);        // the server has told its own meanwhile
  auto claim = MakeShared<ChargeRewardClaimRes>();
  reply->add_dayinfos()->set_dayid(1);
  reply->mutable_dayinfos(0)->set_claim(true);
  // Other pages send the same event with other contents. A bool in place of the claim's answer has
  // to be passed over, so the row stays as it was.
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Event_RewardGot, 0, true);  // of another page
  EXPECT_TRUE(rows.at(0)->btnLock->ActiveSelf());
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Event_RewardGot, 0, claim);
  EXPECT_TRUE(rows.at(0)->btnClaimed->ActiveSelf());
  // Today is the second day after the purchase, so its reward can be claimed, while the third has
  // to wait until tomorrow.
  EXPECT_TRUE(rows.at(1)->btnClaim->ActiveSelf());
  EXPECT_TRUE(rows.at(2)->btnUnableClaim->ActiveSelf());
}

}  // namespace
