// An attack from its file to the hit, with the heroes and monsters that the game starts with.
#include "battle/action/AdditiveMove.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/HitReaction.h"
#include "content/ResourceManager.h"
#include "engine/animation/Animator.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/World.h"
#include "net/NetDataMgr.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "player/moves/RootControl.h"
#include "tests/StarterContent.h"
#include "tests/battle/Battle.h"

namespace {

constexpr int32 kThornling = 2005;

// Puts a hero at the origin and a thornling 2 ahead of him, both with their action files. Tests
// either feed the time of an animation in by hand or let the animator do it.
class StarterAttackTest : public StarterContent, protected Fighters {
 protected:
  void SetUp() override {
    // The base goes first, as the units and action files below come from its content.
    StarterContent::SetUp();
    Store()->SetInstEnterId(1011);
    BattleLogicManager::Instance()->InstMonsterLevel = 1;
    BattleSceneManager::Instance()->GoTo(LevelStage::Running);

    hero = MakeHero();
    // No model is loaded here, so the bones are bare nodes below the entity's object.
    SceneObject::Create("Bip001", hero->m_EntityGo)->localPosition = {0, 1, 0};
    hero->m_ActorCtrl->_moveCtrl = hero->m_EntityGo->Add<MoveControl>();
    hero->roleInfo->CreateActionData("role_1003", hero.get());
    monster = MakeMonster(kThornling);
    SceneObject::Create("Bip001", monster->m_EntityGo)->localPosition = {0, 1, 0};
    SceneObject::Create("Bip001 Spine", monster->m_EntityGo);
    monster->monsterInfo->CreateActionData("thornling", monster.get());
    monster->m_EntityGo->SetPosition({0, 0, 2});
    AppGlobal::m_MainPlayer = hero.get();
    BattleLogicManager::Instance()->AddEntity(hero.get());
    BattleLogicManager::Instance()->AddEntity(monster.get());
  }
  // Runs before the members are destroyed, so the manager lets go of both entities while they
  // still exist.
  void TearDown() override { BattleLogicManager::Instance()->Clear(); }

  // Loading finishes while the world runs. After 50 steps, one second, it gives up and returns an
  // empty handle, so a missing asset fails the test instead of hanging it.
  static Handle<AnimatorController> Controller(const std::string& path) {
    Handle<AnimatorController> controller;
    ResourceManager::Instance()->LoadResource(
        path, [&](Shared<ResLoadParams>, Handle<Object> loaded) { controller = loaded.As<AnimatorController>(); },
        nullptr, AssetKind::Controller);
    for (int i = 0; i < 50 && !controller; i++) World::Advance(0.02f);
    return controller;
  }

  // The time goes by reference, so the next call continues where this one stopped. It is a share
  // of the animation, not seconds. The event has to come before UpdateHurts, which settles the
  // hits it caused.
  int32 HitsUntil(float& time, float until) {  // what the monster loses meanwhile
    const int32 before = monster->monsterInfo->Hp();
    for (; time < until; time += 0.02f) {
      hero->UpdateAnimEvent("attack01", time);
      BattleLogicManager::Instance()->UpdateHurts();
    }
    return before - monster->monsterInfo->Hp();
  }

