/*
 * Three sandbox scenes put a hero into a level and let a developer create monsters and try out
 * actions by buttons and keys. Each starts a routine that waits for Prepare, creates the hero,
 * registers him as AppGlobal::m_MainPlayer and with the battle logic, and creates the managers.
 * What needs his loaded model waits for the callback given to CreateHero. Update runs from the
 * first frame, perhaps before the hero exists, so code that uses him there checks for him first.
 * The controls are drawn anew each frame, and their text fields edit the members that the buttons
 * then read.
 */
#include "tools/sandbox/TestBattle.h"

#include <charconv>
#include <cmath>

#include "app/AppGlobal.h"
#include "battle/action/AdditiveMove.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/scene/SceneInteractionManager.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "engine/input/Input.h"
#include "fx/AnimCtrl.h"
#include "lang/Console.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "level/cameras/SceneCfgManger.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/input/InputManager.h"
#include "player/moves/MoveControl.h"
#include "tools/DebugGui.h"
#include "tools/HeroMoveSimple.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

using Gui = DebugGui;

void TestBattle::Fields(FieldList& f) {
  f("sceneCfgName", sceneCfgName, Optional)("IsDebug", IsDebug, Optional);
  f("currentLevelID", currentLevelID, Optional)("jobid", jobid, Optional);
}

Routine TestBattle::InitData() {
  AWAIT(Prepare(this));
  AppGlobal::nLevelID = currentLevelID;
  // Must be known before the hero is created, because OnPlayerLoaded decides by it how he moves.
  hasLevel_ = TakeLevelOfScene(sceneCfgName);
  auto hero = CreateHero(jobid, 1, On<&TestBattle::OnPlayerLoaded>(this));
  MakeSturdy(*hero);
  hero->roleInfo->SetAnger(300);
  // OnPlayerLoaded finds the hero through this global, so the callback has to come after this
  // assignment.
  AppGlobal::m_MainPlayer = hero;
  BattleLogicManager::Instance()->AddEntity(hero);
  CreateManagers();
  if (IsDebug) GameUIRoots::Open<FightUICommonPanel>();
}

// Runs once the hero's model is there. The joystick step is guarded so that its failure is
// reported under that name and the steps after it still run.
void TestBattle::OnPlayerLoaded() {
  Guard("the hero's joystick", [] { InputManager::Instance()->SetMainRole(AppGlobal::m_MainPlayer); });
  // Only a hero without a level gets this mover, and with its actions switched off.
  if (!hasLevel_) AppGlobal::m_MainPlayer->m_EntityGo->Add<HeroMoveSimple>()->enabledAction = false;
  PlaceHero(false);
  SeperateSceneCfgManger::Instance()->InitHeroCameras();
}

void TestBattle::CreateEnermy(int32 rid, int32 hp, bool isNetMonster) {
  // The fourth value is the one that TestBattleNew fills with isPreload; it stays off here.
  CreateMonster({rid, hp, isNetMonster, false, UnitGrabType::BodyOne, false});
}

// The larger axis wins, and a tie goes to the vertical one. (0.8, -0.3) gives type 2 and 1; (0.2,
// 0.7) gives type 1 and -1, as the vertical sign is turned round; (0, 0) gives type 0 and 0.
float TestBattle::GetMoveState(Vector2 joystick, int32& type) {
  if (std::abs(joystick.x) > std::abs(joystick.y)) {
    type = 2;
    return joystick.x > 0 ? 1.0f : -1.0f;
  }
  type = joystick.y != 0;
  return joystick.y > 0 ? -1.0f : joystick.y < 0 ? 1.0f : 0.0f;
}

void TestBattle::TurnCamera() {
  // The hero and his controller come later than the first frames, so until then there is nothing
  // to turn by.
  if (!AppGlobal::m_MainPlayer || !AppGlobal::m_MainPlayer->m_ActorCtrl) return;
  auto move = AppGlobal::m_MainPlayer->m_ActorCtrl->_moveCtrl;
  if (!move || !move->BJoystickMove()) return;
  int32 type = 0;
  const float value = GetMoveState(move->nowDirect, type);
  // A joystick at rest has type 0 and sends nothing. Otherwise the level gets axis and direction
  // as text: (0.2, 0.7) sends "1" and "-1".
  if (type > 0)
    XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::FixedCameraRotate,
                                 {std::to_string(type), value > 0 ? "1" : "-1"});
}

