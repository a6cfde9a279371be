/*
 * Sends events to a hero and checks the motion state he ends in and the animation that then plays.
 * A table covers single steps from a forced state, and the tests after it cover what needs a
 * history: hits on hits, freezing, death and return, the steps between walking and standing, and
 * the grip of a monster. Events act at once, whereas movement and the change from one clip to the
 * next need Update, often after the world or the animator has moved on. Some tests make the hero
 * the main player, since certain messages and calls concern that one alone.
 */
#include "app/GameAppStateManager.h"
#include "battle/flow/Heroes.h"
#include "battle/skill/EnduranceSystem.h"
#include "com/com_ghost_god.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "data/data_role_SPState_info.pb.h"
#include "data/data_role_killed_action.pb.h"
#include "engine/animation/Animator.h"
#include "engine/scene/World.h"
#include "player/MotionState.h"
#include "player/input/InputManager.h"
#include "player/moves/MoveControl.h"
#include "tests/battle/Battle.h"

using enum StateEventType;

namespace {

class PlayerStatesTest : public BattleTest {
 protected:
  PlayerStatesTest() {
    // Two rows share the id 2, and the table below expects "behead" for it, so the later row wins
    // over "slash". A death that names no id gets the row with id 1, "stab".
    Put<Data::RoleKilledAction>("role_killed_action",
                                {"role_id: 1003 id: 1 action: 'stab'", "role_id: 1003 id: 2 action: 'slash'",
                                 "role_id: 1003 id: 2 action: 'behead'"});
    hero = MakeHero();
    role = hero->roleInfo.get();
  }

  // Asks the controller by name, so a clip counts as playing even if the test's animator has none
  // of that name.
  const std::string& Playing() const { return hero->m_ActorCtrl->m_AnimCtrl->NowAnimName(); }

