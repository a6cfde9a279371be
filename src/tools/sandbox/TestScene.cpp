/*
 * Builds a fight for test scenes step by step: the widgets' root first, then managers, a hero, and
 * foes or a second player. Prepare has to finish before the rest, as it waits for the game's start
 * and clears away an earlier hero. The steps meet in AppGlobal::m_MainPlayer, which the first
 * CreateHero fills and PlaceHero, fighting minds and moving monsters read. curMonster and
 * otherPlayer keep the latest of each for the routines that act on them later.
 */
#include "tools/sandbox/TestScene.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "app/StartUp.h"
#include "audio/SoundManager.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "content/ResourceManager.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "engine/ui/UIRoot.h"
#include "fx/EffectManager.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "player/ActorCtrl.h"
#include "player/ServerPoint.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/InputManager.h"
#include "player/moves/MoveControl.h"
#include "tools/FightingIndicatorManager.h"
#include "ui/GameUIRoots.h"
#include "ui/bars/HudTextManager.h"
#include "ui/bars/MonsterHpBarManager.h"

Routine TestScene::Prepare(Handle<TestScene> scene) {
  AWAIT(Until([] {
    // A scene without StartUp counts as started once loading is over.
    auto start = Scenes::FindComponent<StartUp>();
    return !Scenes::IsLoading() && (!start || start->isReady);
  }));
  // Otherwise leaving does nothing, and a pause doesn't stop the fight.
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVE;
  if (!GameUIRoots::Instance) {
    ResourceManager::Instance()->LoadResource("Prefab/UI/$CommonScreen/GameUIRoot.prefab",
                                              [](Shared<ResLoadParams>, Handle<Object> loaded) {
                                                auto top = loaded.As<SceneObject>()->Copy();
                                                top->name = "GameUIRoot";
                                                top->SetActive(true);
                                              });
    // The copy is made in a callback that may come later, and the next line needs the instance.
    AWAIT(Until([] { return static_cast<bool>(GameUIRoots::Instance); }));
  }
  scene->tempUIRoot = GameUIRoots::Instance->object;
  auto texts = SceneObject::Create("HUDRoot", scene->tempUIRoot);
  texts->ResetLocalPose();
  texts->Add<HUDRoot>();
  if (auto hero = Scenes::FindRoot("hero")) {  // of another test
    // It leaves the battle's entities before its object is destroyed, so that they don't keep one
    // that is gone.
    BattleLogicManager::Instance()->RemoveEntity(AppGlobal::m_MainPlayer);
    Destroy(hero);
  }
  EffectManager::Instance();
}

bool TestScene::TakeLevelOfScene(const std::string& name) {
  auto level = Scenes::FindRoot(name);
  if (!level) return false;
  XoqComplexLevelConfig::Instance()->levelManager = level->Get<XoqComplexLevelManager>();
  return true;
}

// Takes the first point of the group. Without points the hero goes to the camera's place, or stays
// where he is if elseAtCamera is false. The main player must exist by then.
void TestScene::PlaceHero(bool elseAtCamera) {
  auto points = XoqComplexLevelConfig::Instance()->GetGroupPosByID(1);
  if (points.empty() && !elseAtCamera) return;
  auto place = points.empty() ? AppGlobal::MainCamera() : points[0];
  auto hero = AppGlobal::m_MainPlayer->m_EntityGo;
  hero->SetPosition(place->Position());
  hero->SetForward(place->Forward());
}

void TestScene::CreateManagers(bool isNewJoystick) {
  MonsterHpBarManager::Instance();
  Guard("the joystick", [isNewJoystick] {
    auto input = InputManager::Instance();
    isNewJoystick ? input->LoadInputResourceNew() : input->LoadInputResource();
  });
  HudTextManager::Instance()->Init();
  BattleSceneManager::Instance();
  FightingIndicatorManager::Instance();
}

// Only the first hero made becomes the main player; a later one leaves that alone. A `loaded` that
// runs at once does so inside CreateActualModel, before InitTest and before the caller has the
// result, so it mustn't count on the level or on anything the caller sets afterwards.
Handle<EntityPlayerMain> TestScene::CreateHero(int32 job, int32 level, Action<Handle<EntityPlayerMain>> loaded) {
  auto hero = AppGlobal::ActiveGameWrold->Make<EntityPlayerMain>();
  if (!AppGlobal::m_MainPlayer) AppGlobal::m_MainPlayer = hero;  // `loaded` may run at once
  // Set before the model is asked for, or a load that ends at once would find no callback.
  hero->mInitCB = Action<Handle<SceneObject>, Handle<Object>>(this, [loaded, hero](auto, auto) { loaded(hero); });
  hero->CreateActualModel(job, 0, nullptr);
  hero->roleInfo->InitTest(level);
  return hero;
}