void TestBattle::Update() {
  // Without IsDebug the joystick doesn't turn the camera either, and monsters of the net kind
  // aren't moved from here.
  if (!IsDebug) return;
  TurnCamera();
  MoveNetMonster();
  DrawControls();
}

void TestBattle::DrawControls() {
  Gui::TextField(Rect{150, 0, 150, 25}, monsterString);
  // The text holds id and hit points, as in "2005,1000000". If it can't be read, the click creates
  // nothing.
  if (Gui::Button(Rect{0, 0, 150, 50}, "create Enermy"))
    if (auto monster = SpawnText::Read(monsterString)) CreateEnermy(monster->id, monster->hp, monster->isNetMonster);
  if (Gui::Button(Rect{0, 50, 150, 50}, "Other Player")) CreateOtherPlayer(false);
  Gui::TextField(Rect{150, 150, 150, 25}, animName);
  if (Gui::Button(Rect{0, 150, 150, 50}, "PlayHeroAnim")) SceneInteractionManager::Instance()->PlayAnim(animName);
}

// ---- States of monsters

void TestChangeMonsterState::Fields(FieldList& f) {
  f("monsterId", monsterId, Optional)("stateName", stateName, Optional);
}

Routine TestChangeMonsterState::Run() {
  AWAIT(Prepare(this));
  // The callback reads the global hero, which is set only below, so it must not come before
  // CreateHero has returned.
  auto hero =
      CreateHero(1003, 1, {this, [](auto) {
                   Guard("the hero's joystick", [] { InputManager::Instance()->SetMainRole(AppGlobal::m_MainPlayer); });
                   SeperateSceneCfgManger::Instance()->InitHeroCameras();
                 }});
  MakeSturdy(*hero);
  hero->roleInfo->SetAnger(300);
  AppGlobal::m_MainPlayer = hero;
  BattleLogicManager::Instance()->AddEntity(hero);
  // The result is dropped, since nothing in this scene depends on whether a level was found.
  TakeLevelOfScene("New XoqComplexLevelManager");
  CreateManagers();
}

void TestChangeMonsterState::CreateEnermy(int32 rid, int32 hp) {
  auto monster = CreateMonster({rid, hp, false, false, UnitGrabType::BodyOne, false});
  // The monster appears on the hero's spot, facing the same way. Without a root object named
  // "hero" it stays where CreateMonster has put it.
  if (auto hero = Scenes::FindRoot("hero")) monster->setPosition(hero->Position(), hero->Forward());
}

void TestChangeMonsterState::Update() {
  Gui::TextField(Rect{150, 0, 150, 30}, monsterId);
  if (Gui::Button(Rect{0, 0, 150, 30}, "create monster")) {
    int32 id = 0;
    const char* end = monsterId.data() + monsterId.size();
    // The whole text has to be a number. "2004x" would read as 2004 but stops before the end, so
    // it is refused, as are an empty text and a number too large for int32.
    if (auto read = std::from_chars(monsterId.data(), end, id); read.ec == std::errc() && read.ptr == end)
      CreateEnermy(id, 1000000);
    else
      Console::Error("There is no such monster: " + monsterId);
  }
  // The button comes first in the condition so that it is drawn even while there is no monster;
  // the click then does nothing.
  if (Gui::Button(Rect{350, 0, 150, 30}, "Change State") && curMonster) curMonster->ChangeState(stateName);
  Gui::TextField(Rect{500, 0, 150, 30}, stateName);
  if (curMonster) Gui::Box(Rect{680, 10, 150, 30}, "当前状态：" + curMonster->GetCurStateName());
  ReadKeys();
}