  std::unique_ptr<EntityPlayerMain> hero;
  // Belongs to the hero made in the constructor. A test that puts another in his place must go
  // through hero->roleInfo instead.
  Ptr<UnitRoleInfo> role;
};

// What each state makes of an event, and what then plays.
TEST_F(PlayerStatesTest, EventsLeadOn) {
  constexpr auto kBack = static_cast<int32>(UnitHurtType::CommonBack);
  // A null anim means that the clip isn't checked. Arguments may name the clip, as "recoil" and
  // "tired" do, but BREAKUP plays "blown" whatever it is given. FAINT outlasts hits and the end of
  // frost and waits for its own finish, and SUCCESS ignores death.
  const struct {
    const char* from;
    StateEventType event;
    Args args;
    const char *to, *anim;
  } cases[] = {
      {MotionState::IDLE, FSM_EVENT_JOYSTICKMOVE, {}, MotionState::WALKING, "walk"},
      {MotionState::IDLE, FSM_EVENT_JOYSTICKEND, {}, MotionState::IDLE, "standby"},
      {MotionState::WALKING, FSM_EVENT_JOYSTICKEND, {}, MotionState::IDLE, "standby"},
      {MotionState::WALKING, STATE_EVENT_NORMAL_ATTACK_BUTTON_PRESS, {}, MotionState::LATTACK, nullptr},
      {MotionState::WALKING, FSM_EVENT_NORMAL_DODGE, {}, MotionState::ROLL, nullptr},
      {MotionState::IDLE, STATE_EVENT_NORMAL_BS_SKILL_SLOT2_BUTTON_PRESS, {}, MotionState::Block, nullptr},
      {MotionState::IDLE, FSM_EVENT_RECOVERY_MAX, {}, MotionState::IDLE, "standby"},
      {MotionState::IDLE, FSM_EVENT_HIT, {kBack}, MotionState::HIT, "back"},
      {MotionState::IDLE, FSM_EVENT_BEBLOCK_ATTACK, {"BEBLOCK", "recoil"}, MotionState::HIT, "recoil"},
      {MotionState::HIT, STATE_EVENT_ANIMATION_PLAY_END, {}, MotionState::HIT, nullptr},
      {MotionState::HIT, FSM_EVENT_HIT_DODGE, {}, MotionState::ROLL, nullptr},
      {MotionState::HIT, FSM_EVENT_BREAKUP, {"unused"}, MotionState::BREAKUP, "blown"},
      {MotionState::IDLE, FSM_EVENT_EXHAUSTION, {"tired"}, MotionState::STAGGER, "tired"},
      {MotionState::STAGGER, STATE_EVENT_ANIMATION_PLAY_END, {}, MotionState::IDLE, "standby"},
      {MotionState::IDLE, FSM_EVENT_CHARGE_FAIL, {"trip"}, MotionState::CHARGE_FAIL, "trip"},
      {MotionState::IDLE, FSM_EVENT_FAINT, {}, MotionState::FAINT, "cantmove"},
      {MotionState::FAINT, FSM_EVENT_HIT, {kBack}, MotionState::FAINT, "cantmove"},
      {MotionState::FAINT, FSM_EVENT_FROZEN_FINISH, {}, MotionState::FAINT, "cantmove"},
      {MotionState::FAINT, FSM_EVENT_FAINT_FINISH, {}, MotionState::IDLE, "standby"},
      {MotionState::FROZEN, FSM_EVENT_FROZEN_FINISH, {}, MotionState::IDLE, "standby"},
      {MotionState::FROZEN, FSM_EVENT_DIE, {}, MotionState::DEAD, "die"},
      {MotionState::PROVOCATION, STATE_EVENT_ANIMATION_PLAY_END, {}, MotionState::IDLE, "standby"},
      {MotionState::LATTACK, FSM_EVENT_KILLED, {2}, MotionState::KILLED, "behead"},
      {MotionState::LATTACK, FSM_EVENT_KILLED, {}, MotionState::KILLED, "stab"},
      {MotionState::SUCCESS, FSM_EVENT_DIE, {}, MotionState::SUCCESS, "win"},
      {MotionState::SUCCESS, STATE_EVENT_ANIMATION_PLAY_END, {}, MotionState::SUCCESS, "winidle"},
  };
  for (auto& [from, event, args, to, anim] : cases) {
    SCOPED_TRACE(from + (" " + NameOf(event)));
    // A new hero for each row, so no row depends on what an earlier one has left behind. Endurance
    // is set before the state is forced, so that all rows enter it with the same amount.
    hero = MakeHero();
    hero->roleInfo->EnduranceLogic()->SetCurEndurance(1);
    hero->ForceChangeMotionState(from);
    hero->SendEvent(event, args);
    EXPECT_EQ(hero->CurrentMotionState, to);
    if (!anim) continue;
    EXPECT_EQ(Playing(), anim);
  }
}

// A sign that hangs above its place is reached below it.
TEST_F(PlayerStatesTest, LedWalksEnd) {
  auto feet = hero->m_ActorCtrl->_moveCtrl = hero->m_ActorCtrl->Add<MoveControl>();
  feet->Init(hero->m_ActorCtrl);
  std::string end;
  // Keeps the text that comes with the message, or "at once" if it carries no text. That tells a
  // finished walk, which sends "False", from one that had nowhere to go.
  auto hear = Action<const Message<MsgConst>&>([&](auto& message) { end = message.data.Or(std::string("at once")); });
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_NavMoveEnd, hear);
  feet->GoToNavTarget({3, 6, 0});
  // At most 500 frames, ten seconds of game time, so a walk that never arrives fails the test
  // instead of hanging it.
  for (int i = 0; i < 500 && feet->IsMovingNavTarget(); i++) World::Advance(0.02f);
  EXPECT_EQ(end, "False");
  // The hero already stands below the target, so the end must be reported within the call itself,
  // before a frame has passed.
  feet->GoToNavTarget({3, 6, 0});
  EXPECT_EQ(end, "at once");
  // The listener writes to a local string and has to go before that string does.
  MessageDispatcher<MsgConst>::RemoveListener(MsgConst::Msg_NavMoveEnd, hear);

