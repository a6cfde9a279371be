/*
 * Plays sandbox levels through input, windows, messages and scene objects and checks what the
 * hero, foes and screens do. The fixture's tests start from the scene that SetUp opened; some open
 * another one and wait until the hero handle has changed. Tests move time on by advancing the
 * world, so a wait is often a loop with a limit, followed by an expectation. Managers, store and
 * input are shared between tests and helpers, and a test fills them before the message or step
 * that needs them. The last tests check small tools by tables of input and result, without the
 * fixture.
 */
#include "tests/tools/Sandbox.h"

#include "app/GameAppStateManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/scene/SacrificeSaviorContral.h"
#include "battle/scene/SacrificeSaviorScreen.h"
#include "battle/scene/SceneInteractionManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_drop_item.pb.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "engine/input/Input.h"
#include "engine/nav/NavMesh.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Random.h"
#include "engine/timeline/TimelineDirector.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/LuckyDrawControl.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "lang/Held.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqEventManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "net/send/Levels.h"
#include "player/ActorCtrl.h"
#include "player/BSFemaleController.h"
#include "player/ComboController.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/InputManager.h"
#include "tests/net/Answer.h"
#include "tools/DebugGui.h"
#include "tools/FightingIndicatorManager.h"
#include "tools/MonsterEmbattleScreen.h"
#include "tools/MonsterTest.h"
#include "tools/sandbox/TestBattle.h"