// The first that goes down in a frame acts alone.
void TestChangeMonsterState::ReadKeys() {
  if (!AppGlobal::m_MainPlayer || !AppGlobal::m_MainPlayer->m_ActorCtrl) return;
  auto actor = AppGlobal::m_MainPlayer->m_ActorCtrl;
  auto skills = actor->skillUseCtrl;
  // The order of the branches is the order of precedence: i, k, l, q, j, h. If j and h go down in
  // the same frame, only the light attack starts.
  if (Input::GetKeyDown('i'))
    skills->PlaySkillGrab();
  else if (Input::GetKeyDown('k'))
    skills->PlaySkillBlock();
  else if (Input::GetKeyDown('l'))
    skills->PlaySkillHurt();
  else if (Input::GetKeyDown('q'))
    actor->additiveMove->StartMove(10, 90, false, false, 0);
  else if (Input::GetKeyDown('j'))
    skills->PlayLightAttack();
  else if (Input::GetKeyDown('h'))
    skills->PlayHeavyAttack();
}

// ---- Actions

void TestBattleForAction::Fields(FieldList& f) {
  f("sceneCfgName", sceneCfgName, Optional)("IsDebug", IsDebug, Optional);
  f("currentLevelID", currentLevelID, Optional)("jobid", jobid, Optional);
  f("monsterString", monsterString, Optional)("animName", animName, Optional);
}

Routine TestBattleForAction::Run() {
  AWAIT(Prepare(this));
  auto net = Store();
  // Level and instance go into the store before the hero is created, so that whatever reads them
  // from then on finds them set.
  net->RoleBaseInfo->set_level(100);
  AppGlobal::nLevelID = currentLevelID;
  net->SetInstEnterId(1016);
  hasLevel_ = TakeLevelOfScene(sceneCfgName);
  auto hero = CreateHero(jobid, 1, On<&TestBattleForAction::OnPlayerLoaded>(this));
  MakeSturdy(*hero);
  hero->roleInfo->SetAnger(300);
  AppGlobal::m_MainPlayer = hero;
  BattleLogicManager::Instance()->AddEntity(hero);
  CreateManagers();
  GameUIRoots::Open<FightUICommonPanel>();
}

void TestBattleForAction::OnPlayerLoaded() {
  auto hero = AppGlobal::m_MainPlayer;
  // The steps capture the local hero by reference, which relies on Guard running them before it
  // returns.
  Guard("the hero's joystick", [&] { InputManager::Instance()->SetMainRole(hero); });
  Guard("the hero's mind", [&] { AddSearchingMind(hero); });
  if (!hasLevel_) hero->m_EntityGo->Add<HeroMoveSimple>()->enabledAction = false;
  PlaceHero(false);
  SeperateSceneCfgManger::Instance()->InitHeroCameras();
}

void TestBattleForAction::Update() {
  static constexpr std::pair<int32, Vector3> kWays[] = {
      {'a', {-1, 0, 0}}, {'w', {0, 0, 1}}, {'d', {1, 0, 0}}, {'s', {0, 0, -1}}};
  // Walking stands before the IsDebug check, so it works without the controls. Only the first held
  // key of the table counts: a and w together move along a alone. A step is 0.02 * 5.5 = 0.11 per
  // frame, however long the frame takes.
  if (auto hero = AppGlobal::m_MainPlayer; hero && hero->m_EntityGo)
    for (auto& [key, way] : kWays)
      if (Input::GetKey(key)) {
        hero->m_EntityGo->Translate(way * (0.02f * 5.5f));
        break;
      }
  if (!IsDebug) return;
  MoveNetMonster();
  DrawControls();
}

void TestBattleForAction::DrawControls() {
  Gui::TextField(Rect{150, 0, 150, 25}, monsterString);
  if (Gui::Button(Rect{0, 0, 150, 50}, "create Enermy"))
    if (auto monster = SpawnText::Read(monsterString))
      CreateMonster({monster->id, monster->hp, monster->isNetMonster, false, UnitGrabType::BodyOne});
  Gui::TextField(Rect{150, 175, 150, 25}, animName);
  // The button is asked first so that it is drawn even before the hero exists.
  if (!Gui::Button(Rect{0, 150, 150, 50}, "PlayHeroAnim") || !AppGlobal::m_MainPlayer) return;
  auto anim = AppGlobal::m_MainPlayer->m_ActorCtrl->m_AnimCtrl;
  // Has to be off before Play to count for this call, and it stays off afterwards.
  anim->m_isCrossFadeEnableSelf = false;
  anim->Play(animName, 0);
}
