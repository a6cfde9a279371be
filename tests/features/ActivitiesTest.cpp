/*
 * Drives the calendar, the announcement windows and the version's event, partly by sending
 * requests or clicking as a player would, partly by handing built messages straight to the
 * client's classes. Where a reward is given, the test takes a snapshot of what the role owns, asks
 * for the same thing again and expects no difference. Requests are answered only as time passes,
 * so a check follows Play or Settle rather than the request itself. The clock and the main player
 * are global, so tests that need them set them first.
 */
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "core/QevPlayerPrefs.h"
#include "core/time/DateTime.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_pop_event_window.pb.h"
#include "features/activities/ActivityCalendarScreen.h"
#include "features/activities/ActivityCalendarScreenControl.h"
#include "features/activities/ActivityPushPop.h"
#include "features/activities/SinglePopActivity.h"
#include "features/activities/version/VersionActivityManager.h"
#include "features/activities/version/VersionActivityQuestScreen.h"
#include "features/activities/version/VersionActivityQuestScreenControl.h"
#include "features/activities/version/VersionActivityScreen.h"
#include "features/activities/version/VersionActivityScreenControl.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/items/GetItemScreen.h"
#include "features/quests/NewQuestInfo.h"
#include "net/NetDataMgr.h"
#include "net/send/Activities.h"
#include "net/send/Levels.h"
#include "net/send/Shop.h"
#include "tests/features/Growth.h"

using namespace Proto::CS;

