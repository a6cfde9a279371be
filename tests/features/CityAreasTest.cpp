#include "cs/cs_area.pb.h"
#include "features/city/CityAreas.h"
#include "net/send/Levels.h"
#include "tests/account/Road.h"

using namespace Proto::CS;

TEST_F(Road, EndsInACityThatGrows) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  ASSERT_NO_FATAL_FAILURE(GoToSlots());
  ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && GameUIRoots::Get<MainCityScreen>(); }, 60));
  constexpr int32 kTreasury = 3;
  auto store = AppGlobal::NetData();
  CClientSendMessage::SendAreaChangeReq(C_AreaUnlockReq, kTreasury);
  ASSERT_TRUE(Play([&] { return store->AreaIsUnlock(kTreasury); }));
  EXPECT_FALSE(CityAreas::IsOpening());
  store->AreaActiveMainCity();
  ASSERT_TRUE(Play([] { return CityAreas::IsOpening(); }));
  EXPECT_TRUE(store->AreaIsActive(kTreasury));
  EXPECT_TRUE(Play(
      [] {
        GameUIRoots::CloseCurrentDialog();  // which tells of it
        return !CityAreas::IsOpening();
      },
      30));
  EXPECT_TRUE(AppGlobal::m_MainPlayer->m_EntityGoTemp->ActiveSelf());
}
