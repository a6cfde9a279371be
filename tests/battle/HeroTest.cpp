/*
 * Puts a player entity through its paces as a whole: motion states, animation speed, lock camera,
 * mount, leaving the world, auto-play, skill slots, healing and weapon models. A test usually
 * takes a hero from MakeHero, sets its fields or sends it events, and reads the outcome back from
 * the hero or the objects tied to it. Time is stepped by hand with World::Advance, so whatever
 * takes effect with a delay is checked after such a step. Some tests also write to statics that
 * outlive the hero, such as AppGlobal::m_MainPlayer and ResourceManager::makeMissing.
 */
#include "battle/action/XoqActionEventManager.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "content/ResourceManager.h"
#include "data/data_equip_resource.pb.h"
#include "data/data_role_init.pb.h"
#include "engine/animation/Animator.h"
#include "engine/scene/World.h"
#include "level/cameras/XoqVirtualLockCamera.h"
#include "player/BSSkillUseCtrl.h"
#include "player/MotionState.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/moves/MoveSpeedControl.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

class HeroTest : public BattleTest {};

TEST_F(HeroTest, StartsIdleAndKnowsWhoseItIs) {
  EntityPlayerMain hero;
  EXPECT_EQ(hero.CurrentMotionState, MotionState::IDLE);
  // Addresses are compared, not contents: GetUnitInfo has to hand out the very object that
  // roleInfo owns.
  EXPECT_EQ(hero.GetUnitInfo().Get(), hero.roleInfo.get());
  EXPECT_FALSE(hero.CrossFadeEnabled());  // no model
  EXPECT_TRUE(hero.IsSelfEntity());
  EXPECT_FALSE(hero.IsMirror());
  hero.bIsNetPlayer = true;
  EXPECT_FALSE(hero.IsSelfEntity());
  EXPECT_TRUE(hero.IsMirror());
  // Being a net player makes the hero a mirror, but a robot is exempt even with bIsNetPlayer still
  // set.
  hero.IsRobot = true;
  EXPECT_FALSE(hero.IsMirror());
}