  // One that a screen has cut short isn't ended by the next.
  bool isThere = false;
  feet->GoToNavTarget({9, 0, 0}, [&](bool) { isThere = true; });
  // Stopping drops the walk together with its callback. The later NavMeshStop must find nothing
  // left to report, or the caller would hear of a walk he had given up.
  feet->SetMoveStop();
  World::Advance(0.02f);
  feet->NavMeshStop(false);
  EXPECT_FALSE(isThere);
}

TEST_F(PlayerStatesTest, HitsFollowOnHits) {
  hero->SendEvent(FSM_EVENT_HIT, {UnitHurtType::CommonBack});
  hero->SendEvent(FSM_EVENT_EXHAUSTION, {"tired"});
  EXPECT_EQ(Playing(), "reel");  // from the hit, whatever the event names
  // Once the hit has run out, its own follow-up is forgotten, and exhaustion plays the clip that
  // the event names.
  hero->SendEvent(STATE_EVENT_ANIMATION_PLAY_END);
  hero->SendEvent(FSM_EVENT_EXHAUSTION, {"tired"});
  EXPECT_EQ(Playing(), "tired");  // no longer

  // In the air it is hit again without starting anew, and falls, whoever had parried its blow.
  hero->SendEvent(FSM_EVENT_BEBLOCK_ATTACK, {"BEBLOCK", "recoil"});
  // Cleared by hand to make a new start visible: still null after the hit in the air, it shows
  // that the running state took the hit itself.
  hero->sharedData4FSM = nullptr;
  role->IsInAir = true;
  hero->SendEvent(FSM_EVENT_HIT, {UnitHurtType::CommonFallHit});
  EXPECT_EQ(Playing(), "fall");
  EXPECT_FALSE(hero->sharedData4FSM);

  // That one has no row on the ground, which keeps nobody from the next.
  role->IsInAir = false;
  hero->ForceChangeMotionState(MotionState::IDLE);
  hero->SendEvent(FSM_EVENT_HIT, {UnitHurtType::CommonBack});
  EXPECT_EQ(Playing(), "back");
  hero->SendEvent(FSM_EVENT_HIT, {UnitHurtType::CommonFallHit});  // nothing to play: it is over at once
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
}

TEST_F(PlayerStatesTest, AStateThatGivesUpLeavesRootMotionAsItWas) {
  auto actor = hero->m_ActorCtrl;
  // Without the animation controller, entering FAINT fails half way with Abandon. The controller
  // is put back before the root motion value is read, which must be 1 although the state was never
  // properly entered.
  auto anims = std::exchange(actor->m_AnimCtrl, nullptr);
  EXPECT_THROW(hero->ForceChangeMotionState(MotionState::FAINT), Abandon);
  actor->m_AnimCtrl = anims;
  EXPECT_EQ(actor->mRootMotionCtrl->exacteEnterState, 1);
}

TEST_F(PlayerStatesTest, NobodyGrabsAFrozenHero) {
  // Read before the frost, because thawing has to bring back the value the hero had and not some
  // fixed one.
  const UnitGrabType usual = role->grabType;
  hero->SendEvent(FSM_EVENT_FROZEN);
  EXPECT_EQ(role->grabType, UnitGrabType::UnGrabable);
  hero->SendEvent(FSM_EVENT_FROZEN_FINISH);
  EXPECT_EQ(role->grabType, usual);
}

