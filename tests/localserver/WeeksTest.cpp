// Weeks at the local server, by a clock that runs ahead.
#include "core/time/DateTime.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_item.pb.h"
#include "cs/cs_mail.pb.h"
#include "cs/cs_passport_activity.pb.h"
#include "cs/cs_questsystem.pb.h"
#include "cs/cs_shop.pb.h"
#include "localserver/rules/Days.h"
#include "net/records/Guild.h"
#include "net/records/GuildAltars.h"
#include "net/records/Mail.h"
#include "net/records/Quests.h"
#include "quenra/base/dispatch/msg.pb.h"
#include "tests/localserver/Client.h"

using namespace Proto::CS;

namespace {

// Each test has a server and a connected client of its own, but the clock's offset is shared by
// the whole program. The destructor therefore sets it back to zero; without that the next test
// would start on whatever date this one ended.
struct LocalServerWeeks : testing::Test {
  ~LocalServerWeeks() override { local::clockAhead = 0; }

  // Noon at the server.
  void Live(int32 year, int32 month, int32 day) {
    // The difference of two DateTimes is in ticks, so dividing gives the seconds from 1970 to noon
    // of that day, still read on the server's own clock.
    const int64 wanted = (DateTime(year, month, day, 12) - DateTime(1970, 1, 1)) / DateTime::kTicksPerSecond;
    // Taking off the zone gives real UTC seconds, and taking off the present time leaves an
    // offset. Time thus keeps running after the call, and noon leaves twelve hours before a slow
    // test could slip into the next day.
    local::clockAhead = wanted - local::kZone - std::time(nullptr);
  }
  template <class Reply, class Request>
  Shared<Reply> Ask(int32 type, int32 code, const Request& request) {
    // The answer is looked for under the request's code plus one. Where a test needs the return
    // code or a message under another code, it sends and waits by hand instead.
    client.Send(type, code, request);
    return client.Wait(type, code + 1).template GetMsgData<Reply>();
  }
  Shared<ResPassportInfo> Season() {
    return Ask<ResPassportInfo>(CT_PassportActivity, CC_PassportInfoGetReq, Quenra::NullReq());
  }
  Shared<ResShopTurntableLotteryInfo> Wheels() {
    return Ask<ResShopTurntableLotteryInfo>(CT_Shop, CC_ShopTurntableLotteryInfoReq, Quenra::NullReq());
  }
  // Enough of everything for all tasks.
  void BeBusy() {
    ReqQuestInfoUpdate deeds;
    // Types 1 to 59 are each reported with 500 in one message. No answer is awaited here, so
    // callers see the effect through a later request such as Season().
    for (int32 type = 1; type < 60; type++) deeds.content.push_back({type, 500, 0, 0});
    client.Send(CT_QuestSystem, CC_QuestChapterInfoUpdateReq, ToJson(deeds));
  }
  // What has come by mail since he last looked, by item.
  std::map<int32, int32> Left() {
    client.Send(CT_Mail, CC_MailGetReq, "{}");
    const auto list = client.Wait(CT_Mail, CC_MailGetRes).GetMsgDataJson<RecMailList>();
    std::map<int32, int32> goods;
    // The index outlives the call, so each mail is counted once, however often this is called.
    // That holds as long as new mails are added at the end of the list.
    for (; read < list->mail.size(); read++) {
      auto& mail = list->mail[read];
      if (mail.Title != "mail_left_title") continue;
      // The mail must bear the server's date at the time of looking, not the date of the day that
      // was missed. The first ten characters are compared, which leaves out the time.
      EXPECT_TRUE(mail.Send_Time.starts_with(local::DateHere().substr(0, 10))) << mail.Send_Time;
      for (auto& part : Split(mail.Attachment, ';')) {
        const auto pair = Split(part, ':');
        // An attachment of "1000:60;1001:500" adds 60 to item 1000 and 500 to item 1001; the same
        // item in several mails is summed.
        goods[std::stoi(pair[0])] += std::stoi(pair[1]);
      }
    }
    return goods;
  }