TEST_F(HeroTest, EventsChangeItsState) {
  auto hero = MakeHero();
  EXPECT_FALSE(hero->ChangeMotionState(MotionState::IDLE));  // is there already
  // The forced change enters a state again where the plain one refuses, yet it too needs a state
  // that exists.
  EXPECT_TRUE(hero->ForceChangeMotionState(MotionState::IDLE));
  EXPECT_FALSE(hero->ForceChangeMotionState("ForceMove"));  // a name without a state

  hero->roleInfo->EnduranceLogic()->SetCurEndurance(1);
  hero->roleInfo->IsInSkillArea = true;
  hero->SendEvent(StateEventType::STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::Block);

  // A light press in the pursue window: the action goes on with it only if it is a light one.
  hero->SendEvent(StateEventType::STATE_PURSUE_ATTACK_AREA_START);
  hero->SendEvent(StateEventType::STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  // The heavy action does not match the light press, so the hero stays in Block. The press is not
  // used up by this: the light action that follows still finds it.
  hero->SendEvent(StateEventType::STATE_PURSUE_ATTACK_ACTION_START, {"HAttack,1"});
  EXPECT_EQ(hero->CurrentMotionState, MotionState::Block);
  hero->SendEvent(StateEventType::STATE_PURSUE_ATTACK_ACTION_START, {"LAttack,1"});
  EXPECT_EQ(hero->CurrentMotionState, MotionState::LATTACK);
  hero->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
}

TEST_F(HeroTest, ItsAnimationKeepsPaceWithIt) {
  auto hero = MakeHero();
  auto animator = hero->m_EntityGo->Add<Animator>();
  MoveSpeedControl::Create(hero.get());
  // A scale of 0.5 comes out as an animator speed of 1.5, so it is added to the normal speed of 1.
  hero->roleInfo->MoveSpeedScale = 0.5f;
  World::Advance(0.1f);
  EXPECT_EQ(animator->speed, 1.5f);
  // The removal is delayed by 200 milliseconds: 0.1 s later the speed is still 1.5, and after 0.3
  // s in all it is back at 1.
  MoveSpeedControl::Remove(hero.get(), 200);
  World::Advance(0.1f);
  EXPECT_EQ(animator->speed, 1.5f);
  World::AdvanceFor(0.2f);
  EXPECT_EQ(animator->speed, 1);
}

TEST_F(HeroTest, FollowsOneLockCamera) {
  auto hero = MakeHero();
  auto first = SceneObject::Create("first")->Add<XoqVirtualLockCamera>();
  auto second = SceneObject::Create("second")->Add<XoqVirtualLockCamera>();
  hero->SetLockCameraName(first, true);
  // Switching off a camera that is not the one followed changes nothing, so the first stays in
  // use.
  hero->SetLockCameraName(second, false);
  EXPECT_EQ(hero->LockCameraName(), "first");
  EXPECT_TRUE(hero->UseLockCamera);
  hero->SetLockCameraName(second, true);
  // Now second is the one followed, and switching it off clears both the name and the camera.
  hero->SetLockCameraName(second, false);
  EXPECT_EQ(hero->LockCameraName(), "");
  EXPECT_FALSE(hero->LockCamera);
}

TEST_F(HeroTest, SitsStraightOnItsMount) {
  auto hero = MakeHero();
  SceneObject::Create("Bip001", hero->m_EntityGoTemp)->SetLocalEulerAngles({0, 222.789f, 0});
  hero->HitPoint = "none";
  hero->RepairMotionForward();
  // The length of the difference is compared with a tolerance, as a turn by a fractional angle
  // does not give an exact unit vector.
  EXPECT_LT((hero->GetForward() - Vector3::right).Length(), 0.001f);
}

TEST_F(HeroTest, LeavesNothingBehind) {
  auto hero = MakeHero();
  // The handles are taken before the hero leaves. They turn false once their object is destroyed,
  // which is how the test sees that both are gone.
  Handle<SceneObject> model = hero->m_EntityGo, mind = SceneObject::Create("PlayerAi");
  hero->playerAI = mind->Add<PlayerAIeditor>();
  hero->OnLeaveWorld();
  World::Advance(0.02f);
  EXPECT_FALSE(model);
  EXPECT_FALSE(mind);
}

TEST_F(HeroTest, EveryMindStrikesForItsOwnHero) {
  auto own = MakeHero(), other = MakeHero();
  // The main player is deliberately not the one the mind plays for. A mind that struck through
  // AppGlobal::m_MainPlayer would move own out of IDLE.
  AppGlobal::m_MainPlayer = own.get();
  auto skills = other->m_ActorCtrl->bsSkillUseCtrl = other->m_ActorCtrl->Add<BSSkillUseCtrl>();
  skills->SetEntity(other.get());
  auto mind = PlayerAIeditor::Create("PlayerAi");
  mind->player = other.get();
  mind->ExcuteStateEvent(PlayerStateType::LIGHT_ATTACK);
  EXPECT_EQ(own->CurrentMotionState, MotionState::IDLE);
  EXPECT_EQ(other->CurrentMotionState, MotionState::LATTACK);
}

TEST_F(HeroTest, AMindLeavesWhoHasLeftTheFightAlive) {
  auto hero = MakeHero();
  auto ridden = MakeMonster(), left = MakeMonster();
  // Pointers to the unique_ptrs are listed because an initializer list would have to copy its
  // elements, which a unique_ptr forbids.
  for (auto* foe : {&ridden, &left}) BattleLogicManager::Instance()->AddEntity(foe->get());
  auto mind = PlayerAIeditor::Create("PlayerAi");
  mind->player = hero.get();
  mind->enermy = ridden.get();
  mind->StartAI(false);
  // This takes the monster out of the battle while ridden still owns it. It is neither null nor
  // dead, so a mind that tested for just those would hold on to it.
  BattleLogicManager::Instance()->RemoveEntity(ridden.get());
  mind->Update();
  EXPECT_NE(mind->enermy.Get(), ridden.get());
}

TEST_F(HeroTest, ASlotWithoutASkillDoesNothing) {
  auto hero = MakeHero();
  auto skills = hero->m_ActorCtrl->skillUseCtrl;
  // Magic and endurance are plentiful, so that the empty slot is the one reason left for a skill
  // not to start.
  hero->roleInfo->mp = 1000;
  hero->roleInfo->EnduranceLogic()->SetCurEndurance(100);
  // The three methods share one signature, so their member pointers fit one list and are called on
  // the same control.
  for (auto play : {&SkillUseCtrl::PlaySkillHurt, &SkillUseCtrl::PlaySkillGrab, &SkillUseCtrl::PlaySkillBlock}) {
    ((*skills).*play)();
    EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  }
  EXPECT_FALSE(skills->IsSkillHurtMpEnough());  // who plays by itself strikes instead
}

TEST_F(HeroTest, SoulsHealUpToTheMaximum) {
  auto hero = MakeHero(), giver = MakeHero();
  auto soul = SceneObject::Create("soul")->Add<XoqEmission>();
  auto kind = MakeShared<Data::XoqEmissionData>();
  kind->set_emissiontype(Data::SOUL_HP);
  soul->emissionData = kind;
  // Sets the health, lets one soul strike and returns the new health. The share comes as text in
  // param and is a percentage of the maximum of 1000.
  auto heal = [&](int32 hp, const char* percent) {
    hero->roleInfo->SetHp(hp);
    soul->param = percent;
    hero->BeHittedByEmission(giver.get(), soul);
    return hero->roleInfo->Hp();
  };
  EXPECT_EQ(heal(500, "30"), 800);
  // 30 percent of 1000 is 300, and 900 + 300 would be 1200: the maximum cuts it to 1000.
  EXPECT_EQ(heal(900, "30"), 1000);
  // Text that is not a number heals nothing and leaves the health as it was.
  EXPECT_EQ(heal(500, "x"), 500);
  giver->roleInfo->IsDie = true;  // it is the dead who leave souls
  EXPECT_EQ(heal(500, "30"), 800);
}

// Weapons of a status stay at their bone, hidden while another is shown, and are found again.
TEST_F(HeroTest, ChangesWeaponsWithItsStatus) {
  // The slot name must match the bone created below, and the ids 501 and 502 are what change
  // passes after the comma.
  Put<Data::RoleInit>("role_init", {"role_job: 1003 slot_weapon: 'hand'"});
  Put<Data::EquipResource>("equip_resource", {"id: 501 avatar_res_1001: 'arts/$weapon/sword.prefab'",
                                              "id: 502 avatar_res_1001: 'arts/$weapon/axe.prefab'"});
  // There are no bundles here: each model is made on the spot.
  ResourceManager::makeMissing = [](const std::string& path) {
    // The model is named after the last part of its path: 'arts/$weapon/sword.prefab' becomes
    // 'sword.prefab', the name that the checks expect.
    return SceneObject::CreateTemplate(path.substr(path.rfind('/') + 1));
  };
  ResourceManager::Instance()->Init();
  World::AdvanceFor(0.5f);
  XoqActionEventManager::roleActionDataDic["model"] = {};
  auto hero = MakeHero();
  auto hand = SceneObject::Create("hand", hero->m_EntityGoTemp);
  hero->roleInfo->CreateActionData("model", hero.get());
  auto shown = [&] {
    std::vector<std::string> names;
    // Hidden weapons are children of the bone as well, so just the active ones are listed.
    for (auto* weapon : hand->Children())
      if (weapon->ActiveSelf()) names.push_back(weapon->name);
    return names;
  };
  auto change = [&](const char* weapon, int32 from, int32 to) {
    hero->SwitchWeaponRole3ActualModel(kJob, weapon, 0, from, to, false);
    World::Advance(0.1f);
  };
  change("hand,501", 0, 1);
  EXPECT_EQ(shown(), std::vector<std::string>{"sword.prefab"});
  change("hand,502", 1, 2);
  EXPECT_EQ(shown(), std::vector<std::string>{"axe.prefab"});
  change("hand,501", 2, 1);
  EXPECT_EQ(shown(), std::vector<std::string>{"sword.prefab"});
  // Three changes leave two models: the last one showed the first sword again and did not make
  // another.
  EXPECT_EQ(hand->ChildCount(), 2u);
  // Both the hook and the table are static and would carry over into later tests.
  ResourceManager::makeMissing = nullptr;
  XoqActionEventManager::roleActionDataDic.clear();
}

}  // namespace
