#include "com/com_ghost_god.pb.h"
#include "engine/input/Input.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Sprite.h"
#include "player/MotionState.h"
#include "tests/tools/Sandbox.h"

namespace {

// The hero on his beach, alone.
class HeroInFight : public Sandbox {
 protected:
  void SetUp() override {
    Sandbox::SetUp();
    hero = AppGlobal::m_MainPlayer;
    World::AdvanceFor(1.5f);
    SendFoesAway();
  }
  float Walked(float seconds) {
    const Vector3 from = hero->GetPos();
    World::AdvanceFor(seconds);
    return Vector3::Distance(from, hero->GetPos());
  }
  Handle<EntityPlayerMain> hero;
};

TEST_F(HeroInFight, StandsWhenHeIsTakenOutOfThePlayersHands) {
  Input::SetKey('d', true);
  EXPECT_GT(Walked(0.5f), 1);
  GameUIRoots::ShowDefDialog("hello");
  World::AdvanceFor(0.2f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_LT(Walked(0.5f), 0.1f);
  Input::SetKey('d', false);

  Panel()->OnClickFightAuto();
  hero->m_EntityGo->SetForward(Vector3::forward);
  EXPECT_GT(Walked(2), 1);
  Panel()->OnClickFightAuto();
  EXPECT_LT(Walked(2), 0.1f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
}

TEST_F(HeroInFight, CallsTheSpiritAtHisSide) {
  auto button = Widgets().btnGhost->object;
  EXPECT_FALSE(button->ActiveSelf());  // nobody is there yet
  auto spirit = MakeShared<Proto::Com::GhoestGodBaseInfo>();
  spirit->set_pos(Proto::Com::GGQ_PosOne);
  spirit->set_skill_id(5111);
  Hero().InitGhostSkill({spirit});
  Panel()->ShowGhostSkillIcon(true);
  auto press = [&] {
    Hands::Press('4');
    World::AdvanceFor(0.5f);
  };
  press();
  EXPECT_EQ(hero->CurrentMotionState, MotionState::GHOST_GOD_SKILL);
  World::AdvanceFor(4);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_TRUE(button->ActiveInHierarchy());
  World::AdvanceFor(30);
  press();
  EXPECT_EQ(hero->CurrentMotionState, MotionState::GHOST_GOD_SKILL);
  hero->HurtPercent(1);  // nothing interrupts it
  EXPECT_EQ(hero->CurrentMotionState, MotionState::GHOST_GOD_SKILL);
  World::AdvanceFor(4);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::DEAD);
}

}  // namespace