  LocalServer server;
  Client client{server.GetPorts().logic};
  size_t read = 0;
};

constexpr int32 kDiamonds = 1000, kLastChest = 140010;

TEST_F(LocalServerWeeks, PoolsAroundACertainCoreTakeTurns) {
  Enter(server, client, "anna");
  Enter(server, client, "anna", MakeRole(client, "Edda"));
  std::vector<int32> featured;
  // The 1st and the 7th lie in one week counted from Thursday, the 8th and the 14th in the next,
  // so the change has to fall exactly between the 7th and the 8th.
  for (int32 day : {1, 7, 8, 14}) {  // from a Thursday on
    Live(2026, 1, day);
    const auto list = Ask<ResDrawCardPoolList>(CT_Draw, CC_DrawCardInfoReq, Quenra::NullReq());
    for (auto& pool : list->cardpoollist())
      if (pool.upid()) featured.push_back(pool.upid());
  }
  // Pools without an upid were skipped above. Four days must leave four entries, or the indexing
  // below would go past the end.
  ASSERT_EQ(featured.size(), 4u);
  EXPECT_EQ(featured[0], featured[1]);
  EXPECT_NE(featured[1], featured[2]);
  EXPECT_EQ(featured[2], featured[3]);
}

TEST_F(LocalServerWeeks, SoulCoresAreSoldAsTheyWereOffered) {
  Enter(server, client, "anna");
  Enter(server, client, "anna", MakeRole(client, "Edda"));
  Live(2026, 1, 5);
  const auto shop = Ask<ExchangeShopRes>(CT_Shop, CC_GetSoulcoreShopReq, ExchangeShopReq());
  Live(2026, 1, 6);  // the page is still open
  for (auto& core : shop->soulcore_exchange_shop().goods_list()) {
    // He is given exactly the price of this one core first, so that the purchase can't fail for
    // want of shards.
    GetItemReq shards;
    shards.set_item_id(core.cost_item_id());
    shards.set_item_num(core.price());
    client.Send(CT_Item, CC_ItemGetReq, shards);
    BuyExchangeGoodReq request;
    request.set_index_id(core.index());
    const auto bought = Ask<Kyv2_BuyResultRes>(CT_Shop, CC_BuySoulcoreReq, request);
    ASSERT_EQ(bought->buyinfo_size(), 1) << core.index();
    // The purchase names just the index in the list. A list made anew for the 6th could hold
    // another core there, so the id is compared with the one that was shown on the 5th.
    EXPECT_EQ(bought->buyinfo(0).key(), core.id());
  }
}

TEST_F(LocalServerWeeks, TheDaysChestsOpenThoughTheWeekIsFull) {
  Enter(server, client, "anna");
  Enter(server, client, "anna", MakeRole(client, "Edda"));
  // Seven days, Monday the 5th to Sunday the 11th, with all tasks done on each. However much the
  // week has already brought, the day's own count must still reach 300.
  for (int32 day = 5; day < 12; day++) {  // a Monday
    Live(2026, 1, day);
    Season();
    BeBusy();
    client.Send(CT_PassportActivity, CC_PassportAllTaskRewardsGetReq, Quenra::NullReq());
    EXPECT_GE(Season()->daily_exp(), 300) << day;
  }
}

TEST_F(LocalServerWeeks, ThanksForTheFirstPurchaseAreToldAtOnce) {
  Enter(server, client, "anna");
  Enter(server, client, "anna", MakeRole(client, "Edda"));
  Kyv2_BuyMonthCardReq card;
  card.set_id(1);
  client.Send(CT_Shop, CC_BuyMonthCardReq, card);
  // This isn't the reply to the purchase but a message that the server sends of its own accord,
  // which is why Ask() won't do here.
  const auto thanks = client.Wait(CT_Shop, CC_ShopChargeRewardCheckRes).GetMsgData<ChargeRewardCheckRes>();
  EXPECT_FALSE(thanks->chargetime().empty());
}

TEST_F(LocalServerWeeks, AnOfferStandsForItsHourOverMidnight) {
  constexpr int32 kTickets = 2, kMinute = 60;
  Enter(server, client, "anna");
  Enter(server, client, "anna", MakeRole(client, "Edda"));
  Live(2026, 12, 29);
  local::clockAhead += 12 * 3600 - 10 * kMinute;  // ten to midnight
  ReqAdvertGift request;
  request.set_type(kTickets);
  ASSERT_TRUE(Ask<ResAdvertGift>(CT_Shop, CC_ShopAdvertGiftReq, request)->has_giftinfo());
  // It is now ten past midnight on the 30th. The offer is twenty minutes old and has to be there
  // still, although the day has changed.
  local::clockAhead += 20 * kMinute;
  auto offers = [&] { return Ask<ResAdvertGiftInfoList>(CT_Shop, CC_ShopAdvertGiftInfoListReq, ReqAdvertGift()); };
  ASSERT_EQ(offers()->giftinfolist_size(), 1);
  EXPECT_FALSE(offers()->giftinfolist(0).isbuy());
  ReqAdvertGiftBuy purchase;
  purchase.set_id(kTickets);
  // The first purchase succeeds and the second is refused, so the return code is read here rather
  // than the body.
  for (int32 result : {0, static_cast<int32>(EC_InvalidOperation)}) {  // once
    client.Send(CT_Shop, CC_ShopAdvertGiftBuyReq, purchase);
    EXPECT_EQ(client.Wait(CT_Shop, CC_ShopAdvertGiftBuyRes).nRetCode, result);
  }
  EXPECT_TRUE(offers()->giftinfolist(0).isbuy());
  // Ten past one: the offer is eighty minutes old and gone. Asking again brings a new one, which
  // must not inherit the mark of the purchase made on the old.
  local::clockAhead += 60 * kMinute;  // the new day has one of its own
  EXPECT_EQ(offers()->giftinfolist_size(), 0);
  EXPECT_FALSE(Ask<ResAdvertGift>(CT_Shop, CC_ShopAdvertGiftReq, request)->giftinfo().isbuy());
  EXPECT_FALSE(offers()->giftinfolist(0).isbuy());
}

TEST_F(LocalServerWeeks, TheGuildsChestIsFullEachDay) {
  Enter(server, client, "anna");
  Enter(server, client, "anna", MakeRole(client, "Edda"));
  Live(2026, 12, 29);
  client.Send(CT_Guild, CC_GuildApplyReq, ToJson(ReqGuildApply{1, 1, {{1, 1, 1}}}));
  auto open = [&] {
    client.Send(CT_Guild, CC_GuildDailyBoxReq, "{}");
    return client.Wait(CT_Guild, CC_GuildDailyBoxRes).nRetCode;
  };
  local::clockAhead += 11 * 3600;  // late in the evening
  EXPECT_EQ(open(), 0);
  EXPECT_EQ(open(), static_cast<int32>(EC_DailyTreasureChestHasNoTimes));
  // From eleven in the evening to one in the morning is two hours, yet a new date, and that is
  // what fills the chest again.
  local::clockAhead += 2 * 3600;
  EXPECT_EQ(open(), 0);
}

// The clock of one evening is wrong. On the second day after it all is as if it had been right.
TEST_F(LocalServerWeeks, AWrongClockCostsNothing) {
  // One year too far ahead, one too far back, and the very start of Unix time. Each round has an
  // account and a hero of its own, as all three share the server.
  for (int32 year : {2027, 2025, 1970}) {
    SCOPED_TRACE(year);
    Live(2026, 12, 16);
    const std::string account = "anna" + std::to_string(year);
    Player player(server, account, "Edda" + std::to_string(year));
    // The first parameter is never read; its type alone tells the compiler which Reply is meant.
    auto ask = [&]<class Reply>(Shared<Reply>, int32 type, int32 code) {
      return player.Ask<Reply>(type, code, Quenra::NullReq());
    };
    auto season = [&] { return ask(Shared<ResPassportInfo>(), CT_PassportActivity, CC_PassportInfoGetReq); };
    auto festival = [&] {
      return ask(Shared<ResActivityLoginTimeLimitInfo>(), CT_Activity, CC_ActivityLoginTimeLimitInfoReq)->end_date();
    };
    // Noted while the clock is right, to be compared after it has been wrong.
    const int32 number = season()->activity_id();
    const auto end = season()->end_date();
    const auto festivalEnd = festival();
    constexpr int32 kLanterns = 1;
    player.client.Send(CT_Guild, CC_GuildApplyReq, ToJson(ReqGuildApply{1, 1, {{kLanterns, 1, 1}}}));
    auto earnedForGuild = [&] {
      player.client.Send(CT_Guild, CC_GuildHURewardGetReq, "{}");
      return player.client.Wait(CT_Guild, CC_GuildHURewardGetRes).GetMsgDataJson<ResGuildHURewardGet>()->Reward.size();
    };
    Live(year, 12, 17);
    // Rewards are fetched and a card is bought under the wrong date. In the round of 2027 the
    // fetch is stamped eleven months ahead, and that must not block the one in January below.
    earnedForGuild();
    Kyv2_BuyMonthCardReq card;
    card.set_id(1);
    player.Ask<ResShopMonthCardBuyRes>(CT_Shop, CC_BuyMonthCardReq, card);
    season(), festival();
    // The commas make one statement of the three calls, so the season and the festival are looked
    // at on both days.
    for (int32 day : {17, 18}) Live(2026, 12, day), season(), festival();
    EXPECT_EQ(season()->activity_id(), number);
    EXPECT_EQ(season()->end_date(), end);
    EXPECT_EQ(festival(), festivalEnd);
    ChargeRewardClaimReq thanks;
    thanks.set_dayid(1);
    player.Ask<ChargeRewardClaimRes>(CT_Shop, CC_ShopChargeRewardClaimReq, thanks);
    Live(2027, 1, 13);  // the next season
    EXPECT_EQ(season()->activity_id(), number + 1);
    EXPECT_GT(earnedForGuild(), 0u);
  }
}

TEST_F(LocalServerWeeks, WhatWasEarnedWaitsOrComesByMail) {
  Live(2026, 12, 29);  // a Tuesday
  Enter(server, client, "anna");
  Enter(server, client, "anna", MakeRole(client, "Edda"));
  EXPECT_TRUE(Left().empty());
  // Counting starts again at the first mail. None so far has brought goods of this kind, so
  // passing them twice adds nothing.
  read = 0;
  const auto first = Season();
  const auto round = Wheels();
  BeBusy();
  Kyv2_BuyMonthCardReq card;
  card.set_id(1);
  EXPECT_EQ(Ask<ResShopMonthCardBuyRes>(CT_Shop, CC_BuyMonthCardReq, card)->cardinfo().left_time(), 7);
  EXPECT_GE(Season()->daily_quest().begin()->value().complete_count(), 1);

  // The next day: chests, tasks and the card's day, once. The event ends when it said.
  Live(2026, 12, 30);
  auto left = Left();
  // 60 is one day of the card, and 10, 20 and 30 come on top, 120 in all. Tasks may add more,
  // hence no exact number.
  EXPECT_GE(left[kDiamonds], 60 + 10 + 20 + 30);
  EXPECT_TRUE(Left().empty());
  EXPECT_EQ(Season()->daily_exp(), 0);
  EXPECT_EQ(Season()->activity_id(), first->activity_id());
  EXPECT_GT(Season()->level(), 1);
  EXPECT_EQ(Wheels()->endtime(), round->endtime());

  // Over New Year and the week's end: six more days of the card, and the tasks of one login.
  Live(2027, 1, 6);
  left = Left();
  // The card had seven days and one came on the 30th, which leaves six, or 360 diamonds.
  EXPECT_GE(left[kDiamonds], 6 * 60);
  EXPECT_EQ(Season()->week_receive_exp(), 0);
  const int32 level = Season()->level();  // the week's challenges have raised it
  EXPECT_GT(level, 4);
  EXPECT_GT(Wheels()->starttime(), round->starttime());
  EXPECT_EQ(Wheels()->endtime() - Wheels()->starttime(), round->endtime() - round->starttime());

  // A clock that is a year back for once ends nothing but the tasks of the day, and neither does the right one
  // afterwards.
  Live(2026, 1, 6);
  EXPECT_EQ(Season()->level(), level);
  EXPECT_FALSE(Left().empty());
  Live(2027, 1, 7);
  EXPECT_EQ(Season()->level(), level);
  // Moves past the mails of this day, so that the next look holds just what came later.
  Left();

  // The next season brings the rewards of all levels that nobody has fetched.
  Live(2027, 1, 20);
  left = Left();
  int32 gold = 0;
  // Every fifth level brings no gold, the others 500 times their number: up to level 5 that is 500
  // + 1000 + 1500 + 2000 = 5000.
  for (int32 i = 1; i <= level; i++) gold += i % 5 ? 500 * i : 0;
  EXPECT_GE(left[1001], gold);
  EXPECT_EQ(left[kLastChest], 1) << "he has been there on the event's last day";
  EXPECT_EQ(Season()->activity_id(), first->activity_id() + 1);
  EXPECT_EQ(Season()->level(), 1);
  EXPECT_LT(Left().size(), 1u);
}

}  // namespace