namespace {

TEST_F(Sandbox, PutsTheHeroIntoTheLevel) {
  EXPECT_EQ(AppGlobal::nLevelID, 10101);
  EXPECT_EQ(Hero().property_id, 1003);
  EXPECT_NEAR(AppGlobal::m_MainPlayer->GetPos().x, 0, 0.5);
  EXPECT_NEAR(AppGlobal::m_MainPlayer->GetPos().z, 0, 0.5);
}

TEST_F(Sandbox, AMovementThatBeginsAnewAtOnceComesToItsEnd) {
  constexpr float kFrame = 1 / 60.0f;  // some have no fixed step
  auto& movements = *AppGlobal::m_MainPlayer->m_ActorCtrl->m_AnimCtrl;
  // Every round begins with one extra frame and restarts the movement after two frames, about
  // 0.033 s. The 0.7 s that follow are 42 frames, after which the second play must have ended too.
  for (int phase = 0; phase < 6; phase++) {
    World::Advance(kFrame);
    for (int i = 0; i < 2; i++) {
      movements.Play("hit");
      World::AdvanceFor(2 * kFrame, kFrame);
    }
    World::AdvanceFor(0.7f, kFrame);
    EXPECT_NE(movements.NowAnimName(), "hit") << phase;
  }
}

TEST_F(Sandbox, AFingerParriesButNotThroughTheMenu) {
  auto parry = Widgets().FemaleskillBtn[1]->object;
  SendFoesAway();
  const Vector3 place = EventCamera::Main()->WorldToScreenPoint(parry->Position());
  // Finger down and up are set with no frame between them, so the tap must count even when it is
  // shorter than a frame.
  auto tap = [&] {
    Input::SetTouch(1, {place.x, place.y});
    Input::EndTouch(1);
    World::AdvanceFor(0.1f);
  };
  tap();
  EXPECT_EQ(AppGlobal::m_MainPlayer->CurrentMotionState, MotionState::Block);
  World::AdvanceFor(3);
  Hands::Press(Keys::Escape);
  World::AdvanceFor(0.5f);
  EXPECT_NE(EventCamera::Pick({place.x, place.y}), parry);
}

TEST_F(Sandbox, TheFirstFingerAfterKeysLeadsTheHero) {
  SendFoesAway();
  Hands::Press('w');
  World::AdvanceFor(0.5f);
  // Measured after the key press, so the distance covers the finger's part: it goes down at x 200
  // and moves 100 to the right, which must carry the hero over 0.5.
  const Vector3 before = AppGlobal::m_MainPlayer->GetPos();
  Input::SetTouch(1, {200, 200});
  World::AdvanceFor(0.1f);
  Input::SetTouch(1, {300, 200});
  World::AdvanceFor(0.5f);
  EXPECT_GT(Vector3::Distance(before, AppGlobal::m_MainPlayer->GetPos()), 0.5f);
  Input::EndTouch(1);
}

TEST_F(Sandbox, WindowsMakeMonsters) {
  // The waits before and after give the windows frames to draw and to act. ASSERT_TRUE returns
  // from this lambda alone, so after a missing caption the test itself goes on.
  auto click = [](const char* caption) {
    World::AdvanceFor(0.1f);
    ASSERT_TRUE(DebugGui::Find(caption)) << caption;
    EXPECT_TRUE(EventCamera::Click(DebugGui::Find(caption)));  // with a finger: the mouse turns the camera
    World::AdvanceFor(0.1f);
  };
  click("EventWin");
  // Monster id and health, split by a comma: 2005,700 must give a monster with id 2005 and 700
  // health.
  Scene()->monsterWindowsInfo[1].monsterString = "2005,700";
  click("create Enermy");
  ASSERT_TRUE(Scene()->curMonster);
  EXPECT_EQ(Scene()->curMonster->monsterInfo->Hp(), 700);
  EXPECT_TRUE(BattleLogicManager::Instance()->CheckEntityByID(2005));
  click("+");
  EXPECT_EQ(Scene()->monsterWindowsInfo[2].windowRect.x, 500);
  click("EventWin");
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(DebugGui::Find("Preload Enermy") && !Scene()->monsterWindowsInfo.contains(2));

  Scene()->monsterWindowsInfo[2].monsterString = "2005,700,net";  // comes as if a server told it to
  click("create Enermy");
  click("Stop AI");
  auto told = Scene()->curMonster;
  told->m_EntityGo->SetPosition(AppGlobal::m_MainPlayer->GetPos() + Vector3{0, 0, 6});
  World::AdvanceFor(9);
  EXPECT_LT(Vector3::Distance(told->GetPos(), AppGlobal::m_MainPlayer->GetPos()), 3);
}

// Its hero is nobody's: a city that no server knows of would answer nothing.
TEST_F(Sandbox, LeadsToTheTitle) {
  GameAppStateManager::GoToCity();
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(GameAppStateManager::IsIn(GameAppState::ReLogin));
}

// The starter's hero fights its way through the first level by itself. Here it wears nothing; how hard the level is,
// the road to it tells.
TEST_F(Sandbox, TheHeroFightsByItself) {
  // A fixed seed makes the random rolls repeat from run to run, since the counts below depend on
  // how the fight goes.
  Random::Seed(2);
  Console::Recording log;
  auto hero = AppGlobal::m_MainPlayer;
  hero->SetIsRobot(true, {"SearchingRoadWithSkill"});
  if (hero->playerAI) hero->playerAI->StartAI(false);
  int32 finished = 0;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_FinishBattle,
                                           Action<const Message<MsgConst>&>([&](auto&) { finished++; }));
  std::set<std::string> states, blows;  // those of the light attack
  size_t most = 0;
  bool hasStruckBack = false;
  int32 heroHits = 0, combos = 0;
  const int32 reports = CClientSendMessage::SendInstanceLeaveTimes;
  std::map<uint64, int32> monsters;
  for (float time = 0; time < 400 && hero->CurrentMotionState != MotionState::SUCCESS; time += 0.02f) {
    // Calls HPMax() when health is under half: with 100 at most, 49 does it and 50 does not.
    if (Hero().Hp() * 2 < Hero().HpMax()) Hero().HPMax();
    World::Advance(0.02f);
    states.insert(hero->CurrentMotionState);
    // Collects the names of the animations seen in LATTACK; two or more show that he goes past the
    // first blow.
    if (hero->CurrentMotionState == MotionState::LATTACK) blows.insert(hero->m_ActorCtrl->m_AnimCtrl->NowAnimName());
    combos = std::max(combos, Hero().ComboNumber());
    auto& enemies = BattleLogicManager::Instance()->enimyEntities;
    most = std::max(most, enemies.size());
    for (auto& enemy : enemies) {
      auto unit = enemy->GetUnitInfo();
      hasStruckBack |= enemy.As<EntityMonsterNormal>()->GetCurStateName() == "attack01";
      // A monster seen for the first time is stored with its present health, so it counts no hit.
      // Later a fall counts one and becomes the new mark: 300, 300, 260, 260 gives one hit, and
      // two blows within one frame also give one.
      auto [seen, isNew] = monsters.try_emplace(unit->FightObjId, unit->Hp());
      if (unit->Hp() < seen->second) heroHits++;
      seen->second = unit->Hp();
    }
  }
  for (auto& entry : log.entries)
    if (entry.text.find("abandoned") != std::string::npos) ADD_FAILURE() << entry.text;
  EXPECT_GT(monsters.size(), 3u);
  EXPECT_GE(most, 2u);
  EXPECT_GT(heroHits, 3);
  EXPECT_TRUE(hasStruckBack);  // he may have been quicker
  EXPECT_GE(finished, 1);
  World::AdvanceFor(2);
  EXPECT_GE(blows.size(), 2u);
  EXPECT_GT(combos, 1);
  EXPECT_TRUE(states.contains("HATTACK"));
  EXPECT_GT(Graphics::drawnMeshes, 0);  // after-images
  EXPECT_EQ(hero->CurrentMotionState, "SUCCESS");
  // Waits up to about 5 s for the results; the last check then wants exactly one more leave
  // message, so a doubled request fails.
  for (float time = 0; time < 5 && !GameUIRoots::Get<InstanceResultScreen>(); time += 0.1f) World::AdvanceFor(0.1f);
  EXPECT_TRUE(GameUIRoots::Get<InstanceResultScreen>());  // which asks the server to let him go
  EXPECT_EQ(CClientSendMessage::SendInstanceLeaveTimes, reports + 1);
}

