/*
 * Claims the free daily package in the open shop, moves the server's clock over midnight, and
 * expects the shop and the daily tasks to start anew without being reopened.
 */
#include "account/ProxyUser.h"
#include "cs/cs_shop.pb.h"
#include "features/quests/DailyTaskManager.h"
#include "features/shop/ShopInfoManager.h"
#include "features/shop/pay/PayShopScreen.h"
#include "localserver/rules/Days.h"
#include "net/send/Shop.h"
#include "tests/account/Road.h"

TEST_F(Road, MidnightReachesAnOpenShopAndTheBookOfTasks) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  constexpr int32 kFree = 1, kClaimed = 2;
  auto stateOfFree = [] {
    auto shop = Store()->ShopInfoNew()->info;
    if (shop)
      for (auto& package : shop->dailyrewardsshop().buyinfo())
        if (package.key() == kFree) return package.value();
    // Neither claimed nor free, so a shop without data can't satisfy the waits below.
    return -1;
  };
  PayShopScreen::defaultIndex = 2;  // what is on sale
  CClientSendMessage::SendGetSaleShopInfoReq({[] { GameUIRoots::Open<PayShopScreen>(); }});
  ASSERT_TRUE(Play([] { return CanClick(Named("btnDaily")()); }));
  GameUIRoots::Get<PayShopScreen>()->SelectSecondaryPage(1);
  ASSERT_TRUE(Click(Named("btnDailyFree")));
  ASSERT_TRUE(Play([&] { return stateOfFree() == kClaimed; }));

  // One second before midnight: with 5000 seconds left of today, the clock goes 4999 ahead.
  local::clockAhead = local::BeginOfDay(local::Today() + 1) - 1 - local::UnixTime();
  // The game keeps its own clock, so it has to be told the new time too.
  ProxyUser::Instance()->GetServerTime(local::UnixTime());
  EXPECT_TRUE(Play([&] { return stateOfFree() == 0; }));
  auto& tasks = DailyTaskManager::Instance()->taskData;
  EXPECT_TRUE(Play([&] { return tasks && tasks->counts.Or(static_cast<int32>(DailyTaskType::GAME_LOGIN)) == 1; }));
  // The offset is global and would carry over into later tests.
  local::clockAhead = 0;
}