// It was called before the frost reached this game.
TEST_F(PlayerStatesTest, ASpiritStrikesAlthoughItsHeroHasJustFrozen) {
  for (float since : {1.0f, 0.1f}) {
    // Forcing the state anew in each round starts its time from zero. After a full second the
    // spirit is refused, after a tenth it gets through; the 0.5 merely separates the two cases.
    hero->ForceChangeMotionState(MotionState::FROZEN);
    World::AdvanceFor(since);
    hero->SendEvent(FSM_EVENT_START_GHOST_GOD_SKILL, {Proto::Com::GGQ_PosOne});
    EXPECT_EQ(hero->CurrentMotionState == MotionState::GHOST_GOD_SKILL, since < 0.5f);
  }
}

TEST_F(PlayerStatesTest, ATalkThawsNobody) {
  AppGlobal::m_MainPlayer = hero.get();
  hero->SendEvent(FSM_EVENT_FROZEN);
  Heroes::StandStill();
  // Neither the call nor the move that follows may end the frost. Only after FROZEN_FINISH does
  // the same pair work, and there the move comes first, so that StandStill has a walk to end.
  hero->SendEvent(FSM_EVENT_JOYSTICKMOVE);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::FROZEN);
  hero->SendEvent(FSM_EVENT_FROZEN_FINISH);
  hero->SendEvent(FSM_EVENT_JOYSTICKMOVE);
  Heroes::StandStill();
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
}

TEST_F(PlayerStatesTest, DiesAndComesBack) {
  struct Listener {
    std::string log;
    void OnDead() { log += "dead "; }
    void OnReborn() { log += "reborn "; }
  } listener;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_Player_Dead, On<&Listener::OnDead>(&listener));
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_Player_Reborn, On<&Listener::OnReborn>(&listener));
  // The messages are expected for the main player alone, so he has to be set before the hero dies.
  AppGlobal::m_MainPlayer = hero.get();
  hero->SendEvent(FSM_EVENT_DIE);
  // None of these gets a dead hero up, nor does a second death report again: the log below still
  // holds a single "dead ".
  for (auto event : {FSM_EVENT_HIT, FSM_EVENT_DIE, FSM_EVENT_JOYSTICKMOVE, STATE_EVENT_ANIMATION_PLAY_END}) {
    hero->SendEvent(event);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::DEAD);
  }
  hero->SendEvent(FSM_EVENT_REBORN);
  EXPECT_EQ(Playing(), "reborn");
  // Coming back has two steps. REBORN starts the animation, and the message goes out when that has
  // ended and the hero stands in IDLE.
  EXPECT_EQ(listener.log, "dead ");
  hero->SendEvent(STATE_EVENT_ANIMATION_PLAY_END);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_EQ(listener.log, "dead reborn ");

  AppGlobal::m_MainPlayer = nullptr;  // another's
  hero->SendEvent(FSM_EVENT_DIE);
  EXPECT_EQ(listener.log, "dead reborn ");
}

// Between walking and standing still.
TEST_F(PlayerStatesTest, StopsInSteps) {
  AnimatorController states;
  // There is a "walk_end" but no "walk_pre", so setting off goes straight into "walk" while
  // stopping has a clip of its own.
  states.clips = {{.name = "standby"}, {.name = "walk_end", .length = 1}};
  auto animator = hero->m_EntityGo->Add<Animator>();
  animator->controller = &states;
  hero->ForceChangeMotionState(MotionState::IDLE);
  EXPECT_EQ(Playing(), "standby");
  hero->SendEvent(FSM_EVENT_JOYSTICKMOVE);
  EXPECT_EQ(Playing(), "walk");  // it has no first step

  hero->SendEvent(FSM_EVENT_JOYSTICKEND);
  EXPECT_EQ(Playing(), "walk_end");
  // Puts the clip, one second long, at its middle. Update must leave it alone there and change to
  // "standby" after the other half second has been evaluated.
  animator->Play("walk_end", 0.5f);
  animator->Evaluate(0);
  hero->Update();
  EXPECT_EQ(Playing(), "walk_end");
  animator->Evaluate(0.5f);
  hero->Update();
  EXPECT_EQ(Playing(), "standby");

  hero->SendEvent(FSM_EVENT_JOYSTICKMOVE);
  // With the camera locked on, the stopping step is left out.
  hero->UseLockCamera = true;
  hero->SendEvent(FSM_EVENT_JOYSTICKEND);
  EXPECT_EQ(Playing(), "standby");
}