// Waves, gates, boards, gaps between roofs and a wall to climb lie in the way of whoever plays by himself, also as the
// wolf or with pistols in his hands.
TEST_F(Sandbox, AHeroByHimselfCrossesTheLowTown) {
  constexpr int32 kWolf = 5503, kPistols = 5504;
  constexpr std::pair<const char*, int32> kWays[] = {
      {"SpringTide", 0}, {"SluiceHouse", 0}, {"Roofs", 0}, {"Roofs", kWolf}, {"Roofs", kPistols}};
  for (auto& [scene, outfit] : kWays) {
    SCOPED_TRACE(scene + std::to_string(outfit));
    // The old hero and panel may still be there after Open, so the loop waits for another hero as
    // well as for a panel.
    Handle<EntityBase> before = AppGlobal::m_MainPlayer;
    TestBattleNew::Open(scene);
    for (int frames = 0; frames < 500 && (AppGlobal::m_MainPlayer == before || !Panel()); frames++)
      World::Advance(0.02f);
    World::AdvanceFor(0.2f);
    auto hero = AppGlobal::m_MainPlayer;
    if (outfit != 0) {
      hero->fashionInfo = MakeShared<LoadFashionInfo>(DataManager::Instance()->GetFashionDataById(outfit));
      hero->SwitchActualModelByTest(hero->roleInfo->property_id, outfit == kPistols);
      World::AdvanceFor(0.5f);
    }
    hero->SetIsRobot(true, {"SearchingRoad"});
    hero->playerAI->StartAI(false);
    auto battle = BattleSceneManager::Instance();
    auto logic = BattleLogicManager::Instance();
    // Both are needed: a finished battle with a lower index is not the end of the way.
    auto isThrough = [&] { return battle->IsBattleFinish && battle->CurBattleIndex == 4; };
    int32 changes = 0;
    for (int32 tenths = 0; tenths < 3000 && !isThrough(); tenths++) {
      // Foes are killed every tenth of a second, so the test is about the road and not the fight.
      // KillMonster may change the list, hence the copy, and foes without an object are passed
      // over.
      for (auto& enemy : std::vector(logic->enimyEntities))
        if (enemy->m_EntityGo) logic->KillMonster(enemy->GetUnitInfo()->property_id);
      // At 0 and then every 70 tenths, 7 s, the hero in an outfit is told to change; without a
      // BSFController just the message goes out.
      if (outfit != 0 && tenths % 70 == 0) {
        MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartBS, 0, hero);
        if (hero->BSFController) hero->m_ActorCtrl->femaleSkillUseCtrl->PlaySwtich();
      }
      World::AdvanceFor(0.1f, 1 / 30.0f);
      changes += hero->roleInfo->WeaponId != 0 || hero->CurrentMotionState.starts_with(MotionState::BS);
    }
    EXPECT_TRUE(isThrough()) << "he stands at z " << hero->GetPos().z << " in battle " << battle->CurBattleIndex;
    EXPECT_EQ(changes > 0, outfit != 0);
  }
}

