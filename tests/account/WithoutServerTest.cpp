/*
 * Tests the login when servers are out of reach, closed or cut off, by clicking through the
 * screens and waiting with Play for a condition to come true. The fixtures derive from Road, whose
 * server object supplies the real ports and can cut connections. A test first breaks something,
 * then checks what the player sees or that he still gets in.
 */
#include "data/Language.h"
#include "tests/account/Road.h"

namespace {

// Both ports start as 1 instead of the server's own, and the test puts the real ones in one at a
// time.
class WithoutServer : public Road {
  int32 Gateway() const override { return 1; }
  int32 Web() const override { return 1; }
};
// The player is told what is missing, and gets in once it is there.
TEST_F(WithoutServer, EndsInAMessage) {
  auto isTold = [](const char* key) {
    // The text is looked up once, before the wait, and has to equal a label's text exactly.
    return Play(
        [text = GetUIText(key)] {
          return std::ranges::any_of(GameUIRoots::Instance->object->GetAllBelow<Label>(),
                                     [&](auto& label) { return label->Text() == text; });
        },
        10);
  };
  ASSERT_TRUE(Click([] { return Login() ? Login()->btnStart : nullptr; }));
  EXPECT_TRUE(isTold("uiLoginSubDesc_8"));
  // Only the web addresses are mended here. The gateway port is still 1, which leads to the second
  // message.
  for (auto& [name, address] : WebServices::Get().Dev)
    address = "http://127.0.0.1:" + std::to_string(server.GetPorts().web) + "/";
  ASSERT_TRUE(Click([] { return Login()->btnStart; }));
  // The account screen may not exist yet, so null is returned until its button does.
  ASSERT_TRUE(Click([] {
    auto accounts = GameUIRoots::Get<AccountLogin>();
    return accounts && accounts->control ? accounts->control->btnTourist : nullptr;
  }));
  EXPECT_TRUE(isTold("PushTipServerException"));
  AppGlobal::netPort = server.GetPorts().gateway;
  ASSERT_TRUE(Click([] { return GameUIRoots::Get<AccountLogin>()->control->btnTourist; }));
  EXPECT_TRUE(Play([] { return !GameUIRoots::Get<AccountLogin>(); }, 10));
}

// Who has found it closed needs no list of servers to get in afterwards.
class ClosedServer : public Road {};
TEST_F(ClosedServer, IsEnteredOnceItHasOpened) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  // Returning a reference lets the same lambda set the status and read it later.
  auto state = []() -> auto& { return AccountSystem::Instance()->ServerList.at(0)->status; };
  state() = "0";
  ASSERT_TRUE(Click([] { return Login()->btnStart; }));
  // The test itself doesn't touch the status again, so a new value shows that the click had it
  // refreshed.
  EXPECT_TRUE(Play([&] { return state() != "0"; }, 10));
  GoToSlots();
}
class LongOpenTitle : public Road {};
TEST_F(LongOpenTitle, LeadsToTheHeroesAllTheSame) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  server.Cut();
  // The client has to notice the cut first, or the next steps could start on a connection it still
  // takes for valid.
  ASSERT_TRUE(Play([] { return !GameAppStateManager::Instance()->IsGateValid(); }, 10));
  GoToSlots();
}
TEST_F(LongOpenTitle, ShowsANewHeroWhoseAnswerWasLostInHisSlot) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  ASSERT_NO_FATAL_FAILURE(GoToSlots());
  server.Cut();
  ASSERT_TRUE(Play([] { return !GameAppStateManager::Instance()->IsGateValid(); }, 10));
  server.Disturb(Proto::CS::CT_Account, Proto::CS::CC_RoleCreatRes, {.cut = 0});
  ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
  // The name must appear in the first slot although the answer to its creation was disturbed.
  EXPECT_TRUE(Play([] { return CanClick(Slot()) && Login()->RoleItem.at(0)->labRoleName->Text() == "Edda"; }, 10));
}
TEST_F(LongOpenTitle, AsksForAnAccountThatIsRefusedButNotWhileTheServerIsAway) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  // An ASSERT leaves only this lambda, so its callers wrap it in ASSERT_NO_FATAL_FAILURE to stop
  // the test too.
  auto press = [] {
    AppGlobal::SetHaveAccountLogin(false);
    ASSERT_TRUE(Play([] { return !GameAppStateManager::Instance()->IsGateValid(); }, 10));
    ASSERT_TRUE(Click([] { return Login()->btnStart; }));
  };
  auto isAsked = [] { return Play([] { return GameUIRoots::Get<AccountLogin>() != nullptr; }, 3); };
  // Keeps the real port for later while 1 takes its place.
  const int32 port = std::exchange(AppGlobal::netPort, 1);
  server.Cut();
  // The second round shows that repeated failures to connect don't bring up the account screen
  // either.
  for (int i : {1, 2}) {
    ASSERT_NO_FATAL_FAILURE(press());
    EXPECT_FALSE(isAsked()) << i;
  }
  // With the port back, the wrong password is what fails, not the connection.
  AppGlobal::netPort = port;
  ProxyUser::Instance()->SetAccountPassword("wrong");
  ASSERT_NO_FATAL_FAILURE(press());
  EXPECT_TRUE(isAsked());
}

}  // namespace
