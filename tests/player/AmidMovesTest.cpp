/*
 * Interrupts the hero in the middle of a move, by a change of style, death, a final skill or a
 * page, and checks that nothing of the old move stays behind. The tests act at a chosen moment,
 * advance the world and then look at his state, so the lengths of time are part of each scenario.
 * The fixture first lets the world settle and sends the foes away.
 */
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "engine/input/Input.h"
#include "engine/render/ParticleSystem.h"
#include "engine/ui/Hands.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/QTEManager.h"
#include "tests/tools/Sandbox.h"

namespace {

class AmidMoves : public Sandbox {
 protected:
  void SetUp() override {
    Sandbox::SetUp();
    World::AdvanceFor(1.5f);
    SendFoesAway();
  }
};

TEST_F(AmidMoves, WhatARollOpensEndsWithHisStyle) {
  auto hero = AppGlobal::m_MainPlayer;
  Hands::Press(Keys::Space);
  World::AdvanceFor(0.2f);
  ASSERT_TRUE(Hero().IsInvincible);
  hero->fashionInfo = MakeShared<LoadFashionInfo>();
  // The change comes while the roll is under way, so ending the invincibility can't be left to the
  // roll's own end.
  hero->SwitchActualModelByTest(hero->roleInfo->property_id, 1);
  World::AdvanceFor(3);
  EXPECT_FALSE(Hero().IsInvincible);
}

TEST_F(AmidMoves, WhoDiesAsHeChangesHisStyleStaysDown) {
  auto hero = AppGlobal::m_MainPlayer;
  int32 style = 0;
  for (const char* state : {MotionState::IDLE, MotionState::GHOST_GOD_SKILL}) {  // he calls his spirit to the end
    SCOPED_TRACE(state);
    // The round before left him dead, so life and flag are restored first.
    Hero().SetHp(Hero().HpMax());
    Hero().IsDie = false;
    hero->ForceChangeMotionState(state, {0});
    hero->SwitchActualModelByTest(hero->roleInfo->property_id, style = 1 - style);
    Hero().SetHp(0);
    Hero().IsDie = true;
    hero->SendEvent(StateEventType::FSM_EVENT_DIE);
    World::AdvanceFor(0.5f);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::DEAD);
    EXPECT_EQ(hero->m_ActorCtrl->m_AnimCtrl->NowAnimName(), "die");
  }
}

TEST_F(AmidMoves, FireLeavesHimOnceItIsOutAndTakesHisNextStyleToo) {
  auto hero = AppGlobal::m_MainPlayer;
  // Adds up the emission rates below the buff's path. Zero means that nothing burns any more, even
  // if the objects are still there.
  auto flames = [hero] {
    float rate = 0;
    for (auto& sparks : hero->m_EntityGo->GetAllBelow<ParticleSystem>())
      if (sparks->object->Path().find("Ineffective_Buff") != std::string::npos)
        rate += sparks->emission.rateOverTime.constantMax;
    return rate;
  };
  Hero().erEntity()->ERRecord(ELEMENT_RESIST_TYPE::FIRE, 100000);
  World::AdvanceFor(2);
  ASSERT_GT(flames(), 0);
  World::AdvanceFor(20);
  EXPECT_EQ(flames(), 0);
  hero->fashionInfo = MakeShared<LoadFashionInfo>();
  hero->SwitchActualModelByTest(hero->roleInfo->property_id, 1);
  World::AdvanceFor(1);
  // The second fire shows that the effect finds the new model and not the one that was replaced.
  Hero().erEntity()->ERRecord(ELEMENT_RESIST_TYPE::FIRE, 100000);
  World::AdvanceFor(2);
  EXPECT_GT(flames(), 0);
}

TEST_F(AmidMoves, WhoChangesBackByHandCanChangeAgain) {
  auto& energy = *Hero().EnergyLogic();
  for (int i = 0; i < 3; i++) {
    energy.SetEnergy(1);
    Panel()->StateChange();
    World::AdvanceFor(6);
    ASSERT_TRUE(Hero().BInBSStatus()) << i;
    Panel()->StateChange();
    World::AdvanceFor(6);
    ASSERT_FALSE(Hero().BInBSStatus()) << i;
    // Energy that still moved after the way back would mean that the drain of the shape goes on.
    // An exact comparison fits, because the value must not be touched.
    const float left = energy.CurEnergy();
    World::AdvanceFor(1);
    EXPECT_EQ(energy.CurEnergy(), left) << i;
  }
}