// From every place at the eaves, and not by a blow that was meant for a foe.
TEST_F(Sandbox, TheHeroLeapsWhenHeWalksToTheEaves) {
  Handle<EntityBase> before = AppGlobal::m_MainPlayer;
  TestBattleNew::Open("Roofs");
  for (int frames = 0; frames < 500 && (AppGlobal::m_MainPlayer == before || !Panel()); frames++) World::Advance(0.02f);
  World::AdvanceFor(8);  // the level's opening places him
  SendFoesAway();
  auto hero = AppGlobal::m_MainPlayer;
  auto stand = [&](float x, float z) {
    hero->m_EntityGo->SetPosition({x, 4.1f, z});
    hero->m_EntityGo->SetForward(Vector3::forward);
    World::AdvanceFor(0.5f);
  };
  // He strikes at z 45.3 and the leap2 trigger opens one frame later; after 1.5 s he must stand
  // IDLE, so the click was not taken for a leap.
  stand(0, 45.3f);
  ::Hands::Press(Keys::MouseLeft);
  World::Advance(0.02f);
  XoqEventManager::SendToLevel("AllTriggersEvents", XoqTriggerActionType::OpenTrigger, {"leap2"});
  World::AdvanceFor(1.5f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  for (float x : {0.0f, -5.8f, 5.8f}) {
    stand(x, 42.5f);
    // The key is held until he jumps, 3 s at most, then let go, so the flight must carry him
    // across without further input.
    Input::SetKey('w', true);
    for (float time = 0; time < 3 && hero->CurrentMotionState != MotionState::JUMP; time += 0.1f)
      World::AdvanceFor(0.1f);
    Input::SetKey('w', false);
    int32 hangs = 0;  // frames in which he neither flies nor falls
    for (int frame = 0; frame < 200; frame++) {
      const Vector3 place = hero->GetPos();
      World::Advance(0.02f);
      // Counts a frame when he is beyond z 50, above y 1 and moves less than 0.01. Over 200
      // frames, 4 s, up to three are allowed.
      hangs += place.z > 50 && place.y > 1 && Vector3::Distance(place, hero->GetPos()) < 0.01f;
    }
    EXPECT_GT(hero->GetPos().z, 51) << "from x " << x << " he got to x " << hero->GetPos().x;
    EXPECT_LT(hangs, 4);
  }
}

// After a leap, in the fold of the drovers' road.
TEST_F(Sandbox, AFoeWhoseShoulderTouchesAWallFindsHisWayRoundIt) {
  TestBattleNew::Open("DroversRoad");
  World::AdvanceFor(1);
  auto fight = BattleLogicManager::Instance();
  for (int seconds = 0; seconds < 30 && fight->enimyEntities.empty(); seconds++) World::AdvanceFor(1);
  ASSERT_FALSE(fight->enimyEntities.empty());
  auto hound = fight->enimyEntities.back().As<EntityMonsterNormal>();
  auto hero = AppGlobal::m_MainPlayer;
  NavMesh::OfLevel();  // it is there in time
  // They stand 6.3 apart in x and 8.9 in z, about 10.9 leaving height aside; within 15 s this must
  // fall below 5.
  hero->SetPosition({-1, hero->GetPos().y, 4}, Vector3::forward);
  hound->SetPosition({5.3f, hound->GetPos().y, 12.9f}, Vector3::left);
  auto distance = [&] { return Vector3::Distance(hero->GetPos(), hound->GetPos()); };
  for (int seconds = 0; seconds < 15 && distance() > 5; seconds++) World::AdvanceFor(1);
  EXPECT_LT(distance(), 5);
}

// The last blow may land in the frame of a pause, and on somebody who staggers.
TEST_F(Sandbox, WhoDiesFalls) {
  auto fight = BattleLogicManager::Instance();
  for (int seconds = 0; seconds < 20 && fight->enimyEntities.empty(); seconds++) World::AdvanceFor(1);
  ASSERT_FALSE(fight->enimyEntities.empty());
  auto foe = fight->enimyEntities.back().As<EntityMonsterNormal>();
  {
    // The pause is held until the block ends: the kill and half a second after it happen while it
    // lasts, and the fall must still come.
    Held<PauseFight> menu(true);
    fight->KillMonster(foe->GetUnitInfo()->property_id);
    World::AdvanceFor(0.5f);
  }
  foe->ExitHurtStatus(0);  // a stagger ends after him
  World::AdvanceFor(8);
  EXPECT_FALSE(foe && foe->m_EntityGo);
}

// As an interaction of a level wants it, whatever stands there; the joystick stays the level's.
TEST_F(Sandbox, TheHeroIsLedToASpot) {
  SendFoesAway();
  auto hero = AppGlobal::m_MainPlayer;
  auto spot = SceneObject::Create("altar");
  spot->SetPosition(hero->GetPos() + Vector3{0, 0, 6});
  spot->SetForward(Vector3::right);
  auto wall = spot->Add<BoxCollider>();
  wall->object->layer = TagManager::WallLayer;
  // Local x runs from 0.35 to 0.65, so the spot's own middle stays free while the box turns with
  // it and bars the way.
  wall->center = {0.5f, 0, 0};  // right before it
  wall->size = {0.3f, 4, 4};
  auto interaction = SceneInteractionManager::Instance();
  interaction->StartJH();
  interaction->StartSearchingRoad(spot);
  World::AdvanceFor(0.6f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::WALKING);
  World::AdvanceFor(3);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_LT(Vector3::Distance(hero->GetPos(), spot->Position()), 0.1f);
  // He came along z, so looking right at the end shows that he took over the spot's direction and
  // not that of his walk.
  EXPECT_LT(Vector3::Angle(hero->GetForward(), Vector3::right), 1);
  EXPECT_FALSE(InputManager::JoyStickEnable);
  interaction->FinishJH();
  EXPECT_TRUE(InputManager::JoyStickEnable);
}

// It stands where the last foe fell; whoever steps into it chooses, and can go on.
TEST_F(Sandbox, TheHeroDecidesAboutASoul) {
  constexpr int32 kRescue = 2, kBattle = 20;
  auto logic = BattleLogicManager::Instance();
  // Six rounds a second apart, so foes that come after the first kill are caught as well.
  for (int seconds = 0; seconds < 6; seconds++) {  // all that still come
    for (auto& foe : std::vector(logic->enimyEntities)) logic->KillMonster(foe->GetUnitInfo()->property_id);
    World::AdvanceFor(1);
  }
  SceneObject::Create("Collider");  // which scenes with souls have
  auto store = Store();
  auto battle = BattleSceneManager::Instance();
  battle->SetHaveBattleEntiy(false);
  auto drops = SceneDropingManager::Instance();
  AppGlobal::nLevelID = 10103;
  store->WeakMonsterDrop = MakeShared<Proto::CS::InstanceDropList>();
  store->InstanceDoaDropList = {MakeShared<Proto::CS::InstanceDOA_Drop>()};
  // The drop is tied to the current battle by its index, and InitDropping is called after the
  // store is filled.
  store->InstanceDoaDropList[0]->set_index(battle->CurBattleIndex);
  drops->InitDropping();
  World::AdvanceFor(0.5f);
  Message<MsgConst> end;
  end.type = MsgConst::Msg_FinishBattle;
  end.data = kBattle;
  end.sender = Handle<EntityBase>(AppGlobal::m_MainPlayer);
  MessageDispatcher<MsgConst>::SendMessage(end);
  World::AdvanceFor(5);
  auto screen = GameUIRoots::Get<SacrificeSaviorScreen>();
  ASSERT_TRUE(screen);
  World::Advance(0.02f);
  EXPECT_TRUE(Input::cursorVisible);
  // Closing the dialog must not settle the choice: the flag stays false and the button can still
  // be clicked.
  GameUIRoots::CloseCurrentDialog();
  EXPECT_FALSE(LuckyDrawControl::LuckyDrawFinish);
  ConnectToNobody();
  EXPECT_TRUE(EventCamera::Click(screen->control->btnSavi));
  EXPECT_EQ(battle->offerOrHelp, kRescue);
  GameUIRoots::Close<SacrificeSaviorScreen>();  // he runs on before the answer comes

  // The screen is already closed when this empty answer arrives; it must not come back, and
  // joystick and combat panel must be on.
  Answer(Proto::CS::CT_Instance, Proto::CS::CC_SacrificialRes, Proto::CS::SacrificialRes());
  World::AdvanceFor(5);
  EXPECT_FALSE(GameUIRoots::Get<SacrificeSaviorScreen>());
  EXPECT_TRUE(LuckyDrawControl::LuckyDrawFinish);
  EXPECT_TRUE(InputManager::JoyStickEnable);
  EXPECT_TRUE(Panel()->control->object->ActiveInHierarchy());
}

TEST_F(Sandbox, ACutsceneHoldsTheLevelForItsTime) {
  auto cutscene = SceneObject::Create("opening", SceneObject::Create("cutscenes"));
  cutscene->Add<TimelineDirector>();
  // Starts inactive, so that being active one second in is the work of PlayTimeline. The cutscene
  // lasts 2 s: it is seen at 1 s and gone at 2.5 s, and escape and joystick are blocked until
  // then.
  cutscene->SetActive(false);
  auto logic = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  logic->PlayTimeline("cutscenes/opening", 2, -1);
  World::AdvanceFor(1);
  EXPECT_TRUE(cutscene->ActiveSelf());
  EXPECT_FALSE(GameUIRoots::CanEscape);
  EXPECT_FALSE(InputManager::JoyStickEnable);
  World::AdvanceFor(1.5f);
  EXPECT_FALSE(cutscene->ActiveSelf());
  EXPECT_TRUE(GameUIRoots::CanEscape);
  EXPECT_TRUE(InputManager::JoyStickEnable);
}

TEST_F(Sandbox, AnotherPlayersImageInvades) {
  auto invader = MakeShared<Proto::CS::OtherRoleInfoRes>();
  invader->mutable_roleinfo()->set_role_job(1003);
  invader->mutable_roleinfo()->set_level(1);
  invader->set_skill_link("{}");
  Store()->invatesDic[Proto::CS::IT_Invates] = {invader, invader};
  // Works on a copy, so erasing the ordinary monsters leaves the manager's list as it is.
  auto invaders = [] {
    auto foes = BattleLogicManager::Instance()->enimyEntities;
    std::erase_if(foes, [](auto& foe) { return !foe.template As<EntityMonsterNormal>()->isRoleMonster; });
    return foes;
  };
  // Six seconds after the call the announcement must be showing; at nine it is over and one
  // invader is there.
  auto announce = [] {
    XoqComplexLevelConfig::Instance()->levelLogicInterface->Level_ShowLuanRu({"1", "7", "100"});
    World::AdvanceFor(6);
    EXPECT_TRUE(BattleSceneManager::Instance()->isLuanRuShowState);
  };
  announce();
  World::AdvanceFor(3);
  EXPECT_FALSE(BattleSceneManager::Instance()->isLuanRuShowState);
  ASSERT_EQ(invaders().size(), 1u);

  auto animation = invaders()[0].As<EntityMonsterNormal>()->CurAnimCtrl();
  FightUICommonPanel::EnableHPLock = true;
  for (int frames = 0; frames < 1500 && animation->NowAnimName() != "attack02"; frames++) World::Advance(0.02f);
  EXPECT_EQ(animation->NowAnimName(), "attack02");  // he strikes as a hero does, one blow after another

  announce();
  // The stage changes to Decided while the second announcement is showing, so the number of
  // invaders must stay at one.
  BattleSceneManager::Instance()->GoTo(LevelStage::Decided);
  World::AdvanceFor(3);
  EXPECT_EQ(invaders().size(), 1u) << "he comes to a fight that is over";
}

TEST_F(Sandbox, OpensAgainWithoutTheFightBefore) {
  Handle<EntityBase> first = AppGlobal::m_MainPlayer;
  TestBattleNew::Open("Shore01");
  for (int frames = 0; frames < 500 && (AppGlobal::m_MainPlayer == first || !Panel()); frames++) World::Advance(0.02f);
  World::AdvanceFor(0.2f);
  FightUICommonPanel::EnableHPLock = false;
  auto hero = AppGlobal::m_MainPlayer;
  EXPECT_EQ(BattleLogicManager::Instance()->friendlyEntities, (BattleLogicManager::Entities{hero}));
  Scene()->CreateEnermy(2005, 300, false, false, 1);
  World::AdvanceFor(0.3f);
  ASSERT_TRUE(Scene()->curMonster);
  hero->mGlobalStrValue["struck"] = "1";  // the level has just asked for it to wait
  Scene()->curMonster->m_EntityGo->SetPosition(hero->GetPos() + Vector3{0, 0, 2});
  World::AdvanceFor(5);
  EXPECT_EQ(Scene()->curMonster->LockTarget(), hero);
  EXPECT_LT(Hero().Hp(), Hero().HpMax());
}

// A press on a row, a drag over the beach: five thornlings stand there, and "start" sets them on the enemy.
TEST_F(Sandbox, FormationsArePutDownByHandAndFight) {
  SendFoesAway();
  auto test = SceneObject::Create("test")->Add<MonsterTest>();
  test->IsDebug = true;
  test->parter = {2005};
  test->enemy = {2005};
  test->enemyGroup = 1;
  for (int frames = 0; frames < 200 && !GameUIRoots::Get<MonsterEmbattleScreen>(); frames++) World::Advance(0.02f);
  World::AdvanceFor(0.5f);
  auto screen = GameUIRoots::Get<MonsterEmbattleScreen>();
  ASSERT_TRUE(screen && screen->control);
  auto row = screen->control->MonsterGrid->object->GetBelow<MonsterEmbattleItemControl>();
  ASSERT_TRUE(row);
  // The beach point goes through the level's camera and the icon below through the one of the UI,
  // since both must become mouse positions on the screen.
  const Vector3 place = AppGlobal::MCamera()->WorldToScreenPoint({-3, 0, 6});
  ASSERT_EQ(::Hands::Obstacle(row->MonsterItemIcon), "");
  const Vector3 icon = EventCamera::Main()->WorldToScreenPoint(row->MonsterItemIcon->Position());
  Input::SetMousePosition({icon.x, icon.y});
  Input::SetMouseButton(0, true);
  World::Advance(0.02f);
  Input::SetMousePosition({place.x, place.y});
  World::AdvanceFor(0.2f);
  Input::SetMouseButton(0, false);
  World::AdvanceFor(0.5f);
  ASSERT_EQ(test->ParterEntitys.size(), 6u);
  // The name is row and column in cells 5 wide, counted from -20: z 6 gives 26 / 5, row 5, and x
  // -3 gives 17 / 5, column 3.
  EXPECT_TRUE(Scenes::FindRoot("5_3"));
  // Copied before the start, so fighters who fall can still be asked about; a false handle counts
  // as proof of the fight too.
  const auto fighters = test->ParterEntitys;
  const int32 health = fighters[0]->monsterInfo->Hp();
  ::Hands::Click(DebugGui::Find("start"));
  World::AdvanceFor(10);
  EXPECT_FALSE(GameUIRoots::Get<MonsterEmbattleScreen>());
  EXPECT_TRUE(std::ranges::any_of(fighters, [&](auto& one) { return !one || one->monsterInfo->Hp() < health; }));
}

// ---- Small tools

TEST(TestTools, ArrowsStandAtTheBorder) {
  struct Case {
    float angle, x, y;
  };
  // The border is a rectangle reaching 568 to the sides and 320 up and down. Its corner lies at
  // atan(320 / 568), about 29.396 degrees. At 135 degrees x and y are equal in size and y meets
  // its limit first, which gives -320, 320.
  for (auto& [angle, x, y] : {Case{0, 568, 0}, Case{29.396055f, 568, 320}, Case{90, 0, 320}, Case{-90, 0, -320},
                              Case{180, -568, 0}, Case{135, -320, 320}, Case{-45, 320, -320}}) {
    const Vector2 place = FightingIndicatorManager::BorderPoint(angle);
    EXPECT_NEAR(place.x, x, 0.1) << angle;
    EXPECT_NEAR(place.y, y, 0.1) << angle;
  }
}

TEST(TestTools, FormationsSnapIntoFreeCells) {
  World::Reset();
  auto hand = SceneObject::Create("hand")->Add<EmbattleHand>();
  struct Case {
    Vector3 place;
    const char* name;  // empty: refused
    Vector3 middle{};
  };
  // Cells are 5 wide and count from -20, z first: z 19.99 is row 7 and x -0.01 column 3, with the
  // middle at x -2.5, z 17.5. An x of 0 would be column 4 and a z of 20 row 8, and both are
  // refused. The place -1, 18 falls into 7_3 again, which the first team still holds, so the order
  // of the cases matters.
  for (auto& [place, name, middle] :
       {Case{{-0.01f, 1, 19.99f}, "7_3", {-2.5f, 1, 17.5f}}, Case{{0, 0, 0}, ""}, Case{{-5, 0, 20}, ""},
        Case{{-1, 0, 18}, ""}, Case{{-20, 0, -20}, "0_0", {-17.5f, 0, -17.5f}}}) {
    auto team = SceneObject::Create("");
    team->SetPosition(place);
    EXPECT_EQ(hand->FormalizePos(team), *name != 0);
    EXPECT_EQ(team->name, name);
    // A refused team stays where it was; a placed one goes to the cell's middle and keeps its
    // height.
    EXPECT_EQ(team->Position(), *name ? middle : place);
  }
}

TEST(TestTools, TheJoystickTurnsTheCamera) {
  struct Case {
    Vector2 joystick;
    int32 type;
    float value;
  };
  // The larger axis decides: -1, 0.5 turns sideways as type 2 with the sign of x. Type 1 takes y
  // with its sign reversed and also wins a tie, as 1, 1 shows.
  for (auto& [joystick, type, value] : {Case{{1, 0}, 2, 1}, Case{{-1, 0.5f}, 2, -1}, Case{{0, 1}, 1, -1},
                                        Case{{1, 1}, 1, -1}, Case{{0, -1}, 1, 1}, Case{{0, 0}, 0, 0}}) {
    int32 got = -1;
    EXPECT_EQ(TestBattle::GetMoveState(joystick, got), value);
    EXPECT_EQ(got, type);
  }
}

}  // namespace
