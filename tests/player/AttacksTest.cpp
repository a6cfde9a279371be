/*
 * Drives the hero's states with the events that buttons and animations would send, and reads the
 * state, the animation's name and the cost. The tests open and close the input windows by hand and
 * pass time through Play or the world's clock. The skills come from small tables, the endurance
 * from a bar shared by the hero and the panel, and the main player and the panel are registered
 * globally before a test begins.
 */
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/SkillLinkSystem.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_link.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "engine/scene/World.h"
#include "features/quests/QuestNetInfo.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/moves/MoveControl.h"
#include "player/states/PlayerStateHAttack.h"
#include "tests/battle/Battle.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonControl.h"
#include "ui/fight/FightUICommonPanel.h"

using enum StateEventType;

namespace {

// A hero with two light attacks, a long one, and the combat panel that pays for them.
class AttacksTest : public BattleTest {
 protected:
  AttacksTest() {
    // Light attacks have rows for the combo values 1 and 2 but none for 3, so a third press starts
    // over. The long attack stands under 100 with its own trigger type.
    Put<Data::SkillCombo>("skill_combo", {"id: 1001 job: 1003 combo_value: '1' trigger_type: 1 skill_id: 11",
                                          "id: 1002 job: 1003 combo_value: '2' trigger_type: 1 skill_id: 12",
                                          "id: 1003 job: 1003 combo_value: '100' trigger_type: 3 skill_id: 13"});
    Put<Data::SkillUpgrade>("skill_upgrade", {"id: 11 level: 1 actions: 'slash' sp_expend: 5",
                                              "id: 12 level: 1 actions: 'cut' sp_expend: 10",
                                              "id: 13 level: 1 actions: 'thrust,twist' skill_type: 8"});
    Put<Data::SkillLink>("skill_link", {"roleId: 1003"});
    data->loadSkillUpgradeData();
    hero = MakeHero();
    role = hero->roleInfo.get();
    role->InitRole3ComboSkill(0);
    role->EnduranceLogic()->SetCurEndurance(50);
    hero->m_ActorCtrl->_moveCtrl = hero->m_ActorCtrl->Add<MoveControl>();
    AppGlobal::m_MainPlayer = hero.get();
    auto bar = SceneObject::Create("bar")->Add<EnduranceView>();
    bar->UnitInfo = role.Get();
    bar->EnduranceLogic = role->ThisEnduranceSys().Get();
    panel.RoleEnduranceView = bar;
    hero->BindEnduranceView(bar);
    GameUIRoots::Put(panel);
  }

  const std::string& Playing() const { return hero->m_ActorCtrl->m_AnimCtrl->NowAnimName(); }
  int32 Combo() const { return hero->fsmMotion->comboController.CurrComboValue(); }
  std::string Play(float seconds) {
    // The world's clock goes first, so that the hero's update already sees the time that has
    // passed.
    World::Advance(seconds);
    hero->Update();
    return Playing();
  }

  // Declared before role and panel and so destroyed after them, since role and the panel's bar
  // refer to what he holds.
  std::unique_ptr<EntityPlayerMain> hero;
  Ptr<UnitRoleInfo> role;
  FightUICommonPanel panel;
};

TEST_F(AttacksTest, LightOnesMakeACombo) {
  auto press = [&] { hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS); };
  press();
  EXPECT_EQ(hero->CurrentMotionState, MotionState::LATTACK);
  EXPECT_EQ(Playing(), "slash");
  EXPECT_EQ(panel.RoleEnduranceView->LastCostEndurance(), 5);

  press();  // too early to count
  // From here a press is remembered, but the running attack goes on until a later event lets the
  // following one in.
  hero->SendEvent(STATE_ACTION_EVENT_WAITINPUT_START);
  EXPECT_EQ(Play(0.1f), "slash");
  press();
  EXPECT_EQ(Play(0.1f), "slash");
  hero->SendEvent(STATE_ACTION_EVENT_WAITINPUT_IMME);
  EXPECT_EQ(Play(0.1f), "cut");
  EXPECT_EQ(Combo(), 2);

