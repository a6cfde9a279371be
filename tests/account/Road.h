#pragma once
#include "account/AccountLogin.h"
#include "account/AccountLoginControl.h"
#include "account/AccountSystem.h"
#include "account/LoginScreen.h"
#include "account/login/LoginPanelControl.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/StartUp.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitBaseInfo.h"
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/data_guide.pb.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/Hands.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/InstanceResultScreenControl.h"
#include "features/chapters/worldmap/FightLevelTips.h"
#include "features/chapters/worldmap/FightLevelTipsCon.h"
#include "features/chapters/worldmap/LevelSelectControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/city/MainCityScreen.h"
#include "features/guide/GuideMgr.h"
#include "localserver/LocalServer.h"
#include "net/NetDataMgr.h"
#include "net/web/WebServices.h"
#include "tests/StarterContent.h"
#include "tests/account/WayHome.h"
#include "tests/net/LoggedIn.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"

// The whole game as a player has it from its first scene on: with clicks and typed text only.
class Road : public StarterContent {
 protected:
  void SetUp() override {
    StarterContent::SetUp();  // builds the content
    StartGame();
  }
  // Whatever goes on ends as when the power fails.
  void StartGame() {
    World::Reset();
    AppGlobal::netPort = Gateway();
    auto& services = WebServices::Get();
    for (auto& [name, address] : services.Dev) address = "http://127.0.0.1:" + std::to_string(Web()) + "/";
    StartUp::Begin();
  }

  // Where the servers are: here, unless a test says otherwise.
  virtual int32 Gateway() const { return server.GetPorts().gateway; }
  virtual int32 Web() const { return server.GetPorts().web; }

  static GameAppState State() { return GameAppStateManager::GetCurrentWorldState(); }
  static bool IsIn(GameAppState state) { return State() == state && AppGlobal::m_MainPlayer; }
  static Handle<LoginPanelControl> Login() {
    auto screen = GameUIRoots::Get<LoginScreen>();
    return screen && screen->loginPanel ? screen->loginPanel->mControls : nullptr;
  }
  template <class Widget>
  static bool CanClick(Handle<Widget> widget) {
    if constexpr (std::is_same_v<Widget, SceneObject>)
      return widget && widget->ActiveInHierarchy();
    else
      return widget && widget->object->ActiveInHierarchy();
  }
  // Who fights alone waits for nobody: his clock runs as fast as the processor can. Only a busy server is waited for,
  // or it would seem to be silent, and the fight would stand behind a notice of it.
  template <class F>
  static bool PlayAlone(F until, double seconds) {
    constexpr double kAhead = 5;  // s
    double next = 0;
    for (const double end = Time::unscaledTime + seconds; !until(); World::Advance(1 / 30.0f)) {
      if (Time::unscaledTime > end) return false;
      if (Time::unscaledTime < next) continue;
      Settle();
      next = Time::unscaledTime + kAhead;
    }
    return true;
  }
  // Waits for a button, and clicks it.
  template <class Find>
  static testing::AssertionResult Click(Find find) {
    if (!Play([&] { return CanClick(find()); }, 30)) return testing::AssertionFailure() << "it never shows";
    auto widget = find();
    Handle<SceneObject> object;
    if constexpr (std::is_same_v<decltype(widget), Handle<SceneObject>>)
      object = widget;
    else
      object = widget->object;
    if (!EventCamera::Click(object)) return testing::AssertionFailure() << object->name << " can't be clicked";
    return testing::AssertionSuccess();
  }
  static auto Named(const char* name) {
    return [name] { return GameUIRoots::Instance->object->FindBelow(name); };
  }

