// The whole way from the first scene into the city, as a player goes it: with clicks and typed text only.
#include "account/AccountLogin.h"
#include "account/AccountLoginControl.h"
#include "account/AccountSystem.h"
#include "account/LoginScreen.h"
#include "account/login/LoginPanelControl.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/StartUp.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/scene/SceneEventTrigger.h"
#include "battle/unit/UnitBaseInfo.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/input/Input.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "features/chapters/InstanceResultScreen.h"
#include "features/chapters/InstanceResultScreenControl.h"
#include "features/chapters/worldmap/LevelSelectPanel.h"
#include "features/city/MainCityScreen.h"
#include "features/city/MainCityScreenControl.h"
#include "features/guide/GuideMgr.h"
#include "features/guild/GuildData.h"
#include "features/guild/LabourUnionManager.h"
#include "features/guild/LabourUnionMember.h"
#include "features/guild/LabourUnionScreen.h"
#include "features/guild/LabourUnionScreenControl.h"
#include "localserver/LocalServer.h"
#include "net/NetDataMgr.h"
#include "net/records/Guild.h"
#include "net/send/Common.h"
#include "net/send/Guild.h"
#include "net/web/WebServices.h"
#include "player/MoveControl.h"
#include "tests/StarterContent.h"
#include "tests/net/Play.h"
#include "ui/GameUIRoots.h"
#include "ui/TittleBar.h"

using namespace Proto::CS;

class Road : public StarterContent {
 protected:
  void SetUp() override {
    StarterContent::SetUp();  // builds the content
    World::Reset();
    AppGlobal::netPort = server.GetPorts().gateway;
    auto& services = WebServices::Get();
    for (auto& [name, address] : services.Dev)
      address = "http://127.0.0.1:" + std::to_string(server.GetPorts().web) + "/";
    StartUp::Begin();
  }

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
  static void GoToSlots() {
    ASSERT_TRUE(Click([] { return Login()->btnStart; }));
    ASSERT_TRUE(Play([] { return CanClick(Login()->goRoleSelectPanel); }, 30));
  }
  static void MakeRole(const std::string& name) {
    ASSERT_TRUE(Click([] { return Login()->RoleItem.at(0)->btnLogin; }));
    ASSERT_TRUE(Click([] { return Login()->goRoleCreatePanel->inputRoleName; }));
    Input::Type(name);
    ASSERT_TRUE(Play([&] { return Login()->goRoleCreatePanel->inputRoleName->Value() == name; }));
    ASSERT_TRUE(Click([] { return Login()->goRoleCreatePanel->btnCreteRole; }));
  }
  static void WinAndReturn() {
    ASSERT_TRUE(Play(
        [] {
          auto logic = BattleLogicManager::Instance();
          for (auto& enemy : std::vector(logic->enimyEntities))
            if (enemy->m_EntityGo) logic->KillMonster(enemy->GetUnitInfo()->property_id);
          return GameUIRoots::Get<InstanceResultScreen>();
        },
        60));
    ASSERT_TRUE(Click([]() -> Handle<Button> {
      auto result = GameUIRoots::Get<InstanceResultScreen>();
      return result && result->control ? result->control->rewardPanel->btnMainCity : nullptr;
    }));
    ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
  }

  static void OpenMap() {
    GameUIRoots::Open<LevelSelectPanel>();
    Play([] { return false; }, 1);  // the camera goes there
  }
  // The next level is open, and the chapter has begun to gather rewards.
  static void ReapTheVictory() {
    auto back = [] { return TittleBar::instance->btnClose; };
    OpenMap();
    ASSERT_TRUE(Click(Named("Level1012")));
    ASSERT_TRUE(Play([] { return CanClick(Named("startBtn")()); }));
    ASSERT_TRUE(Click(back));
    ASSERT_TRUE(Click(Named("ChapterInstHook")));
    const int32 gold = AppGlobal::NetData()->RoleBaseInfo->gold();
    ASSERT_TRUE(Click(Named("btnGetHookReward")));
    EXPECT_TRUE(Play([&] { return AppGlobal::NetData()->RoleBaseInfo->gold() > gold; }));
  }

  LocalServer server;
};

TEST_F(Road, LeadsIntoTheCityThroughALevelAndBack) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  ASSERT_NO_FATAL_FAILURE(GoToSlots());
  ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
  EXPECT_EQ(AppGlobal::NetData()->RoleBaseInfo->name(), "Edda");
  Play([] { return false; }, 4);  // the links live on
  EXPECT_TRUE(CClientSendMessage::GameLogicProcessLayer()->IsConnected());
  EXPECT_TRUE(CClientSendMessage::GatewayProcessLayer()->IsConnected());

  const int32 gold = AppGlobal::NetData()->RoleBaseInfo->gold();
  OpenMap();
  ASSERT_TRUE(Click(Named("Level1011")));
  ASSERT_TRUE(Click(Named("startBtn")));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::BattlePVE); }, 60));

  ASSERT_NO_FATAL_FAILURE(WinAndReturn());
  EXPECT_GT(AppGlobal::NetData()->RoleBaseInfo->gold(), gold);
  EXPECT_TRUE(AppGlobal::NetData()->IsInstancePass(1011, 1));
  ASSERT_NO_FATAL_FAILURE(ReapTheVictory());
}