  std::unique_ptr<EntityPlayerMain> hero;
  std::unique_ptr<EntityMonsterNormal> monster;
};

TEST_F(StarterAttackTest, HitsOnceWhileItsAreaIsOpen) {
  // The area is open from 0.3 to 0.5 of the animation. The first call stops short of that, the
  // second steps into it and hits, and the third goes on through the open area without hitting
  // again. The second round shows that ResetAnimEvent makes the attack ready to hit once more.
  for (int round = 0; round < 2; round++) {
    float time = 0;
    EXPECT_EQ(HitsUntil(time, 0.29f), 0);
    EXPECT_TRUE(hero->m_EntityGo->Get<RootControl>());
    EXPECT_TRUE(hero->AttackAreaPoints.empty());
    EXPECT_GT(HitsUntil(time, 0.33f), 0);
    EXPECT_TRUE(monster->m_EntityGo->Get<HitReaction>()->InProgress());  // it gives way
    EXPECT_EQ(hero->AttackAreaPoints.size(), 1u);
    EXPECT_EQ(HitsUntil(time, 0.6f), 0);
    EXPECT_TRUE(hero->AttackAreaPoints.empty());
    hero->ResetAnimEvent("attack01");
    EXPECT_FALSE(hero->m_EntityGo->Get<RootControl>());
  }

  // An attack that is just a performance runs through its whole time without hurting.
  hero->isSkillPerformance = true;
  float time = 0;
  EXPECT_EQ(HitsUntil(time, 1), 0);
}

TEST_F(StarterAttackTest, CarriesTheHeroUpToAFoeWhoIsNearlyInReach) {
  auto move = hero->m_ActorCtrl->additiveMove = hero->m_EntityGo->Add<AdditiveMove>();
  move->SetEntity(hero.get());
  // From 4 away the hero is carried close enough to hit; 6 is too far.
  for (auto [distance, isHit] : {std::pair(4.0f, true), std::pair(6.0f, false)}) {
    hero->m_EntityGo->SetPosition({});
    monster->m_EntityGo->SetPosition({0, 0, distance});
    const int32 before = monster->monsterInfo->Hp();
    // HitsUntil won't do here: the world has to advance as well, or AdditiveMove would not carry
    // him.
    for (float time = 0; time < 0.6f; time += 0.02f) {
      hero->UpdateAnimEvent("attack01", time);
      World::Advance(0.02f);
      BattleLogicManager::Instance()->UpdateHurts();
    }
    hero->ResetAnimEvent("attack01");
    EXPECT_EQ(monster->monsterInfo->Hp() < before, isHit) << distance;
  }
}

// The same, driven by the animation of the hero's own model.
TEST_F(StarterAttackTest, TheAnimationDrivesTheAttack) {
  auto anim = hero->m_ActorCtrl->m_AnimCtrl;
  anim->Add<Animator>()->controller = Controller("arts/character/role/$role03/role03.controller");
  anim->InitCtrl(hero.get());
  // These are the two calls that the other tests make by hand; here the animator's state decides
  // when they come.
  anim->mecanimStateUpdate.Add(On<&EntityPlayerMain::UpdateAnimEvent>(hero.get()));
  anim->mecanimStateReset.Add(On<&EntityPlayerMain::ResetAnimEvent>(hero.get()));

  for (int round = 0; round < 2; round++) {
    hero->CurrentMotionState = MotionState::LATTACK;
    anim->Play("attack01");  // 0.6 s
    EXPECT_TRUE(anim->BInAtkStatus());
    const int32 before = monster->monsterInfo->Hp();
    // 0 stands for not yet, so the first opening and the first closing after it are kept.
    float openedAt = 0, closedAt = 0;
    for (float time = 0.02f; time < 0.58f; time += 0.02f) {
      World::Advance(0.02f);
      BattleLogicManager::Instance()->UpdateHurts();
      const bool isOpen = !hero->AttackAreaPoints.empty();
      if (isOpen && openedAt == 0) openedAt = time;
      if (!isOpen && openedAt > 0 && closedAt == 0) closedAt = time;
    }
    // The area should open at 0.18 s and close at 0.3 s. Three steps of 0.02 s are allowed for the
    // delay, and a little for rounding.
    constexpr float kSteps = 0.061f;  // until the animation shows, and until its time is looked at
    EXPECT_NEAR(openedAt, 0.3f * 0.6f, kSteps);
    EXPECT_NEAR(closedAt, 0.5f * 0.6f, kSteps);
    EXPECT_LT(monster->monsterInfo->Hp(), before);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::LATTACK);
    // The loop above covered 0.56 s; these steps bring it to 0.72 s, past the end of the
    // animation.
    for (int i = 0; i < 8; i++) World::Advance(0.02f);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);  // the animation has ended
  }
}

TEST_F(StarterAttackTest, MonstersStrikeBackAndWalkBySpeedOfTheirAction) {
  auto move = monster->m_ActorCtrl->additiveMove = monster->m_EntityGo->Add<AdditiveMove>();
  move->SetEntity(monster.get());
  monster->CheckFloor = false;
  monster->m_EntityGo->SetForward(Vector3::back);
  // A single event sets the speed, which then lasts until the reset. Ten steps are 0.2 s at speed
  // 3, towards -z because the monster faces back.
  monster->UpdateAnimEvent("walk", 0);
  for (int i = 0; i < 10; i++) World::Advance(0.02f);
  EXPECT_NEAR(monster->GetPos().z, 2 - 0.2f * 3 * monster->monsterInfo->CurrentMoveSpeedScale(), 0.001f);
  EXPECT_EQ(monster->monsterInfo->RotateSpeed, 180);
  monster->ResetAnimEvent("walk");
  const Vector3 place = monster->GetPos();
  World::Advance(0.02f);
  // After the reset not even one step may move it further.
  EXPECT_EQ(monster->GetPos(), place);

  const int32 before = hero->roleInfo->Hp();
  // It has walked towards the hero and still faces him, so its strike reaches him.
  for (float time = 0; time < 1; time += 0.02f) {
    monster->UpdateAnimEvent("attack01", time);
    BattleLogicManager::Instance()->UpdateHurts();
  }
  EXPECT_LT(hero->roleInfo->Hp(), before);

  monster->UseAI("thornling");
  monster->SetLockTarget(hero.get());
  for (auto* one : {hero->m_EntityGo.Get(), monster->m_EntityGo.Get()}) one->GetOrAdd<CharacterController>();
  for (auto [away, movement] : {std::pair{2.0f, "walk"}, {1.0f, "standby"}}) {  // who stands before him doesn't walk
    // Leaving the chase first makes the next ChangeState enter it anew, from the new distance. 2
    // away is far enough to walk, 1 is not.
    monster->ChangeState("standby");
    monster->m_EntityGo->SetPosition({0, 0, away});
    monster->ChangeState("chase");
    EXPECT_EQ(monster->CurAnimCtrl()->NowAnimName(), movement) << away;
  }

  monster->ChangeState("ready");
  // No hit is dealt here, so both signs of death are set by hand.
  hero->roleInfo->SetHp(0);
  hero->roleInfo->IsDie = true;
  // The state machine is driven by hand for 0.4 s, in which it has to notice that its target is
  // dead and leave ready.
  for (int i = 0; i < 20; i++) {
    World::Advance(0.02f);
    monster->UpdateXMLFSM();
  }
  EXPECT_EQ(monster->GetCurStateName(), "standby");  // nobody strikes the fallen
}

}  // namespace