  // After this event a press acts without waiting for another: combo 3 has no row, and the count
  // falls back to 1.
  hero->SendEvent(STATE_ACTION_EVENT_WAITINPUT_FINISH);
  press();
  EXPECT_EQ(Play(0.1f), "slash");  // there is no third: from the beginning
  EXPECT_EQ(Combo(), 1);
  hero->SendEvent(STATE_EVENT_ANIMATION_PLAY_END);
  EXPECT_EQ(Combo(), 0);

  // Without endurance the attack isn't begun, and he stays idle.
  role->EnduranceLogic()->SetCurEndurance(0);
  press();
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
}

TEST_F(AttacksTest, ALongOneHasASecondAction) {
  hero->SendEvent(STATE_EVENT_LONG_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::LongAttack);
  EXPECT_EQ(Playing(), "thrust");
  // The second press takes the next name of thrust,twist within the same skill.
  hero->SendEvent(STATE_EVENT_LONG_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(Playing(), "twist");
  hero->SendEvent(FSM_EVENT_NORMAL_DODGE);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::ROLL);
}

// Also without the panel's choice, as tutorials press.
TEST_F(AttacksTest, HeavyOnesFollowTheirChain) {
  auto& chains = *role->SkillLinkLogic();
  chains.Init(kJob, {}, 0, hero.get(), {{1, 4000}});
  // Chain 1 offers skill 11 and then 12, so the presses below play slash and cut, and a third
  // finds nothing left.
  chains.LinkSkillLst[1] = {{1, 11}, {2, 12}};
  for (auto* animation : {"slash", "cut"}) {
    hero->SendEvent(STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::HATTACK);
    EXPECT_EQ(Playing(), animation);
    hero->SendEvent(STATE_EVENT_ANIMATION_PLAY_END);
  }
  hero->SendEvent(STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);  // it cools down
}

// Heavy, heavy, light, where the chain has but one left.
TEST_F(AttacksTest, AHeavyPressTooManyKeepsNoLightOneAway) {
  auto& chains = *role->SkillLinkLogic();
  chains.Init(kJob, {}, 0, hero.get(), {{1, 4000}});
  chains.LinkSkillLst[1] = {{1, 11}};
  hero->SendEvent(STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS);
  World::Advance(0.02f);
  // Queues a heavy press by hand. The chain's only skill is already used, so this press can't be
  // served and must give way to the light one.
  hero->fsmMotion->presses.AddPreList(PreInPutKey::PreKeyState::HAtk);
  hero->SendEvent(STATE_PURSUE_ATTACK_AREA_START);
  hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  hero->SendEvent(STATE_PURSUE_ATTACK_ACTION_START, {"LAttack,1"});
  EXPECT_EQ(hero->CurrentMotionState, MotionState::LATTACK);
}

// The button for light ones is held meanwhile, and the first heavy one lets them cut in at its end.
TEST_F(AttacksTest, TheSecondHeavyOneIsntCutShortAsItBegins) {
  auto& chains = *role->SkillLinkLogic();
  chains.Init(kJob, {}, 0, hero.get(), {{1, 4000}});
  chains.LinkSkillLst[1] = {{1, 11}, {2, 12}};
  hero->SendEvent(STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS);
  // The second attack starts in the same state at the same moment, and the flag set next stands
  // for what the first one left behind.
  hero->ForceChangeMotionState(MotionState::HATTACK);
  role->IsInAttackArea = true;
  hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::HATTACK);
  // A moment later the same press is accepted, so only the very start is protected.
  World::Advance(0.02f);
  hero->SendEvent(STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::LATTACK);
}