TEST_F(Road, LeadsThroughTheDoorOfTheGuildsHall) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  ASSERT_NO_FATAL_FAILURE(GoToSlots());
  ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity); }, 60));
  GuildSimpleInfo lanterns;
  lanterns.guildId = 1;
  CClientSendMessage::SendGuildApplyReq({lanterns}, 1);
  ASSERT_TRUE(Play([] { return AppGlobal::NetData()->GuildNetInfo()->BeInGuild(); }));
  auto goTo = [](Handle<SceneObject> place, Vector3 off) {
    AppGlobal::m_MainPlayer->m_EntityGo->SetPosition(place->Position() + off);
  };
  ASSERT_TRUE(Play([] { return static_cast<bool>(CommonUtil::Find("EventTriggerGuildCamp")); }));
  goTo(CommonUtil::Find("EventTriggerGuildCamp"), {0, -1, 0});
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::GuildCamp) && LabourUnionManager::Find(); }, 60));

  // All of them come, and one after the other stops to talk.
  auto hall = LabourUnionManager::Find();
  ASSERT_TRUE(Play([&] { return hall->members.size() == 6; }, 20));
  auto screen = [] { return GameUIRoots::Get<LabourUnionScreen>()->control; };
  auto member = hall->members[0];
  ASSERT_TRUE(Play([&] { return goTo(member->object, {0, 0, 1}), CanClick(screen()->InterchangeBtn); }, 20));
  ASSERT_TRUE(Click([&] { return screen()->InterchangeBtn; }));
  EXPECT_EQ(screen()->memberName->Text(), member->guildMemeberInfoAndFashion->RoleBaseInfo.UserName);
  EXPECT_FALSE(GameUIRoots::Get<MainCityScreen>()->control->object->ActiveSelf());
  ASSERT_TRUE(Click([&] { return screen()->goodbyeBtn; }));
  EXPECT_TRUE(GameUIRoots::Get<MainCityScreen>()->control->object->ActiveSelf());

  goTo(hall->labourUnionSoulcore->object, {0, 0, -3});
  ASSERT_TRUE(Click([&] { return screen()->ShowSoulcoreTriggerBtn; }));
  EXPECT_TRUE(Play([&] { return CanClick(screen()->ResonateBtn) || CanClick(screen()->SummonBtn); }));
}

// A player who only does what the tutorial shows gets into the first level, and wears what he has won there.
TEST_F(Road, ObedienceLeadsIntoALevelAndToABetterSword) {
  ASSERT_NO_FATAL_FAILURE(LogInAsGuest());
  ASSERT_NO_FATAL_FAILURE(GoToSlots());
  ASSERT_NO_FATAL_FAILURE(MakeRole("Edda"));
  ASSERT_TRUE(Play([] { return IsIn(GameAppState::MainCity) && !GuideMgr::BNotInGuide(); }, 60));

  double next = 0;
  auto obey = [&next] {
    if (Time::unscaledTime < next) return;
    next = Time::unscaledTime + 0.5;
    auto guide = GuideMgr::Instance;
    auto road = IsIn(GameAppState::MainCity) ? CommonUtil::Find("EventTrigger") : nullptr;
    if (guide->spMask->object->ActiveInHierarchy()) {
      EventCamera::Click(guide->spMask->object);
    } else if (road && !SceneEventTrigger::enterTreeArea) {  // as he was told
      const Vector3 place = road->Position(), hero = AppGlobal::m_MainPlayer->GetPos();
      AppGlobal::m_MainPlayer->m_EntityGo->Get<MoveControl>()->GoToNavTarget({place.x, hero.y, place.z});
    } else if (guide->Target()) {
      EventCamera::Click(guide->mBtnCloneParent->object);
    }
  };
  ASSERT_TRUE(Play([&] { return obey(), IsIn(GameAppState::BattlePVE); }, 40));
  EXPECT_EQ(AppGlobal::NetData()->InstEnterId(), 1011);
  ASSERT_NO_FATAL_FAILURE(WinAndReturn());

  auto prompt = [] {
    auto city = GameUIRoots::Get<MainCityScreen>();
    return city && city->control ? city->control->recommendPanel->btnYes : nullptr;
  };
  ASSERT_TRUE(Play([&] { return !GuideMgr::BNotInGuide() && !CanClick(prompt()); }, 30));  // first a word about it
  ASSERT_TRUE(Play([&] { return obey(), CanClick(prompt()); }, 30));
  constexpr int32 kSword = 10301001;  // what the first victory gives
  EXPECT_FALSE(AppGlobal::NetData()->IsEquipOnBodyByDataid(kSword));
  ASSERT_TRUE(Click(prompt));
  EXPECT_TRUE(Play([] { return AppGlobal::NetData()->IsEquipOnBodyByDataid(kSword); }));
}

// Whatever happens to a reply, a player who goes on clicking gets to the slots.
TEST_F(Road, GoesOnAfterALostReply) {
  server.Disturb(CT_Account, CC_SelectServerRes, {.copies = 0});
  LogInAsGuest();
  if (HasFatalFailure()) return;
  constexpr float kPatience = 20;  // s
  float next = 0;
  auto isThere = [&] {
    if (Time::unscaledTime >= next && CanClick(Login()->btnStart)) {
      next = static_cast<float>(Time::unscaledTime) + kPatience;
      EventCamera::Click(Login()->btnStart->object);
    }
    return CanClick(Login()->goRoleSelectPanel);
  };
  EXPECT_TRUE(Play(isThere, 30));
}