  static void LogInAsGuest() {
    ASSERT_TRUE(Click([] { return Login() ? Login()->btnStart : nullptr; }));
    ASSERT_TRUE(Click([] {
      auto accounts = GameUIRoots::Get<AccountLogin>();
      return accounts && accounts->control ? accounts->control->btnTourist : nullptr;
    }));
    ASSERT_TRUE(Play([] { return !AccountSystem::Instance()->ServerList.empty(); }, 30));
    ASSERT_TRUE(Play([] { return !GameUIRoots::Get<AccountLogin>(); }));
  }
  static auto Slot() { return Login() ? Login()->RoleItem.at(0)->btnLogin : nullptr; }
  static void GoToSlots() {
    ASSERT_TRUE(Click([] { return Login() ? Login()->btnStart : nullptr; }));
    ASSERT_TRUE(Play([] { return CanClick(Slot()); }, 30));
  }
  static void MakeRole(const std::string& name) {
    ASSERT_TRUE(Click(Slot));
    ASSERT_TRUE(Click([] { return Login()->goRoleCreatePanel->btnCreteRole; }));
    Hands::Type(name);  // refused without one, he writes it at once
    ASSERT_TRUE(Play([&] { return Login()->goRoleCreatePanel->inputRoleName->Value() == name; }));
    ASSERT_TRUE(Click([] { return Login()->goRoleCreatePanel->btnCreteRole; }));
  }
  static void BeginAs(const std::string& name) {
    ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
    ASSERT_NO_FATAL_FAILURE(GoToSlots());
    ASSERT_NO_FATAL_FAILURE(MakeRole(name));
  }
  // A new hero, until he stands in the city.
  static void BeginInCity() {
    ASSERT_NO_FATAL_FAILURE(BeginAs("Edda"));
    ASSERT_TRUE(Play([] { return WayHome::IsInCity() && GuideMgr::Instance; }, 60));
  }
  static void BeginUntaught() {
    ASSERT_NO_FATAL_FAILURE(BeginInCity());
    Untaught();
    Wait(5);  // whatever greets him has gone
  }
  static void Wait(double seconds) {  // of the game
    const double end = Time::unscaledTime + seconds;
    Play([end] { return Time::unscaledTime >= end; });
  }
  // The tutorial wants nothing more of him.
  static void Untaught() {
    auto store = Store();
    for (auto& [ring, steps] : DataManager::Instance()->GetGuideInfoDictionary())
      store->ChangeGuideRing(ring, 1, steps.at(0)->guide_id(), true);
    store->ChangeGuideRing(0, 1, 0, false);
    if (auto guide = GuideMgr::Instance) guide->SetCurrentGuideData(), guide->ClearGuide();
  }
  static void EnterWithRole() {
    ASSERT_TRUE(Click(Slot));
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
  }
  // Who isn't strong enough is asked first.
  static bool HasEntered() {
    auto question = GameUIRoots::Get<FightLevelTips>();
    if (question && question->control && CanClick(question->control->btnYes)) Hands::Click(question->control->btnYes);
    return IsIn(GameAppState::BattlePVE);
  }
  static void EnterLevel(const char* level) {
    OpenMap();
    auto start = Named("startBtn");
    if (!Named(level)()) {  // in the next land
      ASSERT_TRUE(Click([] { return GameUIRoots::Get<LevelSelectPanel>()->control->btnGo; }));
    }
    for (int32 tries = 5; tries > 0 && !CanClick(start()); tries--) {  // the camera may still be on its way
      ASSERT_TRUE(Click(Named(level)));
      Play([&] { return CanClick(start()); }, 5);
    }
    ASSERT_TRUE(Click(start));
    ASSERT_TRUE(Play(HasEntered, 60));
  }
  static void Win(const std::function<void()>& meanwhile = [] {}) {
    ASSERT_TRUE(Play(
        [&] {
          meanwhile();
          auto logic = BattleLogicManager::Instance();
          for (auto& enemy : std::vector(logic->enimyEntities))
            if (enemy->m_EntityGo) logic->KillMonster(enemy->GetUnitInfo()->property_id);
          return GameUIRoots::Get<InstanceResultScreen>();
        },
        90));
  }
  static void WinAndReturn() {
    ASSERT_NO_FATAL_FAILURE(Win());
    ASSERT_NO_FATAL_FAILURE(LeaveTheResult());
  }
  static void LeaveTheResult() {
    ASSERT_TRUE(Click([]() -> Handle<Button> {
      auto result = GameUIRoots::Get<InstanceResultScreen>();
      return result && result->control ? result->control->rewardPanel->btnMainCity : nullptr;
    }));
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
  }

  static void OpenMap() {
    Play([] { return static_cast<bool>(GameUIRoots::Get<MainCityScreen>()); }, 60);  // the city has loaded
    if (auto guide = GuideMgr::Instance) guide->object->SetActive(false);            // it would want another way there
    GameUIRoots::Open<LevelSelectPanel>();
    Play([] { return false; }, 1);  // the camera goes there
  }
  static void FindLevelOpen(const char* level) {
    OpenMap();
    ASSERT_TRUE(Click(Named(level)));
    ASSERT_TRUE(Play([] { return CanClick(Named("startBtn")()); }));
    ASSERT_TRUE(Click([] { return TittleBar::instance->btnClose; }));
  }

  LocalServer server;
};