TEST_F(PlayerStatesTest, TheEndOfTheFirstStepDoesntStopIt) {
  Put<Data::RoleSPStateInfo>("role_SPState_info", {"roleId: 1003 walkAnim: 'walk'"});
  GameAppStateManager::mCurrentGameAppState = GameAppState::MainCity;
  AnimatorController states;
  states.clips = {{.name = "standby"}, {.name = "walk_pre", .length = 1}, {.name = "walk"}};
  auto animator = hero->m_EntityGo->Add<Animator>();
  animator->controller = &states;
  hero->ForceChangeMotionState(MotionState::IDLE);
  hero->SendEvent(FSM_EVENT_JOYSTICKMOVE);
  EXPECT_EQ(Playing(), "walk_pre");
  // This end belongs to the first step, not to the walk. Taken for the walk's, it would halt a
  // hero whose stick is still pushed.
  hero->SendEvent(STATE_EVENT_ANIMATION_PLAY_END);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::WALKING);
  // The change to "walk" comes from Update, which finds "walk_pre" played to its end.
  animator->Play("walk_pre", 1);
  animator->Evaluate(0);
  hero->Update();
  EXPECT_EQ(Playing(), "walk");
}

TEST_F(PlayerStatesTest, HangsInTheGripOfAnEnemy) {
  AppGlobal::m_MainPlayer = hero.get();
  auto troll = MakeMonster();
  // The root bone sits one unit above the hero's own position, which makes the difference between
  // bringing his feet and bringing his bone to the hand.
  SceneObject::Create("Bip001", hero->m_EntityGo)->localPosition = {0, 1, 0};
  troll->grabPoint = SceneObject::Create("hand");
  troll->grabPoint->localPosition = {8, 2, 0};
  troll->grabSpeed = 10;
  hero->SendEvent(FSM_EVENT_BEGRAB, {"BEGRAB", troll.get()});
  EXPECT_FALSE(InputManager::JoyStickEnable);
  // A speed of 10 over 0.05 seconds makes 0.5 of the way. Half of (8, 2, 0) is (4, 1, 0).
  World::Advance(0.05f);
  hero->Update();
  EXPECT_LT((hero->GetPos() - Vector3{4, 1, 0}).Length(), 0.001f);  // half the way
  // The further updates complete the way. The hand at (8, 2, 0) less the bone's offset (0, 1, 0)
  // gives (8, 1, 0).
  for (int32 frame = 0; frame < 2; frame++) hero->Update();
  EXPECT_LT((hero->GetPos() - Vector3{8, 1, 0}).Length(), 0.001f);  // its root bone is in the hand

  hero->SendEvent(FSM_EVENT_HIT, {UnitHurtType::CommonBack});
  EXPECT_EQ(hero->CurrentMotionState, MotionState::GRAB);
  // Letting go has to undo all that the grip took: the stick works again, the floor is checked
  // again, and the monster's grab point is cleared.
  hero->SendEvent(FSM_EVENT_BEGRAB, {"UNGRAB"});
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_TRUE(InputManager::JoyStickEnable);
  EXPECT_TRUE(hero->CheckFloor);
  EXPECT_FALSE(troll->grabPoint);

  // The order matters, as the second round destroys the monster. The hero was given a plain
  // pointer to it and must come free without an event in both cases.
  for (bool hasFallen : {true, false}) {  // or is gone
    hero->SendEvent(FSM_EVENT_BEGRAB, {"BEGRAB", troll.get()});
    hasFallen ? void(troll->monsterInfo->IsDie = true) : troll.reset();
    World::Advance(0.05f);
    hero->Update();
    EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE) << hasFallen;
  }
}

}  // namespace