namespace {

class ActivitiesTest : public Growth {};

// Puts two known activities into today's calendar, checks where they are drawn, then claims the
// day's reward by click and tries for it twice more.
TEST_F(ActivitiesTest, TheCalendarGivesOnceADay) {
  CClientSendMessage::SendActivityCalendarInfoReq();
  ASSERT_TRUE(Play([] { return static_cast<bool>(ActivityCalendarScreen::Info()); }));
  // The condition never holds, so this only lets time pass. A second answer arriving after the
  // entries below are added could replace the record they are added to.
  Play([] { return false; }, 1);  // the login has asked for it, too
  // A reference into the client's own record, so what is added here is what the screen draws. It
  // has to be filled before the screen is shown.
  auto& today = *ActivityCalendarScreen::Info()->mutable_info(ActivityCalendarScreen::Today())->mutable_value();
  auto& duels = *today.add_activity_list();
  duels.set_activity_type(Proto::Com::AT_PVPDoubleReward);
  // Times are seconds since midnight: 14 * 3600 = 50400 and 17 * 3600 = 61200.
  duels.set_start_time(14 * 3600);
  duels.set_end_time(17 * 3600);
  today.add_daily_activity_list()->set_activity_type(Proto::Com::DAT_SoulFamDoubleReward);

  auto screen = GameUI::Show<ActivityCalendarScreen>();
  auto& c = *screen->control;
  const auto rows = c.gridItem->object->GetAllBelow<ActivityCalendarItem>();  // the first is the guilds'
  ASSERT_GE(rows.size(), 3u);
  const float cell = c.gridTime->cellWidth;
  // The scale isn't even. Three afternoon hours fill one cell, which would put the day's end at 24
  // / 3 = 8 cells, yet it is expected at 9.
  EXPECT_FLOAT_EQ(screen->GetPosX(86400), 9 * cell);
  EXPECT_EQ(rows.at(1)->spProgress->Width(), static_cast<int32>(cell));  // three hours of the afternoon
  EXPECT_TRUE(rows.back()->IsInActive());
  EXPECT_TRUE(c.goTimeLine->ActiveSelf());
  // Days are counted from 0 to 6, so the day after 6 is 0.
  const auto tomorrow = static_cast<size_t>((ActivityCalendarScreen::Today() + 1) % 7);
  ASSERT_TRUE(Click(c.gridBtn->object->GetAllBelow<Sprite>().at(tomorrow)));
  EXPECT_FALSE(c.goTimeLine->ActiveSelf());  // it isn't tomorrow yet

  const int64 diamonds = Count(1000);
  ASSERT_TRUE(Click(c.btnClaim));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
  EXPECT_GT(Count(1000), diamonds);
  GameUIRoots::Close<GetItemScreen>();
  World::Advance(0.02f);
  // Taken after the first claim, so both later attempts are measured against it.
  const std::string owned = Owned();
  ASSERT_TRUE(Click(c.btnClaim));
  // Asks the server directly as well, in case the button no longer sends anything after a claim.
  CClientSendMessage::SendActivityCalendarRewardReq();
  Settle();
  EXPECT_EQ(OwnedAfterLogin(), owned);
}

TEST_F(ActivitiesTest, AnAnnouncementThatNeverComesLeavesNoPageBehind) {
  // With no copies of the answer delivered, the page waits for data that never arrives.
  server.Disturb(CT_Activity, CC_GetPopEventWindowInfoRes, {.copies = 0});
  auto city = GameUI::Show<MainCityScreen>();
  auto& offers = city->control->mainCityPushPops;
  auto window = std::ranges::find_if(offers, [](auto& offer) { return !!offer.template As<ActivityPushPop>(); });
  ASSERT_NE(window, offers.end());
  // Nothing here closes the page or resets the handle, so it can only turn empty when the page
  // removes itself.
  auto shown = AddChild(city->control->trPushPopParent, *window);
  EXPECT_TRUE(Play([&] { return !shown; }, 30));
}

// EventFrequence remembers that it was asked, so the order of the three calls matters. For
// EveryDayEnterGame they give true, then false on the same morning, then true a day later.
TEST_F(ActivitiesTest, AnnouncementsComeAsOftenAsTheyShould) {
  const struct {
    PopFrequence frequency;
    bool first, again, nextDay;
  } cases[] = {{NoPop, false, false, false},
               {OnlyPopOnce, true, false, false},
               {EveryTimeEnterGame, true, true, true},
               {EveryDayEnterGame, true, false, true}};
  for (auto& one : cases) {
    PopEventInfo event;
    // Each frequency gets an id of its own, so what is remembered for one row can't decide
    // another.
    event.set_id(100 + one.frequency);
    event.set_frequece(one.frequency);
    // The row before left the clock on the second day, so it is set back here.
    DateTime::SetUtcNow(DateTime(2026, 5, 1, 8));
    EXPECT_EQ(ActivityPushPop::EventFrequence(event), one.first) << one.frequency;
    EXPECT_EQ(ActivityPushPop::EventFrequence(event), one.again) << one.frequency;
    DateTime::SetUtcNow(DateTime(2026, 5, 2, 8));
    EXPECT_EQ(ActivityPushPop::EventFrequence(event), one.nextDay) << one.frequency;
  }
}

TEST_F(ActivitiesTest, AnAnnouncementPlacesItsParts) {
  PopEventInfo event;
  // The third number is dropped: "10,20,30" becomes (10, 20, 0).
  event.set_btn_pos("10,20,30");
  // This position is shifted: 1 becomes -272 and 2 becomes -176, that is 273 and 178 less.
  event.set_time_pos("1,2");
  // A span that ends when it starts has no time text. Once the end moves to 90000, a second Init
  // on the same object must produce one.
  event.set_start_time(5);
  event.set_end_time(5);
  SinglePopActivity activity;
  activity.Init(event);
  EXPECT_EQ(activity.btnPos, Vector3(10, 20, 0));
  EXPECT_EQ(activity.resTimePos, Vector3(-272, -176, 0));
  EXPECT_EQ(activity.resTime, "");
  event.set_end_time(90000);
  activity.Init(event);
  EXPECT_NE(activity.resTime, "");
}

// It is there once the first chapter is over. What it gives is given once, and its exchange takes what it pays.
TEST_F(ActivitiesTest, TheVersionsEventPaysOnce) {
  constexpr int32 kLastLevel = 1013, kToken = 10391, kLogin = 8701;
  auto store = Store();
  auto version = store->VersionActivityInfoNew();
  CClientSendMessage::SendActivityLoginNewPlayerInfoReq();  // as each login
  // Claimed before the event is open, so no token may come of it.
  CClientSendMessage::SendVersionActivityQuestClaimReq(kLogin);
  Settle();
  GameUIRoots::CloseCurrentDialog();
  EXPECT_EQ(Count(kToken), 0);

  EntityPlayerMain hero;
  AppGlobal::m_MainPlayer = &hero;
  ASSERT_TRUE(EnterLevel(kLastLevel));
  CClientSendMessage::SendInstanceLeave(kLastLevel);
  ASSERT_TRUE(Play([&] { return store->IsInstancePass(kLastLevel, 1); }));
  CClientSendMessage::SendVersionActivityReq();
  ASSERT_TRUE(Play([&] { return version->bVersionActivityActive(); }));
  for (auto& part : version->GetSubActivityList()) EXPECT_EQ(part.GetOpenState(), OpenState::Doing);

  auto screen = GameUI::Show<VersionActivityScreen>();
  ASSERT_TRUE(Click(screen->control->btnActivityQuest));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<VersionActivityQuestScreen>()); }));
  auto quests = GameUIRoots::Get<VersionActivityQuestScreen>();
  ASSERT_TRUE(Click(quests->control->gridQuest->GetChildList().at(0)->Get<ActivityQuestInfoItem>()->btnClaim));
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<GetItemScreen>()); }));
  GameUIRoots::Close<GetItemScreen>();
  EXPECT_EQ(Count(kToken), 20);
  quests->OnClose();
  screen->OnClose();
  World::AdvanceFor(1);

  const int64 gold = Count(1001);
  CClientSendMessage::Send_BuySaleShopReq(304, 3, 1);
  // The exchange takes all 20 tokens and pays 2000 gold. Both sides are awaited together, as
  // either may show first.
  ASSERT_TRUE(Play([&] { return Count(kToken) == 0 && Count(1001) == gold + 2000; }));
  const std::string owned = Owned();
  EXPECT_EQ(OwnedAfterLogin(), owned);
  CClientSendMessage::SendVersionActivityQuestClaimReq(kLogin);
  CClientSendMessage::Send_BuySaleShopReq(304, 3, 1);
  // A refusal shows nothing to wait for, so time is given for a wrong payment to arrive.
  Settle();
  EXPECT_EQ(Owned(), owned);
  // The hero is a local of this test, so the global pointer must not outlast it.
  AppGlobal::m_MainPlayer = nullptr;
}

TEST_F(ActivitiesTest, QuestsOfTheVersionAreClaimedInTheirRecord) {
  auto version = Store()->VersionActivityInfoNew();
  EXPECT_EQ(version->DailyTokenMax(), 1);
  EXPECT_TRUE(version->GetQuestListByRefreshType(0).empty());
  // The handler keeps this very message rather than a copy, which is why the claim can be read
  // back from it below.
  auto info = MakeShared<ResVersionActivityQuestInfo>();
  info->mutable_quest_info()->add_info_map()->set_key(8);
  version->HandleVersionActivityQuestInfoRes(info);
  auto claim = MakeShared<ResVersionActivityQuestClaim>();
  // The unknown quest 9 goes first and must leave the record of 8 alone. The other way round, 8
  // would already be marked.
  for (int32 quest : {9, 8}) {
    claim->set_id(quest);
    version->HandleVersionActivityQuestClaimRes(claim);
    EXPECT_EQ(info->quest_info().info_map(0).value().is_receive(), quest == 8);
  }
}

}  // namespace