// Held from one step to the next, until it is let go or there are no more.
TEST_F(AttacksTest, HeavyOnesAreCharged) {
  panel.Vanish();
  auto start = [&] {
    hero->ForceChangeMotionState(MotionState::HATTACK);
    // Each step holds its seconds, the animation while charging and the one on release. The start
    // event adds a step before them, 0.25 seconds long, whose release is stumble. So glow begins
    // at 0.25 and blaze at 0.75, and at 1.5 smash comes without a release.
    PlayerStateHAttack::Of(*hero).chargeAnim = {"0.5,glow,strike", "0.75,blaze,smash"};
    hero->SendEvent(STATE_CHARGE_START, {"0.25,stumble"});
  };
  start();
  hero->SendEvent(STATE_CHARGE_END);
  EXPECT_EQ(Playing(), "stumble");

  start();
  EXPECT_EQ(Play(0.25f), "glow");
  EXPECT_EQ(Play(0.25f), "glow");
  hero->SendEvent(STATE_CHARGE_END);
  EXPECT_EQ(Playing(), "strike");

  start();
  EXPECT_EQ(Play(0.25f), "glow");
  EXPECT_EQ(Play(0.5f), "blaze");
  EXPECT_TRUE(hero->AllowChargeStatus);
  EXPECT_EQ(Play(0.75f), "smash");
  EXPECT_FALSE(hero->AllowChargeStatus);
}

TEST_F(AttacksTest, HeavyOnesHitAgain) {
  panel.Vanish();
  hero->ForceChangeMotionState(MotionState::HATTACK);
  PlayerStateHAttack::Of(*hero).chargeAnim = {"0.5,second", "0.25,third"};
  hero->SendEvent(STATE_DOUBLEHIT_START, {""});
  // The press is only noted: second hasn't begun at 0.5 seconds but is playing at 1.0.
  hero->SendEvent(STATE_DOUBLEHIT_RUNING);
  EXPECT_NE(Play(0.5f), "second");  // when the window closes
  Play(0.25f);
  EXPECT_EQ(Play(0.25f), "second");
  hero->SendEvent(STATE_DOUBLEHIT_RUNING);
  Play(0.25f);
  EXPECT_EQ(Play(0.25f), "third");
  hero->SendEvent(STATE_DOUBLEHIT_RUNING);  // that was all
  Play(0.25f);
  EXPECT_EQ(Play(0.25f), "third");
  // The end of the attack clears the flag and the list, so no follow-up is left for the next heavy
  // one.
  hero->SendEvent(STATE_EVENT_ANIMATION_PLAY_END);
  EXPECT_FALSE(hero->AllowDoubelHit);
  EXPECT_TRUE(PlayerStateHAttack::Of(*hero).chargeAnim.empty());
}

TEST_F(AttacksTest, AnotherHeroStrikesWithoutThePlayersPanelAndDeeds) {
  auto own = MakeHero();
  // The fixture's hero, who holds the chain, is no longer the main player from here on.
  AppGlobal::m_MainPlayer = own.get();
  auto& chains = *role->SkillLinkLogic();
  chains.Init(kJob, {}, 0, hero.get(), {});
  chains.LinkSkillLst[1] = {{1, 11}};
  hero->ThisSkillId = 11;  // as its own game has told
  // The counter is static, so it is compared with its value from before.
  const int32 dodges = QuestNetInfo::dodgeCount;
  hero->SendEvent(STATE_EVENT_HEAVY_ATTACK_BUTTON_PRESS);
  EXPECT_EQ(Playing(), "slash");
  PlayerStateHAttack::Of(*hero).chargeAnim = {"0.5,second"};
  hero->SendEvent(STATE_DOUBLEHIT_START, {""});  // the panel here has nothing to show it with
  hero->SendEvent(STATE_DOUBLEHIT_RUNING);
  for (int32 i = 0; i < 3; i++) Play(0.25f);
  EXPECT_EQ(Play(0.25f), "second");
  hero->m_ActorCtrl->skillUseCtrl->PlayDodge();
  EXPECT_EQ(QuestNetInfo::dodgeCount, dodges);
}

}  // namespace