void TestScene::MakeSturdy(EntityPlayerMain& hero) {
  constexpr int32 kPoints = 1000000;
  auto role = hero.roleInfo.get();
  // The HP goes into the network data and into the unit itself, so that both say the same.
  role->RoleNetInfo().mutable_base_layer()->set_hp(kPoints);
  role->SetHp(kPoints);
  role->mpMax = role->mp = kPoints;
}

// Call it after the main hero has been made. Otherwise CreateHero would make this one the main
// player, and with `fights` its mind would get itself as the enemy. Without `fights` the mind
// still starts, but has no enemy.
void TestScene::CreateOtherPlayer(bool fights) {
  auto other = otherPlayer = CreateHero(1003, 1, {this, [fights](auto hero) {
                                                   auto mind = PlayerAIeditor::Create("PlayerAi");
                                                   mind->LoadXML("/data/xml/PlayerAI/PlayerAI_L3.xml");
                                                   mind->player = hero;
                                                   if (fights) mind->enermy = AppGlobal::m_MainPlayer;
                                                   mind->StartAI(false);
                                                   hero->playerAI = mind;
                                                   if (fights) mind->SetIsFighting(true);
                                                 }});
  MakeSturdy(*other);
  other->roleInfo->camp = UnitCamp::ENERMY;
  BattleLogicManager::Instance()->AddEntity(other);
}

// The mind is loaded and attached but not started here, unlike that of CreateOtherPlayer.
void TestScene::AddSearchingMind(Handle<EntityPlayerMain> hero) {
  auto mind = PlayerAIeditor::Create("SelfPlayerAi");
  mind->LoadXML("/data/xml/PlayerAI/SearchingRoad.xml");
  mind->player = hero;
  hero->playerAI = mind;
}

Handle<EntityMonsterNormal> TestScene::CreateMonster(const MonsterWish& wish) {
  auto monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->IsNetMonster = wish.isNetMonster;
  if (wish.isPreload) monster->Preload();
  // Nobody waits for the sound banks: the monster may be there before its sounds.
  StartRoutine(SoundManager::LoadBanks(DataManager::Instance()->GetMonsterSoundBankInfo(wish.id)));
  monster->CreateActualModel(wish.id);
  auto unit = monster->monsterInfo.get();
  unit->camp = UnitCamp::ENERMY;
  // An hp of 0, the default of a wish, keeps what the monster has from its own data.
  if (wish.hp > 0) {
    unit->RoleNetInfo().mutable_base_layer()->set_hp(wish.hp);
    unit->SetHp(wish.hp);
  }
  unit->grabType = wish.grabType;
  unit->BloodEnable = true;
  BattleLogicManager::Instance()->AddEntity(monster);
  if (wish.indicator) FightingIndicatorManager::Instance()->AddEntityIndicator(monster);
  return curMonster = monster;
}

// Called each frame, so isMoving keeps it from starting another routine while one still waits. A
// new wait begins only once the monster stands still.
void TestScene::MoveNetMonster() {
  if (isMoving || !curMonster || !curMonster->IsNetMonster || !curMonster->m_ActorCtrl) return;
  auto move = curMonster->m_ActorCtrl->_moveCtrl;
  if (move && move->moveType == MoveControl::MoveType::Stop) StartRoutine(MonsterMove(5));
}

Routine TestScene::MonsterMove(float delay) {
  isMoving = true;
  AWAIT(Seconds(delay));
  // Cleared before the checks below, or a monster lost during the wait would block all later
  // moves.
  isMoving = false;
  // Everything is read anew after the wait: a monster made meanwhile is the one that moves, and it
  // goes to where the hero is now, not to where he was when the wait began.
  if (!curMonster || !curMonster->m_ActorCtrl || !AppGlobal::m_MainPlayer) co_return;
  curMonster->m_ActorCtrl->_moveCtrl->ServerMove(
      {ServerPoint(curMonster->GetPos()), ServerPoint(AppGlobal::m_MainPlayer->GetPos())});
}

Routine TestScene::PlayerSuccess() {
  AWAIT(EndOfFrame());
  AppGlobal::m_MainPlayer->ForceChangeMotionState("SUCCESS");
}

// otherPlayer must exist and have its controller when the half second is over.
Routine TestScene::PlayOtherSkill2() {
  AWAIT(Seconds(0.5f));
  otherPlayer->m_ActorCtrl->skillUseCtrl->PlaySkillBlock();
}

// Only the number of parts decides about the third: "2005,500" gives id 2005, HP 500 and no
// network monster, "2005,500,0" gives the same as a network monster, and "2005" gives nothing.
std::optional<SpawnText> SpawnText::Read(const std::string& text) {
  auto parts = Split(text, ',');
  if (parts.size() < 2) return {};
  return SpawnText{Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]), parts.size() > 2};
}