TEST_F(AmidMoves, AHeavyBlowOfHisShapeFollowsTheFinalSkill) {
  auto hero = AppGlobal::m_MainPlayer;
  Hero().EnergyLogic()->SetEnergy(1);
  Panel()->StateChange();
  World::AdvanceFor(2);
  // Set again, so that the change of shape before can't leave too little for the final skill.
  Hero().EnergyLogic()->SetEnergy(1);
  Panel()->TriggerFinalSkill();
  World::AdvanceFor(0.5f);
  ASSERT_TRUE(Hero().BInFinalStatus());
  auto grown = hero->m_EntityGoTemp->FindBelow("shape")->Children();
  EXPECT_TRUE(std::ranges::any_of(grown, [](auto* fins) { return fins->ActiveSelf(); }));  // he keeps it meanwhile
  Hands::Press(Keys::MouseLeft + 1);
  World::AdvanceFor(1.3f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::HATTACK);
  EXPECT_TRUE(Hero().BInBSStatus());
  // The hero and his endurance system each keep a status, and the two must agree after the skill
  // has ended.
  EXPECT_EQ(hero->ThisStatus, Hero().ThisEnduranceSys()->CurStatus());
}

TEST_F(AmidMoves, WhoHoldsTheButtonStrikesAsQuicklyWhileFoesAreSlow) {
  auto blows = [hero = AppGlobal::m_MainPlayer] {
    std::string last;
    int32 count = 0;
    Input::SetKey(Keys::MouseLeft, true);
    for (float left = 2; left > 0; left -= Hands::frame) {
      World::Advance(Hands::frame);
      // Each new animation name counts as one blow, the first included, because last starts empty.
      // The old name comes back by value, so it is compared with the new one already stored in
      // last.
      if (std::exchange(last, hero->m_ActorCtrl->m_AnimCtrl->NowAnimName()) != last) count++;
    }
    Input::SetKey(Keys::MouseLeft, false);
    // He comes to rest first, so that the second count starts like the first.
    World::AdvanceFor(3);
    return count;
  };
  const int32 usual = blows();
  ASSERT_GT(usual, 3);
  BattleSceneManager::Instance()->WitchTime(AppGlobal::m_MainPlayer, 0.3f, 2.5f);
  EXPECT_EQ(blows(), usual);
}

TEST_F(AmidMoves, WhoHoldsTheButtonStrikesOnAfterTheFinalSkill) {
  Hero().EnergyLogic()->SetEnergy(1);
  // Held from here to the end without another press, so the held button alone has to start the
  // attacks after the skill.
  Input::SetKey(Keys::MouseLeft, true);
  World::AdvanceFor(0.3f);
  Panel()->TriggerFinalSkill();
  World::AdvanceFor(0.5f);
  ASSERT_TRUE(Hero().BInFinalStatus());
  World::AdvanceFor(2.5f);
  EXPECT_EQ(AppGlobal::m_MainPlayer->CurrentMotionState, MotionState::LATTACK);
  Input::SetKey(Keys::MouseLeft, false);
}

TEST_F(AmidMoves, TheMouseIsTheHerosAgainWhenAPageHasClosedAmidAGrip) {
  Scene()->CreateEnermy(2008, 9000, false, false, 1);
  World::AdvanceFor(2);
  auto grip = QTEManager::Instance();
  // The page opens before the grip and closes during it, so the mouse has to be given back when
  // the grip ends.
  GameUIRoots::ShowDefDialog("hello");
  World::AdvanceFor(0.1f);
  grip->CheckQTEArea(Scene()->curMonster, Vector3::zero, 100, 0);
  grip->StartQTE();
  GameUIRoots::CloseCurrentDialog();
  World::AdvanceFor(0.1f);
  grip->FinishQTE();
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(Input::cursorLocked);
}

}  // namespace
