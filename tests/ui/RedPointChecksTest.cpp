/*
 * Checks when the marks of RedPointManager light up and go out. SetUp fixes the server time at
 * Noon and picks up the manager and the store; the tests then feed in replies, records or items,
 * or move the time, and ask the manager again. Some marks are only brought up to date by a Check
 * call, so those tests keep the call and the question together in one lambda.
 */
#include "account/ProxyUser.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/QevPlayerPrefs.h"
#include "core/UIMsg.h"
#include "cs/cs_activity.pb.h"
#include "cs/cs_draw.pb.h"
#include "cs/cs_shop.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_function_open.pb.h"
#include "data/data_item.pb.h"
#include "features/activities/events/EventInfoManager.h"
#include "features/activities/events/EventPageLoginTimeLimit.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/Mail.h"
#include "tests/StarterContent.h"
#include "ui/redpoints/RedPointManager.h"

namespace {

// Day 20000 is 2024-10-04, and 4 hours past midnight UTC is 12 o'clock in Beijing, 8 hours ahead.
constexpr int64 Day = 86400, Noon = 20000 * Day + 4 * 3600;  // in Beijing

class RedPointChecksTest : public StarterContent {
 protected:
  void SetUp() override {
    StarterContent::SetUp();
    // GetServerTime is handed the time here; tests that need another day move the clock with the
    // same call.
    ProxyUser::Instance()->GetServerTime(Noon);
    marks = RedPointManager::Instance();
    store = Store();
  }
  Ptr<RedPointManager> marks;
  Ptr<NetDataMgr> store;
};

TEST_F(RedPointChecksTest, OnceADayUntilItIsSeen) {
  DataManager::Instance()->GetFunctionOpen(FunctionType::DrawCard)->Clear();  // open to everybody
  auto check = [&] {
    marks->CheckFunctionDailyRedPoint(FunctionType::DrawCard);
    return marks->CheckNeedShowDailyRefreshRedPoint(FunctionType::DrawCard);
  };
  EXPECT_TRUE(check());
  marks->SetDailyRefreshRedPoint(FunctionType::DrawCard);
  EXPECT_FALSE(check());
  ProxyUser::Instance()->GetServerTime(Noon + Day);
  EXPECT_TRUE(check());
  // Nobody has seen the mark on this second day, so it is the empty list alone that puts it out.
  store->DrawPool = MakeShared<Proto::CS::ResDrawCardPoolList>();  // without any pool of the day
  EXPECT_FALSE(check());
}

// An older version has kept the star of a letter under the hero's name.
TEST_F(RedPointChecksTest, AStarOutlivesAnUpdateButNotItsHero) {
  auto hasStar = [&](uint64 role) {
    store->RoleBaseInfo->set_id(role);
    store->RoleBaseInfo->set_name("Edda");
    // The state belongs to the hero now in RoleBaseInfo, so the reset has to come after the id and
    // the name.
    marks->ResetRedPointManager();
    return marks->MailRedPointState().CheckPoint(5, MailRedPointType::StarMark);
  };
  QevPlayerPrefs::Instance()->SetString(ProxyUser::Instance()->AccountID() + "EddaMailRedPointState", R"({"5":4})");
  // The first hero to ask takes over what was kept under the name. The second of that name finds
  // nothing, and the way back to 10001 shows that the star now stays with that id.
  EXPECT_TRUE(hasStar(10001));
  EXPECT_FALSE(hasStar(10002));  // another Edda
  EXPECT_TRUE(hasStar(10001));
}

// He was played on another device, and has deleted it there.
TEST_F(RedPointChecksTest, ALetterThatIsGoneTakesItsMarkAlong) {
  auto letters = MakeShared<RecMailList>();
  letters->mail.emplace_back().Id = 5;
  store->HandlerMailList(letters);
  EXPECT_TRUE(marks->MailRedPointState().CheckNeedShow());
  // A new list stands for all the mail there is, so letter 5, missing from it, loses its mark.
  store->HandlerMailList(MakeShared<RecMailList>());
  EXPECT_FALSE(marks->MailRedPointState().CheckNeedShow());
}

TEST_F(RedPointChecksTest, NewItemsAndTokens) {
  store->EventInfoManager()->TurntableLotteryManager()->info = MakeShared<Proto::CS::ResShopTurntableLotteryInfo>();
  auto& lottery = *store->EventInfoManager()->TurntableLotteryManager()->info;
  // Start and end are both the time of the clock, a window of a single moment.
  lottery.set_starttime(Noon);
  lottery.set_endtime(Noon);
  lottery.mutable_steptwo()->set_tokenid(77);
  int32 told = 0;
  MessageDispatcher<UIMsg>::AddListener(UIMsg::RedPoint_Refresh, [&](auto& message) {
    // A message without data counts as ALL and is not added.
    told += message.data.template Or<RedPointType>(RedPointType::ALL) == RedPointType::EVENTSCREEN;
  });
  Data::Item row;
  row.set_id(77);
  row.set_effect_type(31);
  // The same token comes twice, but only one message may go out.
  for (int32 i = 0; i < 2; i++) marks->ItemAddToRedPoint(&row);
  EXPECT_EQ(told, 1);
  EXPECT_TRUE(marks->EnableEventScreenRedPoint());

  marks->AddNewItemRedPoint(&row);
  // Effect type 31 lights the frames and not the headshots; the mark for head icons needs no more
  // than the frames.
  EXPECT_TRUE(marks->EnableHeadframesRedPoint());
  EXPECT_FALSE(marks->EnableHeadshotRedPoint());
  EXPECT_TRUE(marks->EnableHeadIconRedPoint());
}

TEST_F(RedPointChecksTest, LoginRewardsWithinTheirTime) {
  EventPageLoginTimeLimit::info = MakeShared<Proto::CS::ResActivityLoginTimeLimitInfo>();
  auto& info = *EventPageLoginTimeLimit::info;
  info.set_start_date(Noon - Day);
  info.set_end_date(Noon + Day);
  info.set_daily_login_count(2);
  for (int32 day = 1; day <= 3; day++) info.add_reward_list()->set_day(day);
  auto check = [&]() -> bool {
    marks->CheckLoginTimeLimit();
    return marks->HaveLoginTimeLimitReward;
  };
  // Two logins make days 1 and 2 due. With both taken nothing is left until a third login brings
  // day 3.
  EXPECT_TRUE(check());
  for (int32 day = 0; day < 2; day++) info.mutable_reward_list(day)->set_is_get(true);
  EXPECT_FALSE(check());
  info.set_daily_login_count(3);
  EXPECT_TRUE(check());
  // The end is not part of the time: at exactly Noon + Day the mark is out, though day 3 has not
  // been taken.
  ProxyUser::Instance()->GetServerTime(Noon + Day);
  EXPECT_FALSE(check());
  // The info is static and would still be there for the next test.
  EventPageLoginTimeLimit::info = nullptr;
}

TEST_F(RedPointChecksTest, RewardsOfTheFirstPurchase) {
  auto charge = store->EventInfoManager()->ChargeRewardInfoManager();
  auto reply = MakeShared<Proto::CS::ChargeRewardCheckRes>();
  reply->set_chargetime("2024-10-03 23:59:00");  // day 19999
  reply->add_reward("1001,5;1002,3;1001,2");
  for (int32 day = 1; day <= 3; day++) reply->add_dayinfos()->set_dayid(day);
  charge->HandleChargeRewardInfoRes(reply);
  // Only 12 hours and a minute have passed since the purchase, but a midnight lies between, and
  // dates are what counts: 20000 - 19999 = 1.
  EXPECT_EQ(charge->GetChargeDayCount(), 1);
  // An item listed twice is added up, 5 + 2. Only one reward text was sent, so day 3 comes out
  // empty.
  EXPECT_EQ(charge->GetRewardByDay(1).Or(1001), 7);
  EXPECT_EQ(charge->GetRewardByDay(3).size(), 0u);
  EXPECT_TRUE(marks->HaveChargeReward);
  // A day count of 1 opens days 1 and 2, and claiming both is enough to put the mark out.
  for (int32 day = 1; day <= 2; day++) {  // the third comes tomorrow
    Proto::CS::ChargeRewardClaimRes claim;
    claim.set_dayid(day);
    charge->HandleChargeRewardClaimRes(claim);
  }
  EXPECT_FALSE(marks->HaveChargeReward);
}

}  // namespace
