#include "battle/unit/UnitNpcInfo.h"
#include "cs/cs_area.pb.h"
#include "data/Language.h"
#include "engine/audio/AudioEvents.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/scene/Scenes.h"
#include "features/city/CityAreas.h"
#include "features/city/MainCityScreenControl.h"
#include "features/city/NPCFuncControl.h"
#include "features/city/NPCFuncScreen.h"
#include "features/city/NpcCtrl.h"
#include "features/city/NpcFunctionIcons.h"
#include "features/settings/SystemSettingV2Screen.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "player/ActorCtrl.h"
#include "player/input/CustomInputManager.h"
#include "player/moves/MoveControl.h"
#include "tests/account/Road.h"
#include "ui/Holds.h"

using namespace Proto::CS;

TEST_F(Road, EndsInACityThatGrows) {
  ASSERT_NO_FATAL_FAILURE(BeginInCity());
  constexpr int32 kTreasury = 3;
  auto store = Store();
  CClientSendMessage::SendAreaChangeReq(C_AreaUnlockReq, kTreasury);
  ASSERT_TRUE(Play([&] { return store->AreaIsUnlock(kTreasury); }));
  EXPECT_FALSE(CityAreas::IsOpening());
  store->AreaActiveMainCity();
  ASSERT_TRUE(Play([] { return CityAreas::IsOpening(); }));
  EXPECT_TRUE(store->AreaIsActive(kTreasury));
  Hands::Press(Keys::Escape);  // the camera goes on
  EXPECT_TRUE(ClickOnceShown([] { return Named("goFuncTip")()->FindBelow("btnClose"); }));
  EXPECT_FALSE(CityAreas::IsOpening());
  EXPECT_TRUE(AppGlobal::m_MainPlayer->m_EntityGoTemp->ActiveSelf());

  // Somebody's button is there again when the hero turns back from another one close by.
  constexpr int32 kBrenna = 102, kPip = 106;
  auto city = GameUIRoots::Get<MainCityScreen>();
  auto goTo = [&](Vector3 place) {
    AppGlobal::m_MainPlayer->SetPosition(place, Vector3::forward);
    Play([] { return false; }, 1);
    const bool isShown = city->control->lbNPCFuncHead->object->ActiveInHierarchy();
    return isShown && city->currNpcFun ? city->currNpcFun->GetNpcInfo()->property_id : 0;
  };
  // More often than not she calls to those who come.
  auto isHeard = [] {
    auto labels = GameUIRoots::Instance->object->GetAllBelow<Label>();
    return std::ranges::any_of(labels, [](auto& label) { return label->Text() == GetUIText("talk_10013"); });
  };
  const Vector3 nearby = Scenes::Find("Brenna")->Position() - Vector3{0, 0, 5};
  int32 greeted = 0;
  for (int32 i = 0; i < 15 && !isHeard(); i++) {
    goTo({-7.5f, -6.8f, 7});
    greeted = AudioEvents::Starts("event:/voice/greet_high");
    AppGlobal::m_MainPlayer->SetPosition(nearby, Vector3::forward);
    Play(isHeard, 1);
  }
  EXPECT_TRUE(isHeard());
  EXPECT_TRUE(Play([&] { return AudioEvents::Starts("event:/voice/greet_high") > greeted; }, 1));
  EXPECT_EQ(goTo({-7.5f, -6.8f, -7}), kBrenna);
  EXPECT_EQ(goTo({-4.6f, -6.8f, -4}), kPip);
  EXPECT_EQ(goTo({-7.5f, -6.8f, -7}), kBrenna);

  // It stays behind with her when a play takes him elsewhere.
  constexpr Vector3 kAlone{-7.5f, -6.8f, 0};
  {
    const Held<HideCity> play{true};
    goTo(kAlone);
  }
  EXPECT_EQ(goTo(kAlone), 0);
  EXPECT_EQ(goTo({-7.5f, -6.8f, -7}), kBrenna);

  // Keys lead through what she says, line by line, and out of it. What she offers is where it was.
  Untaught();
  auto offer = [&] { return city->control->grDownFuncIcons->GetChildList().at(0)->localPosition.y; };
  const float place = offer();
  std::vector<std::string> said;
  for (int32 key : {int32{'f'}, int32{Keys::Space}, int32{Keys::Escape}}) {
    Hands::Press(key);
    Play([] { return false; }, 1);
    auto talk = GameUIRoots::Get<NPCFuncScreen>();
    said.push_back(talk ? talk->control->lbTalkContent->Text() : "");
  }
  EXPECT_EQ(said, (std::vector<std::string>{GetUIText("talk_10009"), GetUIText("talk_10010"), ""}));
  EXPECT_EQ(offer(), place);
  std::vector<bool> talks;
  for (int32 tap = 0; tap < 8; tap++) {  // whoever taps on after her last words has talked once
    Hands::Press('f');
    World::AdvanceFor(0.3f);
    talks.push_back(static_cast<bool>(GameUIRoots::Get<NPCFuncScreen>()));
  }
  EXPECT_TRUE(talks.front());
  EXPECT_TRUE(std::ranges::is_sorted(talks, std::greater()));
  Play([] { return false; }, 1);

  // The camera of a talk takes the side where nothing hides the two: on the other a lamp stands before Tove.
  constexpr int32 kTove = 103;
  goTo({4.1f, -6.8f, 8.3f});
  Hands::Press('f');
  Play([] { return false; }, 1);
  ASSERT_TRUE(GameUIRoots::Get<NPCFuncScreen>());
  const Vector3 head = NpcCtrl::npcidToGroupID.at(kTove)->Position() + Vector3::up * 1.4f;
  const Vector3 way = AppGlobal::MainCamera()->Position() - head;
  for (auto& hit : Physics::RaycastAll({head, way}, way.Length())) EXPECT_NE(hit.collider->object->name, "Lamp");
  GameUIRoots::Close<NPCFuncScreen>();
  Play([] { return false; }, 1.5f);

  // What the player has put on the key for talks comes alone.
  auto settings = CustomInputManager::Instance()->GetCustomInputByEventId(InputEventId::UISetting);
  const int32 usual = std::exchange(settings->CKey, 'f');
  Hands::Press('f');
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<SystemSettingV2Screen>()); }, 3));
  EXPECT_FALSE(GameUIRoots::Get<NPCFuncScreen>());
  settings->CKey = usual;
  GameUIRoots::Close<SystemSettingV2Screen>();

  // Whoever is led to somebody behind the camera sees what he offers. The way leads past the door of the guild's hall.
  constexpr int32 kHask = 104;
  AppGlobal::m_MainPlayer->SetPosition({12.3f, -6.8f, 9.1f}, Vector3::forward);
  auto turn = [] { return AppGlobal::MainCamera()->EulerAngles().y; };
  NpcCtrl::MoveToNPC(kHask, nullptr, true);
  Play([] { return false; }, 0.5f);
  const float before = turn();
  AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl->NavMeshStop(true);  // he runs elsewhere
  Play([] { return false; }, 0.5f);
  EXPECT_NEAR(turn(), before, 5);
  NpcCtrl::MoveToNPC(kHask, nullptr, true);
  ASSERT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<NPCFuncScreen>()); }, 30));
  GameUIRoots::Close<NPCFuncScreen>();
  EXPECT_TRUE(Play([&] { return city->currNpcFun && city->currNpcFun->GetNpcInfo()->property_id == kHask; }));

  // A click on somebody is a wish to talk to him.
  Play([] { return false; }, 1);
  const Vector3 heart = NpcCtrl::npcidToGroupID.at(kHask)->Position() + Vector3::up;
  Hands::Click(Vector2(AppGlobal::MCamera()->WorldToScreenPoint(heart)));
  EXPECT_TRUE(Play([] { return static_cast<bool>(GameUIRoots::Get<NPCFuncScreen>()); }));
}
