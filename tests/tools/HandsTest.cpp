/*
 * Plays whole scenes of a fight through simulated keys, mouse and gamepad, and checks what the
 * hero, his foes and the screen do in answer. A test sets the scene through the game's own
 * objects, presses keys, steps the simulated world on in small frames and then compares states,
 * hit points, animation names, widgets or the time scale. The order counts: input that is set
 * takes effect only in the frames that follow, so a press without a step after it shows nothing
 * yet. The first fixture supplies the hero, the placed foe and the waiting helpers. The second
 * builds on it and starts where a weakened foe is already held down and the first mark waits for a
 * tap.
 */
#include "app/GameAppStateManager.h"
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/skill/BreakSystem.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnduranceSystem4Boss.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SkillUseCtrl.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_ghost_god.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/events/MSG_Invades.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_login.pb.h"
#include "data/data_yoke.pb.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/Random.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Hands.h"
#include "features/chapters/results/InstanceResultScreen.h"
#include "features/chapters/results/InstanceResultScreenControl.h"
#include "features/items/equips/EquipBagScreen.h"
#include "features/trial/TTOBManager.h"
#include "features/trial/TheTrialOfBraveDoor.h"
#include "features/trial/fight/TTOBDoorBtnControl.h"
#include "fx/AnimCtrl.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "player/QTEScreenPanel.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/CustomInputManager.h"
#include "player/input/InputManager.h"
#include "player/moves/RidingManager.h"
#include "tests/tools/Sandbox.h"
#include "ui/Holds.h"
#include "ui/dialogs/PopDialogScreen.h"
#include "ui/dialogs/PopDialogScreenControl.h"
#include "ui/fight/SoulUIControl.h"

namespace {

// A player's hands: keys and mouse, as they are bound at first.
class Hands : public Sandbox {
 protected:
  // The hero is fetched after the base fixture has built the world. He gets 1.5 s to arrive before
  // the level's own foes are sent away, so that a test meets just those it makes itself.
  void SetUp() override {
    Sandbox::SetUp();
    // A fixed seed repeats the same random draws from run to run, so a foe's choices don't change
    // between two runs of the same test.
    Random::Seed(1);
    hero = AppGlobal::m_MainPlayer;
    World::AdvanceFor(1.5f);
    SendFoesAway();                         // those of the level
    hero->mGlobalStrValue["struck"] = "1";  // others don't wait for his first blow
  }

  // What the hero does in the frame after the press.
  std::string Press(int32 key, float seconds = 0.02f) {
    // The state is read after a single frame with the key down, then the key stays down for the
    // given time. By default that makes about 0.04 s in all. No frame follows the release, so the
    // game learns of it with the caller's next step.
    Input::SetKey(key, true);
    World::Advance(0.02f);
    std::string state = hero->CurrentMotionState;
    World::AdvanceFor(seconds);
    Input::SetKey(key, false);
    return state;
  }
  // Steps by 0.02 s until the condition holds; 4 s are about 200 frames. It is asked before the
  // first step, so what holds already costs no time, and once more for the result. A condition
  // with side effects must therefore bear being asked twice in the same frame.
  template <class Condition>
  bool WaitUntil(Condition holds, float seconds) {
    for (; seconds > 0 && !holds(); seconds -= 0.02f) World::Advance(0.02f);
    return holds();
  }
  // Returns at once if he is in that state already. To see a state come again, wait for another
  // one in between.
  bool WaitFor(const std::string& state, float seconds = 4) {
    return WaitUntil([&] { return hero->CurrentMotionState == state; }, seconds);
  }
  // Puts the new foe 1.4 in front of the hero and face to face with him, near enough for a blow
  // without a step. Its AI is switched last: with false it stands still as a target, with true it
  // attacks.
  Handle<EntityMonsterNormal> MakeMonster(bool fights) {
    Scene()->CreateEnermy(2005, 5000, false, false, 1);
    World::AdvanceFor(0.2f);
    // The scene keeps one current monster, so the handle is taken before another is made. The 0.2
    // s before it give the creation time to finish.
    auto monster = Scene()->curMonster;
    const Vector3 before = hero->GetPos() + hero->GetForward() * 1.4f;
    monster->SetPosition(before, -hero->GetForward());
    monster->isUseAI = fights;
    return monster;
  }
  // Until its blow begins.
  static bool WaitForBlow(Handle<EntityMonsterNormal> monster) {
    // A blow that is already under way doesn't count: some other state has to be seen first. The
    // return thus falls on the first frame of a new attack, which callers need to time a roll or a
    // parry. After 8 s it gives up.
    bool wasElsewhere = false;
    for (float time = 0; time < 8; time += 0.02f) {
      World::Advance(0.02f);
      if (!monster->GetCurStateName().starts_with("attack"))
        wasElsewhere = true;
      else if (wasElsewhere)
        return true;
    }
    return false;
  }
  // Tells apart what one motion state covers, such as the three blows of a combo, which all run as
  // LATTACK.
  std::string Playing() const { return hero->m_ActorCtrl->m_AnimCtrl->NowAnimName(); }

  Handle<EntityPlayerMain> hero;
};

// The codes of the mouse buttons follow one another, starting with the left one.
constexpr int32 kLeft = Keys::MouseLeft, kRight = Keys::MouseLeft + 1, kMiddle = Keys::MouseLeft + 2;

// Three kinds of attack go through the same steps: the state must come one frame after the press,
// end by itself, and have cost the foe hit points.
TEST_F(Hands, EachPressWounds) {
  auto monster = MakeMonster(false);
  const struct {
    int32 key;
    const char* state;
  } presses[] = {{kLeft, MotionState::LATTACK}, {kRight, MotionState::HATTACK}, {'1', MotionState::LongAttack}};
  for (auto& [key, state] : presses) {
    // A blow can move both of them, so the distance of 1.4 is restored before the next kind is
    // tried.
    monster->SetPosition(hero->GetPos() + hero->GetForward() * 1.4f, -hero->GetForward());
    const int32 health = monster->monsterInfo->Hp();
    EXPECT_EQ(Press(key), state);
    EXPECT_TRUE(WaitFor(MotionState::IDLE)) << state;
    EXPECT_LT(monster->monsterInfo->Hp(), health) << state;
    World::AdvanceFor(1);
  }
}

TEST_F(Hands, LightAttacksMakeACombo) {
  std::vector<std::string> seen;
  for (float time = 0; time < 2.5f; time += 0.02f) {
    // Frame number modulo 10 gives five frames down and five up, so a new press comes about every
    // 0.2 s for 2.5 s. That is quick enough to chain the blows instead of starting over.
    Input::SetKey(kLeft, static_cast<int32>(time * 50) % 10 < 5);
    World::Advance(0.02f);
    // A name is noted when it differs from the last one noted, so an animation that runs for many
    // frames counts once. The list may go on after the third blow, which is why just its first
    // three entries are compared.
    if (hero->CurrentMotionState == MotionState::LATTACK && (seen.empty() || seen.back() != Playing()))
      seen.push_back(Playing());
  }
  ASSERT_GE(seen.size(), 3u);
  EXPECT_EQ(std::vector(seen.begin(), seen.begin() + 3),
            (std::vector<std::string>{"attack01", "attack02", "attack03"}));
}

// Press has let go of the key before the rotation is locked. The lock must not keep him walking on
// after that.
TEST_F(Hands, WhoCanNoLongerTurnStopsToo) {
  EXPECT_EQ(Press('s'), MotionState::WALKING);
  Hero().LockRotation = true;
  World::AdvanceFor(0.1f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
}

TEST_F(Hands, ASkillWounds) {
  auto monster = MakeMonster(false);
  const int32 health = monster->monsterInfo->Hp();
  // Called directly instead of through a key, so this covers the skill itself and not its binding.
  hero->m_ActorCtrl->skillUseCtrl->PlaySkillHurt();
  World::Advance(0.02f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::SKILL);
  EXPECT_EQ(Playing(), "skill_spray");
  EXPECT_TRUE(WaitFor(MotionState::IDLE));
  EXPECT_LT(monster->monsterInfo->Hp(), health);
}

// Whoever has done nothing yet, too.
TEST_F(Hands, GetTheirBreathBack) {
  // Without breath the press must do nothing at all. After 2.5 s of rest the same press has to
  // start a blow, although he hasn't spent any breath himself that could have set the recovery
  // going.
  auto& breath = *Hero().ThisEnduranceSys();
  breath.SetCurEndurance(0);
  EXPECT_EQ(Press(kLeft), MotionState::IDLE);
  World::AdvanceFor(2.5f);
  EXPECT_EQ(Press(kLeft), MotionState::LATTACK);

  MakeMonster(true);
  ASSERT_TRUE(WaitFor(MotionState::HIT, 8));
  // Now the breath is emptied and its recovery interrupted in the middle of a hit. After he has
  // come to rest and been struck a second time, some breath must be back: being hit again and
  // again may not hold it at zero for good.
  breath.SetCurEndurance(0);
  breath.BreakNatureRecover();
  ASSERT_TRUE(WaitFor(MotionState::IDLE) && WaitFor(MotionState::HIT, 8));
  World::AdvanceFor(0.2f);
  EXPECT_GT(breath.CurEndurance(), 0);
}

// No direction is pressed, so the blow itself has to turn him towards the foe at his back.
TEST_F(Hands, StrikeWhoeverIsNearest) {
  auto monster = MakeMonster(false);
  monster->SetPosition(hero->GetPos() + Vector3{0.2f, 0, -1.4f}, hero->GetForward());  // behind him
  const int32 health = monster->monsterInfo->Hp();
  Press(kLeft);
  EXPECT_TRUE(WaitFor(MotionState::IDLE));
  EXPECT_LT(monster->monsterInfo->Hp(), health);
}

// A press that comes while he can't strike is kept and carried out later. The first half presses
// during a roll, the second while he reels from a hit; in both the blow must begin within 0.6 s.
TEST_F(Hands, StrikeWheneverTheyWerePressed) {
  EXPECT_EQ(Press(Keys::Space, 0.1f), MotionState::ROLL);
  Press(kLeft);
  EXPECT_TRUE(WaitFor(MotionState::LATTACK, 0.6f));
  EXPECT_TRUE(WaitFor(MotionState::IDLE));

  MakeMonster(true);
  ASSERT_TRUE(WaitFor(MotionState::HIT, 8));
  Press(kLeft);
  EXPECT_TRUE(WaitFor(MotionState::LATTACK, 0.6f));
}

// Between two frames a finger can go down and up again.
TEST_F(Hands, AreQuickerThanASlowDisplay) {
  auto monster = MakeMonster(false);
  // Down and up are both set before the next frame, so asking in that frame whether the key is
  // down would miss the press. The blow still has to land, three times in a row.
  for (int32 blow = 0; blow < 3; blow++) {
    const int32 health = monster->monsterInfo->Hp();
    Input::SetKey(kLeft, true);
    Input::SetKey(kLeft, false);
    // Twelve frames of 0.1 s give a blow 1.2 s to land and to end before the next press.
    for (int32 frames = 0; frames < 12; frames++) World::Advance(0.1f);
    EXPECT_LT(monster->monsterInfo->Hp(), health) << blow;
  }
}

// Takes back what the fixture has set, so here the foe does wait for the hero's first blow. It has
// to keep still for 6 s even though its AI is on, and then fight back once it is struck.
TEST_F(Hands, StrikeFirst) {
  auto monster = MakeMonster(true);
  hero->mGlobalStrValue["struck"] = "0";
  World::AdvanceFor(6);
  EXPECT_EQ(monster->GetCurStateName(), "waiting");
  Press(kLeft);
  EXPECT_TRUE(WaitFor(MotionState::HIT, 8));
}

TEST_F(Hands, OpenDoorsOfTheTrial) {
  int32 asked = 0;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_StartInterac,
                                           Action<const Message<MsgConst>&>([&](auto&) { asked++; }));
  // Stands in for walking up to a door. While the offer lasts, the key sends one request; after
  // the message of leaving, the same key must send none, so the count stays at 1.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EnterInteracArea, 0, TTOBDoorInfo{1});
  Press('f');
  EXPECT_EQ(asked, 1);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ExitInteracArea, 0);
  Press('f');
  EXPECT_EQ(asked, 1);
}

// An offer on the screen must not take the mouse from the fight: the cursor stays locked and both
// buttons still strike. Its own key alone accepts it.
TEST_F(Hands, FightBesideAnOffer) {
  auto foe = MakeShared<Proto::CS::OtherRoleInfoRes>();
  foe->mutable_roleinfo()->set_level(1);
  Store()->invatesDic[Proto::CS::IT_Grave] = {foe};
  // The listener below is bound to this name, and the message that brings up the offer names it
  // too. Both must stay the same for the call to arrive.
  SceneObject::Create("stone", SceneObject::Create("Portal"));
  int32 called = 0;  // then its portal closes
  MessageDispatcher<MSG_Invades>::AddListener(MSG_Invades::Msg_HideOneInvades, "stone",
                                              Action<const Message<MSG_Invades>&>([&](auto&) { called++; }), true);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EnterInteracArea, 0, std::vector<std::string>{"2", "stone"});
  auto card = Widgets().zhanSoul->object;
  ASSERT_TRUE(card->ActiveInHierarchy());
  World::Advance(0.02f);
  EXPECT_TRUE(Input::cursorLocked);
  EXPECT_EQ(Press(kLeft), MotionState::LATTACK);
  EXPECT_TRUE(WaitFor(MotionState::IDLE));
  EXPECT_EQ(Press(kRight), MotionState::HATTACK);
  Press('f', 0.5f);
  EXPECT_EQ(called, 1);

  // After the offer is withdrawn the same key serves the collect button. It calls back once while
  // the button is shown and not again after it has been hidden.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ExitInteracArea, 0);
  int32 clicks = 0;
  Panel()->ShowBtnCollect(true, [&](auto) { clicks++; });
  Press('f');
  Panel()->ShowBtnCollect(false, nullptr);
  Press('f');
  EXPECT_EQ(clicks, 1);
}

// The same role is shown twice and nothing but the last flag differs. It decides whether the card
// bears a general name with a number or the name of the one who is buried.
TEST_F(Hands, ReadWhoIsInAGrave) {
  Proto::CS::OtherRoleInfoRes buried;
  buried.mutable_roleinfo()->set_name("Thessaly");
  auto card = Widgets().zhanSoul;
  auto read = [&](bool isAbyss) {
    card->ShowUI(MakeShared<Proto::CS::OtherRoleInfoRes>(buried), 2, 1, isAbyss);
    return card->m_name->Text();
  };
  EXPECT_EQ(read(true), "Night Watchman×2");
  EXPECT_EQ(read(false), "Thessaly");
}

TEST_F(Hands, HealAsSoonAsTheyAreFree) {
  // The list below keeps a pointer to this entry, so it has to outlive the test and is static. It
  // is a copy, which leaves the loaded table as it was when the action is changed.
  static Data::Yoke heal;
  heal = *DataManager::Instance()->GetSoulcoreYokeInfo(1)[0];
  heal.set_active_action("bond");
  Store()->YokeList = {&heal};
  // The panel is opened anew after the list has changed, so that it builds its buttons from the
  // new entry.
  GameUIRoots::Close<FightUICommonPanel>();
  World::AdvanceFor(0.1f);
  GameUIRoots::Open<FightUICommonPanel>();
  World::AdvanceFor(0.2f);
  EXPECT_EQ(Press(kLeft), MotionState::LATTACK);
  // Pressed in the middle of a blow, the heal doesn't break it off: one frame later he still
  // strikes. The press is kept, and the heal has to follow within 2 s.
  EXPECT_EQ(Press('2'), MotionState::LATTACK);
  EXPECT_TRUE(WaitFor(MotionState::YOKE_SKILL, 2));
}

// The instance is set before the panel is opened again, so that the panel comes up as one of the
// trial.
TEST_F(Hands, WalkThroughADoorOfTheTrial) {
  auto store = Store();
  auto trial = TTOBManager::Instance();
  store->SetInstEnterId(9001);
  GameUIRoots::Close<FightUICommonPanel>();
  World::AdvanceFor(0.1f);
  GameUIRoots::Open<FightUICommonPanel>();  // as the trial has it
  World::AdvanceFor(0.2f);
  // One order in the list makes one door. Its value, 3, is what must arrive in NextLevelConfID
  // once he goes through.
  store->TheTrialOfBraveNextOrderDoors = {3};
  store->TheTrialOfBraveNextOrderBossCounts = {2};
  trial->StartFight();
  Press('w', 0.5f);
  ASSERT_EQ(trial->doors.size(), 1u);
  // The door is put 4 ahead of him. From there the key must do nothing and the level stays 0;
  // after another 0.6 s of walking he is within reach and the same key works.
  trial->doors[0]->object->SetPosition(hero->GetPos() + hero->GetForward() * 4);
  World::AdvanceFor(0.2f);
  Press('f');
  EXPECT_EQ(store->NextLevelConfID, 0);  // too far
  Press('w', 0.6f);
  Press('f');
  EXPECT_EQ(store->NextLevelConfID, 3);
}

// The first blow is taken on purpose and proves that it would hit within a second. Without that, a
// foe that always misses would pass the second part too.
TEST_F(Hands, RollsThroughABlowThatWouldHaveHit) {
  auto monster = MakeMonster(true);
  ASSERT_TRUE(WaitForBlow(monster));
  int32 health = Hero().Hp();
  World::AdvanceFor(1);
  EXPECT_LT(Hero().Hp(), health);
  ASSERT_TRUE(WaitForBlow(monster));
  health = Hero().Hp();
  World::AdvanceFor(0.1f);
  EXPECT_EQ(Press(Keys::Space), MotionState::ROLL);
  World::AdvanceFor(0.5f);
  // At least as many as before, since hit points may come back meanwhile but none may be lost.
  EXPECT_GE(Hero().Hp(), health);
}

// A light blow can be broken off at once: the roll starts in the frame after its press and doesn't
// wait for the end of the attack.
TEST_F(Hands, RollsOutOfALightAttack) {
  EXPECT_EQ(Press(kLeft), MotionState::LATTACK);
  EXPECT_EQ(Press(Keys::Space), MotionState::ROLL);
}

// A key pressed during a roll or a transformation is kept until the movement ends. This goes
// through block after roll, roll after transformation, and then two keys within one roll.
TEST_F(Hands, EvadeAfterALongMovementHoweverEarlyTheyPress) {
  EXPECT_EQ(Press(Keys::Space), MotionState::ROLL);
  Press('q');
  EXPECT_TRUE(WaitFor(MotionState::Block, 1));
  EXPECT_TRUE(WaitFor(MotionState::IDLE));
  Hero().EnergyLogic()->SetEnergy(1);
  EXPECT_EQ(Press(Keys::Tab), MotionState::VARIANT_2);
  Press(Keys::Space);
  EXPECT_TRUE(WaitFor(MotionState::ROLL, 1));
  Press('q');
  Press(kLeft);  // the last one counts
  // Waits for whatever follows the roll, not for the blow itself. Had the earlier block been kept,
  // it would come first and be caught here.
  EXPECT_TRUE(WaitUntil([&] { return hero->CurrentMotionState != MotionState::ROLL; }, 1));
  EXPECT_EQ(hero->CurrentMotionState, MotionState::LATTACK);
}

// The parry starts in the frame in which the blow begins, so it is up before the blow lands. He
// must lose nothing, answer with a counter of his own and wound the foe.
TEST_F(Hands, ParriesABlowAndAnswersIt) {
  auto monster = MakeMonster(true);
  ASSERT_TRUE(WaitForBlow(monster));
  const int32 own = Hero().Hp(), its = monster->monsterInfo->Hp();
  hero->m_ActorCtrl->skillUseCtrl->PlaySkillBlock();
  World::Advance(0.02f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::Block);
  EXPECT_EQ(Playing(), "parry");
  bool hasAnswered = false;
  // The counter may be over before the 1.2 s are, so its name is looked for in each frame and
  // remembered.
  for (float time = 0; time < 1.2f; time += 0.02f) {
    World::Advance(0.02f);
    hasAnswered |= Playing() == "counter";
  }
  EXPECT_TRUE(hasAnswered);
  EXPECT_EQ(Hero().Hp(), own);
  EXPECT_LT(monster->monsterInfo->Hp(), its);
}

// Three foes come at him from the front, side by side, and press on for 10 s. The smallest
// distance in all that time is what counts.
TEST_F(Hands, MonstersDontCrowdThroughTheHero) {
  std::vector<Handle<EntityMonsterNormal>> monsters;
  for (float side : {-1.5f, 0.0f, 1.5f}) {
    monsters.push_back(MakeMonster(true));
    monsters.back()->SetPosition(hero->GetPos() + Vector3{side, 0, 3}, {0, 0, -1});
  }
  // Begins above any distance at the start: the outer foes stand about 3.35 away, from 1.5 to the
  // side and 3 ahead.
  float nearest = 10;
  for (float time = 0; time < 10; time += 0.1f) {
    // Refilled every 0.1 s, or he would be dead before the 10 s are over.
    Hero().SetHp(Hero().HpMax());
    World::AdvanceFor(0.1f);
    for (auto& monster : monsters) nearest = std::min(nearest, (monster->GetPos() - hero->GetPos()).Flat().Length());
  }
  EXPECT_GT(nearest, 0.7f);  // their bodies touch
  // The upper bound shows that they came close at all. Foes that never moved would meet the lower
  // one as well.
  EXPECT_LT(nearest, 1.5f);
}

// The middle button locks the view on the foe and a second press frees it. In between he runs
// sideways and rolls away, and the camera has to keep up with both.
TEST_F(Hands, TheLockedTargetStaysInView) {
  auto monster = MakeMonster(false);
  monster->SetPosition(hero->GetPos() + Vector3{0, 0, 5}, {0, 0, -1});
  World::AdvanceFor(0.5f);
  Press(kMiddle);
  World::AdvanceFor(1);
  EXPECT_TRUE(hero->UseLockCamera);
  Input::SetKey('d', true);
  World::AdvanceFor(2);
  Input::SetKey('d', false);
  World::AdvanceFor(0.5f);
  // In the viewport 0 to 1 spans the picture, and z is the distance in front of the camera. z has
  // to be checked too, because a point behind the camera can also yield an x between 0 and 1.
  const Vector3 seen = AppGlobal::MCamera()->WorldToViewportPoint(monster->GetPos() + Vector3::up);
  EXPECT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < 1) << seen.x << " " << seen.z;

  const float before = Vector3::Distance(hero->GetPos(), monster->GetPos());
  // Backwards is held while he rolls. The distance must grow by more than 1, so the lock doesn't
  // turn the roll towards the target.
  Input::SetKey('s', true);
  Press(Keys::Space);
  World::AdvanceFor(0.5f);
  Input::SetKey('s', false);
  EXPECT_GT(Vector3::Distance(hero->GetPos(), monster->GetPos()), before + 1) << "he rolls where he is told to";

  World::AdvanceFor(1);
  Press(kMiddle);
  World::AdvanceFor(1);
  EXPECT_FALSE(hero->UseLockCamera);
}

// Both foes are made in the same spot before him, then the second is moved 5 behind his back. When
// the first dies, the lock passes on and the camera has to swing right round.
TEST_F(Hands, TheHeroStaysInViewWhenTheNextTargetIsBehindHim) {
  auto first = MakeMonster(false), next = MakeMonster(false);
  next->SetPosition(hero->GetPos() - hero->GetForward() * 5, hero->GetForward());
  World::AdvanceFor(0.5f);
  Press(kMiddle);
  World::AdvanceFor(1.5f);
  auto logic = BattleLogicManager::Instance();
  ASSERT_EQ(logic->NowLockTarget(), first);
  // With one hit point left, the next blow kills it and so sets off the change of target.
  first->monsterInfo->SetHp(1);
  Press(kLeft);
  ASSERT_TRUE(WaitUntil([&] { return logic->NowLockTarget() == next; }, 4));
  // Twenty frames of 0.1 s cover 2 s of the swing. The hero is checked in each of them, since a
  // camera that is right at the end could still lose him on the way.
  for (int32 frame = 0; frame < 20; frame++) {
    World::Advance(0.1f);  // a slow display
    const Vector3 seen = AppGlobal::MCamera()->WorldToViewportPoint(hero->GetPos() + Vector3::up);
    EXPECT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1)
        << frame << ": " << seen.x << " " << seen.y << " " << seen.z;
  }
  // The new target is checked after the swing only, as it can't be in view while the camera is
  // still turning.
  const Vector3 seen = AppGlobal::MCamera()->WorldToViewportPoint(next->GetPos() + Vector3::up);
  EXPECT_TRUE(seen.z > 0 && seen.x > 0 && seen.x < 1) << seen.x << " " << seen.z;
}

TEST_F(Hands, ChangesItsStanceAndBack) {
  auto stance = [&] { return Hero().ThisEnduranceSys()->CurStatus(); };
  const int32 before = stance();
  // The cover shrinks as the energy grows: at 0.4 it still hides 0.6 of the button, at 1 nothing.
  for (float energy : {0.0f, 0.4f, 1.0f}) {
    Hero().EnergyLogic()->SetEnergy(energy);
    World::AdvanceFor(0.1f);
    EXPECT_NEAR(Widgets().SwitchCD->fillAmount, 1 - energy, 0.01f) << "the button is covered until there is enough";
  }
  Press(Keys::Tab);
  World::AdvanceFor(1);
  // Stance 2 is the transformed one. The same key leads into it and, once its button has cooled
  // down, out again.
  EXPECT_EQ(stance(), 2);
  World::AdvanceFor(5);  // its button cools down
  Press(Keys::Tab);
  World::AdvanceFor(1);
  EXPECT_NE(stance(), 2) << before;
}

// The transformation is kept until he has recovered from the hit. The blow pressed after it
// doesn't displace it: both come, in the order in which they were pressed.
TEST_F(Hands, WhoIsStruckTransformsAsSoonAsHeCan) {
  Hero().EnergyLogic()->SetEnergy(1);
  hero->SendEvent(StateEventType::FSM_EVENT_HIT, {1});
  ASSERT_EQ(Press(Keys::Tab), MotionState::HIT);
  EXPECT_FALSE(Hero().BInBSStatus());
  Press(Keys::MouseLeft);
  EXPECT_TRUE(WaitFor(MotionState::VARIANT_2));
  EXPECT_TRUE(Hero().BInBSStatus());
  EXPECT_TRUE(WaitFor(MotionState::LATTACK));  // comes, too
}

TEST_F(Hands, WhoIsFrozenTransformsOnceHeThaws) {
  Hero().EnergyLogic()->SetEnergy(1);
  // The flag and the event belong together, for freezing as for thawing: the one says what he is,
  // the other moves his state machine.
  hero->isFrozen = true;
  hero->SendEvent(StateEventType::FSM_EVENT_FROZEN);
  EXPECT_EQ(Press(Keys::Tab), MotionState::FROZEN);
  EXPECT_FALSE(Hero().BInBSStatus());
  hero->isFrozen = false;
  hero->SendEvent(StateEventType::FSM_EVENT_FROZEN_FINISH);
  World::AdvanceFor(0.1f);
  // No second press is needed. The one made while he was frozen takes effect within 0.1 s of the
  // thaw.
  EXPECT_TRUE(Hero().BInBSStatus());
}

// While he rides, the button for the transformation is scaled to 0 and so out of sight, yet a
// press of its key is kept. It takes effect after he has got down, and the button comes back.
TEST_F(Hands, WhoRidesTransformsOnceHeIsDown) {
  Hero().EnergyLogic()->SetEnergy(1);
  RidingManager::Instance()->StartRiding(MakeMonster(false));
  hero->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);  // he is up
  World::AdvanceFor(0.1f);
  EXPECT_EQ(Press(Keys::Tab), MotionState::RIDING);
  EXPECT_FALSE(Hero().BInBSStatus());
  EXPECT_EQ(Widgets().SwitchBtn->localScale.x, 0) << "nothing is offered that has to wait";
  RidingManager::Instance()->FinishRiding();
  // The end of the animation is reported by hand, for mounting and for getting down. It is what
  // completes either step.
  hero->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(Hero().BInBSStatus());
  EXPECT_EQ(Widgets().SwitchBtn->localScale.x, 1);
}

// Unlike a hit or a roll, a film swallows the keys: they neither act now nor wait for its end.
TEST_F(Hands, AFilmCostsHimNoEnergy) {
  auto energy = Hero().EnergyLogic();
  energy->SetEnergy(1);
  {
    // The hold lasts as long as this block. Leaving it ends the film, without a call of its own.
    const Held<HideFight> film(true);
    World::AdvanceFor(0.1f);
    constexpr int32 kStrike = Keys::Gamepad + 5;
    for (int32 key : {int32{'3'}, int32{Keys::Tab}, kStrike}) EXPECT_EQ(Press(key, 0.1f), MotionState::IDLE) << key;
  }
  World::AdvanceFor(0.1f);
  // Full energy shortly after the film shows that no key was kept and spent it late. The next
  // press proves that the skill was ready all the time.
  EXPECT_EQ(energy->CurEnergy(), energy->MaxEnergy);
  EXPECT_EQ(Press('3'), MotionState::VARIANT_3);
}

TEST_F(Hands, TheFinalSkillStrikesAndGivesWayToTheStanceBefore) {
  auto monster = MakeMonster(false);
  // The hit points are raised in its role data as well as in the current value, so that it
  // outlives all three strikes and a loss can be measured each time.
  monster->monsterInfo->RoleNetInfo().mutable_base_layer()->set_hp(100000);
  monster->monsterInfo->SetHp(100000);
  // One full round: the place and the energy are restored, the skill is played, and the stance
  // from before has to return. The panel's buttons are gone while it plays and back when he is at
  // rest. The last 11 s let it cool down for the next round.
  auto strike = [&] {
    monster->SetPosition(hero->GetPos() + hero->GetForward() * 1.4f, -hero->GetForward());
    Hero().EnergyLogic()->SetEnergy(1);
    World::AdvanceFor(0.5f);  // its bar fills
    const int32 stance = Hero().ThisEnduranceSys()->CurStatus(), health = monster->monsterInfo->Hp();
    EXPECT_EQ(Press('3'), MotionState::VARIANT_3);
    EXPECT_EQ(Playing(), "final");
    EXPECT_TRUE(Hero().BInFinalStatus());
    EXPECT_FALSE(Widgets().tAllStateRoot[0]->ActiveInHierarchy());
    EXPECT_TRUE(WaitFor(MotionState::IDLE));
    EXPECT_EQ(Hero().ThisEnduranceSys()->CurStatus(), stance);
    EXPECT_TRUE(Widgets().tAllStateRoot[0]->ActiveInHierarchy());
    EXPECT_LT(monster->monsterInfo->Hp(), health);
    World::AdvanceFor(11);  // it cools down
  };
  // The rounds start from different conditions: from rest, after a light blow, and after the
  // stance has been changed with Tab. The last would fail if the skill led back to a fixed stance
  // instead of the one before.
  strike();
  Press(kLeft);
  World::AdvanceFor(1);
  strike();
  Hero().EnergyLogic()->SetEnergy(1);
  World::AdvanceFor(0.5f);
  Press(Keys::Tab);
  World::AdvanceFor(1);
  strike();
}

// The model is loaded before the pause but shown and added during it. A pause that stopped just
// the foes present at its beginning would leave this one moving.
TEST_F(Hands, FoesThatComeInAPauseWaitForItsEnd) {
  auto monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
  monster->Preload();
  monster->CreateActualModel(2005);
  World::AdvanceFor(0.2f);
  PauseMonsters(true);
  monster->Show();
  BattleLogicManager::Instance()->AddEntity(monster);
  EXPECT_TRUE(monster->CurAnimCtrl()->IsPause());
  PauseMonsters(false);
  EXPECT_FALSE(monster->CurAnimCtrl()->IsPause());
}

// Four actions are cut short, by a forced change or by a hit, and what each of them had switched
// on must be gone afterwards: the final stance, the transformed stance, the broken state and the
// block.
TEST_F(Hands, InterruptedActionsLeaveNothingBehind) {
  auto stance = [&] { return Hero().ThisEnduranceSys()->CurStatus(); };
  const int32 before = stance();
  auto energy = Hero().EnergyLogic();
  energy->SetEnergy(1);
  World::AdvanceFor(0.5f);
  EXPECT_EQ(Press('3'), MotionState::VARIANT_3);
  // No frame lies between this and the check, so leaving the state must itself restore the stance.
  hero->ForceChangeMotionState(MotionState::IDLE);  // as every screen does that opens
  EXPECT_EQ(stance(), before);

  energy->SetEnergy(1);
  Press(Keys::Tab);
  World::AdvanceFor(1);
  EXPECT_EQ(stance(), 2);
  // So little is left that it is used up in the next frame, in which he is still reeling. The
  // stance must fall back to 1 all the same and not wait for his recovery.
  energy->SetCurEnergy(0.01f);  // runs out while he is hit
  hero->SendEvent(StateEventType::FSM_EVENT_HIT, {1});
  EXPECT_EQ(hero->CurrentMotionState, MotionState::HIT);
  World::Advance(0.02f);
  EXPECT_EQ(stance(), 1);

  hero->ForceChangeMotionState(MotionState::BREAKUP, {"hit"});
  // The flag is set as if the animation of the break were still playing. If it outlasted the
  // forced change, it could bar the blow that follows.
  Hero().BreakLogic()->BInBrokenAnimStatus = true;
  hero->ForceChangeMotionState(MotionState::IDLE);
  EXPECT_EQ(Press(kLeft), MotionState::LATTACK);

  World::AdvanceFor(1);
  hero->m_ActorCtrl->skillUseCtrl->PlaySkillBlock();
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(Hero().IsBlocking);
  hero->ForceChangeMotionState(MotionState::IDLE);
  // Also checked without a frame in between: the block has to end with its state, not at some
  // later step.
  EXPECT_FALSE(Hero().IsBlocking);
}

// Its buttons are away as long as the final skill plays, and no longer, whatever comes before or between.
TEST_F(Hands, TheFinalSkillHidesNothingForGood) {
  // Makes the skill available again from any state. The energy is filled after the 11 s of
  // waiting, so that it is full at the moment of the press.
  auto ready = [&] {
    hero->ForceChangeMotionState(MotionState::IDLE);
    World::AdvanceFor(11);  // it cools down
    Hero().EnergyLogic()->SetEnergy(1);
    World::AdvanceFor(0.1f);
  };
  auto isShown = [] { return Widgets().tAllStateRoot[0]->ActiveInHierarchy(); };
  auto stance = [&] { return Hero().ThisEnduranceSys()->CurStatus(); };

  // In these states the skill is refused. The press must leave the state, the buttons and the
  // stance as they are, and the energy must still suffice for the skill 0.6 s later.
  for (const char* state : {MotionState::GHOST_GOD_SKILL, MotionState::FAINT, MotionState::PROVOCATION}) {
    ready();
    const int32 before = stance();
    hero->ForceChangeMotionState(state, {Proto::Com::GGQ_PosOne});
    EXPECT_EQ(Press('3'), state);
    EXPECT_TRUE(isShown()) << state;
    EXPECT_EQ(stance(), before) << state;
    World::AdvanceFor(0.6f);
    EXPECT_TRUE(Hero().EnergyLogic()->AllowDoFinal()) << state;  // it has cost nothing
  }

  // In a duel its host answers later, and who has been struck by then doesn't hear it.
  ready();
  const int32 stanceBefore = stance();
  // The former game state is kept here and put back below, as the rounds that follow are played
  // outside a duel.
  const auto fight = std::exchange(GameAppStateManager::mCurrentGameAppState, GameAppState::BattlePVP);
  hero->ForceChangeMotionState(MotionState::GHOST_GOD_SKILL, {Proto::Com::GGQ_PosOne});
  Press('3');
  // In a duel the buttons go at once, before any answer. As none takes effect here, they have to
  // return by themselves within 1.1 s, with the stance unchanged.
  EXPECT_FALSE(isShown());
  World::AdvanceFor(1.1f);
  EXPECT_TRUE(isShown());
  EXPECT_EQ(stance(), stanceBefore);
  GameAppStateManager::mCurrentGameAppState = fight;

  // Sixteen rounds, hit at 0.02 s, 0.12 s and so on up to 1.52 s after the skill began. This way
  // the interruption falls into different phases of it, and the buttons have to be back in the
  // same instant whatever the phase.
  for (float moment = 0.02f; moment < 1.6f; moment += 0.1f) {
    ready();
    const int32 before = stance();
    EXPECT_EQ(Press('3'), MotionState::VARIANT_3);
    World::AdvanceFor(moment);
    hero->SendEvent(StateEventType::FSM_EVENT_HIT, {1});
    EXPECT_TRUE(isShown()) << moment;
    EXPECT_TRUE(WaitFor(MotionState::IDLE)) << moment;
    EXPECT_TRUE(isShown()) << moment;
    EXPECT_EQ(stance(), before) << moment;
  }
  // The menu must still open after all these interruptions.
  Press(Keys::Escape);
  EXPECT_TRUE(Widgets().goExitPanel->ActiveInHierarchy());
}

// Running out of energy ends the transformed stance, but it must not act as a switch. Here he has
// already changed back by key, so the stance has to stay at 1.
TEST_F(Hands, EnergyThatRunsOutTransformsNobody) {
  auto stance = [&] { return Hero().ThisEnduranceSys()->CurStatus(); };
  Hero().EnergyLogic()->SetEnergy(1);
  Press(Keys::Tab);
  World::AdvanceFor(6);  // its button cools down
  Press(Keys::Tab);
  World::AdvanceFor(1);
  EXPECT_EQ(stance(), 1);
  Hero().EnergyLogic()->SetCurEnergy(0.01f);
  World::AdvanceFor(1);
  EXPECT_EQ(stance(), 1);
}

TEST_F(Hands, LeaveAFoeToTheFire) {
  constexpr int32 kFire = 116;
  auto monster = MakeMonster(false);
  // The hits come first and the hit points are lowered afterwards. No further blow follows, so
  // what kills the foe within 5 s is what the hits have left burning.
  for (int32 i = 0; i < 3; i++)
    monster->BeHitted(hero, DataManager::Instance()->GetSkillHurt(kFire, 1), Vector3::zero, false, 0, false);
  monster->monsterInfo->SetHp(10);
  EXPECT_TRUE(WaitUntil([&] { return monster->GetCurStateName() == "death"; }, 5)) << monster->monsterInfo->Hp();
}

// Freezing and pausing both act on the speed of the animation. The end of a pause must bring back
// the frozen 0, not the normal speed.
TEST_F(Hands, NoPauseThawsAMonster) {
  auto monster = MakeMonster(false);
  monster->CurAnimCtrl()->SetFrozenSpeed(0);
  PauseFight(true);
  PauseFight(false);
  EXPECT_EQ(monster->m_EntityGo->Get<Animator>()->speed, 0);
}

// A gamepad has one button to open a chest and to roll.
TEST_F(Hands, RollBesideAChestAmidAFightOnly) {
  constexpr int32 kA = Keys::Gamepad;
  Press(kA);  // tells that he plays with it
  int32 opened = 0;
  // The chest opens on both rounds, in a fight or not. The fight decides just whether the same
  // press makes him roll as well.
  Panel()->AddChestInteraction([&] { opened++; }, false);
  for (bool isFight : {false, true}) {
    // The press that introduced the gamepad, or the round before, may have started a movement.
    // Without waiting for its end, the state after the next press would prove nothing.
    ASSERT_TRUE(WaitFor(MotionState::IDLE));
    BattleSceneManager::Instance()->SetHaveBattleEntiy(isFight);
    Press(kA);
    EXPECT_EQ(hero->CurrentMotionState, isFight ? MotionState::ROLL : MotionState::IDLE);
  }
  EXPECT_EQ(opened, 2);
}

// A monster that a quick hand alone can beat: at 40 % of its life it waits to be held down.
class QuickHands : public Hands {
 protected:
  // Leads up to the moment when the first mark can be struck, with time slowed down. The tests of
  // this fixture begin right there, so they have to act soon or lose.
  void SetUp() override {
    Hands::SetUp();
    Scene()->CreateEnermy(2008, 1000, false, false, 1);
    World::AdvanceFor(0.2f);
    monster = Scene()->curMonster;
    monster->SetPosition(hero->GetPos() + hero->GetForward() * 3, -hero->GetForward());
    monster->monsterInfo->SetHp(monster->monsterInfo->HpMax() / 10);
    // Set to a tenth, the foe would be below its limit. This call lifts it back to 40 %, which the
    // next line confirms, and makes it wait to be held down.
    monster->monsterInfo->CheckLimitHP();
    EXPECT_EQ(Share(), 40);
    // The button appears once the foe is weakened and the hero may seize it. Pressing before that
    // would be of no use.
    for (float time = 0; time < 5 && !Widgets().QTEBtn->ActiveInHierarchy(); time += 0.02f) World::Advance(0.02f);
    EXPECT_EQ(monster->GetCurStateName(), "weakened");
    Press('f');
    EXPECT_TRUE(WaitFor(MotionState::QTE));
    EXPECT_TRUE(CustomInputManager::Instance()->isQTE);
    for (float time = 0; time < 3 && !Mark(); time += 0.02f) World::Advance(0.02f);
    EXPECT_TRUE(Mark());
    EXPECT_LT(Time::timeScale, 1);
  }
  // Whole numbers, rounded down: 599 of 1000 gives 59.
  int32 Share() const { return monster->monsterInfo->Hp() * 100 / monster->monsterInfo->HpMax(); }
  // Null while the screen is closed or the mark is hidden, so the result also serves as the answer
  // to whether a tap is wanted now.
  static Handle<SceneObject> Mark() {
    auto screen = GameUIRoots::Get<QTEScreenPanel>();
    auto mark = screen ? screen->mPanelRoot->FindBelow("aQuickHit")->Child(0) : nullptr;
    return mark && mark->ActiveInHierarchy() ? mark : nullptr;
  }
  // Checks that input and time are back to normal: he moves by more than 1 within a second and
  // strikes on a press. It leaves him in the middle of that blow, so it belongs at the end of a
  // test.
  void ExpectFree() {  // in the player's hands again
    EXPECT_FALSE(CustomInputManager::Instance()->isQTE);
    EXPECT_EQ(Time::timeScale, 1);
    const Vector3 place = hero->GetPos();
    Input::SetKey('d', true);
    World::AdvanceFor(1);
    Input::SetKey('d', false);
    EXPECT_GT(Vector3::Distance(hero->GetPos(), place), 1);
    EXPECT_EQ(Press(kLeft), MotionState::LATTACK);
  }
  Handle<EntityMonsterNormal> monster;
};

TEST_F(QuickHands, Win) {
  // The leading colons reach the helper that clicks on widgets, which the fixture of the same name
  // would otherwise hide. The mark is looked up for each tap, since it may change with the one
  // before.
  for (int32 taps = 0; taps < 3; taps++) {
    ::Hands::Click(Mark());
    World::Advance(0.02f);
  }
  EXPECT_EQ(Time::timeScale, 1);
  EXPECT_TRUE(WaitFor(MotionState::IDLE));
  EXPECT_TRUE(monster->monsterInfo->IsDie);
  ExpectFree();
}

// The menu can be opened while the foe is held down. Neither the tap nor the 5 s spent in it may
// count, so afterwards the mark is still there and time is still slow.
TEST_F(QuickHands, WinByKeysAndPause) {
  Press(Keys::Escape);
  EXPECT_TRUE(Widgets().goExitPanel->ActiveInHierarchy());
  Press('f');
  World::AdvanceFor(5);
  Press(Keys::Escape);  // goes on
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(Widgets().goExitPanel->ActiveInHierarchy());
  ASSERT_TRUE(Mark());
  EXPECT_LT(Time::timeScale, 1);
  // Three different keys each count as one tap, from the keyboard and from the gamepad, and
  // together they win.
  for (int32 key : {int32{'f'}, int32{Keys::Gamepad}, Keys::Gamepad + 5}) {  // A, RB
    Press(key);
    World::Advance(0.02f);
  }
  EXPECT_TRUE(WaitFor(MotionState::IDLE));
  EXPECT_TRUE(monster->monsterInfo->IsDie);
  ExpectFree();
}

TEST_F(QuickHands, LoseWhenTheyWait) {
  EXPECT_TRUE(WaitFor(MotionState::IDLE, 8));
  EXPECT_EQ(Share(), 59);  // it has found back to its strength, and can be beaten the long way now
  ExpectFree();
  EXPECT_NE(monster->GetCurStateName(), "weakened");
  // The limit is gone now. In the set-up the same two calls lifted the foe to 40 %, but here a
  // single hit point stays, so ordinary blows can kill it.
  monster->monsterInfo->SetHp(1);
  monster->monsterInfo->CheckLimitHP();
  EXPECT_EQ(monster->monsterInfo->Hp(), 1);
}

// Another foe strikes the hero before the last stroke: it can be held down again.
TEST_F(QuickHands, StruckBeforeTheLastStroke) {
  for (int32 taps = 0; taps < 3; taps++) ::Hands::Click(Mark()), World::Advance(0.02f);
  // All taps are done, but the foe isn't dead yet: the last stroke is still to come. The hit falls
  // into that gap.
  ASSERT_TRUE(WaitUntil([&] { return monster->GetCurStateName() == "beaten"; }, 3));
  hero->ForceChangeMotionState(MotionState::HIT, {0});
  EXPECT_TRUE(WaitUntil([&] { return Widgets().QTEBtn->ActiveInHierarchy(); }, 8)) << monster->GetCurStateName();
}

// It dies of something else, and is gone before he has finished.
TEST_F(QuickHands, HoldNobody) {
  // The foe dies and leaves the world while the hero still holds it. His state has to end without
  // it and give back control and normal time.
  BattleLogicManager::Instance()->KillMonster(2008);
  monster->OnLeaveWorld();
  EXPECT_TRUE(WaitFor(MotionState::IDLE, 8));
  ExpectFree();
}

// Or as it tears itself free: it can be beaten the long way.
TEST_F(QuickHands, StruckAsItFreesItself) {
  // Waits until the foe is breaking loose, then interrupts the hero. The lost round has to be
  // completed all the same, so that a single hit point isn't lifted back to the limit.
  ASSERT_TRUE(WaitUntil([&] { return monster->GetCurStateName() == "freed"; }, 8));
  hero->ForceChangeMotionState(MotionState::HIT, {0});
  World::AdvanceFor(3);
  monster->monsterInfo->SetHp(1);
  monster->monsterInfo->CheckLimitHP();
  EXPECT_EQ(monster->monsterInfo->Hp(), 1);
}

// Whoever runs out of breath while it reels, or behind its shield, strikes again all the same.
TEST_F(Hands, LetNobodyStandThereForEver) {
  const struct {
    int32 monster;
    const char* state;
  } rows[] = {{2075, "weakened"}, {2054, "guard"}};
  for (auto& [id, state] : rows) {
    Scene()->CreateEnermy(id, 1000, false, false, 1);
    World::AdvanceFor(0.2f);
    auto monster = Scene()->curMonster;
    monster->SetPosition(hero->GetPos() + hero->GetForward() * 2.5f, -hero->GetForward());
    monster->monsterInfo->SetHp(150);
    auto endurance = monster->monsterInfo->EnduranceLogic();
    // The comma refills the hero in each frame before the question is asked, so that he survives
    // up to 30 s of waiting.
    ASSERT_TRUE(WaitUntil([&] { return Hero().SetHp(1000), monster->GetCurStateName() == state; }, 30)) << id;
    // Just some foes have this second kind of endurance, hence the check. Both kinds are emptied,
    // and the foe must still find its way to an attack within 15 s.
    if (auto boss = monster->monsterInfo->BossEndurance()) boss->DeductEndurance(1000, 0);
    endurance->SetCurEndurance(0);
    EXPECT_TRUE(WaitUntil([&] { return monster->GetCurStateName().starts_with("attack"); }, 15)) << id;
    SendFoesAway();
  }
}

// Three marks and a stroke.
TEST_F(Hands, BeatTheMasterOfTheSluices) {
  Scene()->CreateEnermy(2075, 1000, false, false, 1);
  World::AdvanceFor(0.2f);
  auto master = Scene()->curMonster;
  master->SetPosition(hero->GetPos() + hero->GetForward() * 3, -hero->GetForward());
  master->monsterInfo->SetHp(1);
  master->monsterInfo->CheckLimitHP();
  EXPECT_TRUE(WaitUntil([&] { return Widgets().QTEBtn->ActiveInHierarchy(); }, 8)) << master->GetCurStateName();
  Press('f');
  // A prompt counts as soon as it is visible and time has slowed down. A press before both are
  // true could come too early.
  auto isAskedFor = [](const char* what) {
    auto screen = GameUIRoots::Get<QTEScreenPanel>();
    auto prompt = screen ? screen->mPanelRoot->FindBelow(what) : nullptr;
    return prompt && prompt->ActiveInHierarchy() && Time::timeScale < 1;
  };
  ASSERT_TRUE(WaitUntil([&] { return isAskedFor("aSeriesHit"); }, 5));
  // Six presses at most, and none after the prompt has gone, so that no press too many runs into
  // the next task.
  for (int32 presses = 0; presses < 6 && isAskedFor("aSeriesHit"); presses++) Press('f'), World::AdvanceFor(0.3f);
  ASSERT_TRUE(WaitUntil([&] { return isAskedFor("aSlider"); }, 5));
  // The first and last points come twice. The button goes down after the first frame, so the
  // second holds it at the start; then it passes the middle and rests a frame at the end before it
  // is let go. The points are (700, 500), (760, 430) and (820, 360).
  for (float share : {0.0f, 0.0f, 0.5f, 1.0f, 1.0f}) {  // along the line
    Input::SetMousePosition(Vector2{700, 500} + Vector2{120, -140} * share);
    World::Advance(0.02f);
    Input::SetKey(Keys::MouseLeft, true);
  }
  Input::SetKey(Keys::MouseLeft, false);
  // A beaten foe may have left the world already, in which case its handle is empty. That counts
  // as a win as well.
  EXPECT_TRUE(WaitUntil([&] { return !master || master->monsterInfo->IsDie; }, 5));
  EXPECT_EQ(Time::timeScale, 1);
}

// Kept at a distance he turns his wheel again and again.
TEST_F(Hands, KeepTheWheelmanAtHisWheel) {
  Scene()->CreateEnermy(2074, 1000, false, false, 1);
  World::AdvanceFor(0.2f);
  auto wheelman = Scene()->curMonster;
  int32 turns = 0;
  std::string before;
  auto hasTurnedTwice = [&] {
    const std::string now = wheelman->GetCurStateName();
    // Put back to a distance of 8 in each frame except while it turns the wheel, so it can't come
    // close and its turning isn't disturbed.
    if (now != "turning") wheelman->SetPosition(hero->GetPos() + hero->GetForward() * 8, -hero->GetForward());
    // Counts the frames in which turning begins, not those in which it goes on. The state is
    // remembered right after, so being asked again in the same frame adds nothing.
    turns += now == "turning" && before != now;
    before = now;
    return turns == 2;
  };
  EXPECT_TRUE(WaitUntil(hasTurnedTwice, 20)) << turns;
}

// Bosses reel first.
TEST_F(Hands, AreStruckAgainByWhoeverWasTired) {
  for (int32 kind : {2005, 2031}) {
    Scene()->CreateEnermy(kind, 3000, false, false, 1);
    World::AdvanceFor(0.2f);
    auto foe = Scene()->curMonster;
    foe->SetPosition(hero->GetPos() + Vector3{0, 0, 3}, {0, 0, -1});
    World::AdvanceFor(0.5f);
    // Bosses carry their own endurance and are emptied through it, by exactly what they have.
    // Others are set to 0 directly. Either way a new attack must begin within 8 s.
    if (auto boss = foe->monsterInfo->BossEndurance())
      boss->DeductEndurance(boss->CurEndurance(), 0);
    else
      foe->monsterInfo->EnduranceLogic()->SetCurEndurance(0);
    EXPECT_TRUE(WaitForBlow(foe)) << kind;
    SendFoesAway();
  }
}

// Who fights by himself never holds it down: it has to be beaten all the same.
TEST_F(Hands, TheWardenFallsToAHeroWhoFightsByHimself) {
  Scene()->CreateEnermy(2008, 3000, false, false, 1);
  World::AdvanceFor(0.2f);
  // Taken before the two others are made, as each of them becomes the current monster in turn.
  auto warden = Scene()->curMonster;
  std::vector<Handle<EntityMonsterNormal>> others = {MakeMonster(true), MakeMonster(true)};
  others[0]->SetPosition(hero->GetPos() + Vector3{-1, 0, 1}, {0, 0, -1});
  warden->SetPosition(hero->GetPos() + Vector3{0, 0, 3}, {0, 0, -1});
  // From here the AI plays the hero and no key is pressed. He is refilled in each frame and has
  // 120 s to win among three foes, without ever holding the warden down.
  hero->SetIsRobot(true, {"SearchingRoad"});
  hero->playerAI->StartAI(false);
  EXPECT_TRUE(WaitUntil(
      [&] {
        Hero().SetHp(Hero().HpMax());
        return !warden || warden->monsterInfo->IsDie;
      },
      120));
}

// A hit from elsewhere breaks off the hold. Three seconds later nothing of it may be left: not the
// slow time, nor the keys that belong to it.
TEST_F(QuickHands, AreFreeAfterABlowFromAside) {
  hero->ForceChangeMotionState(MotionState::HIT, {0});
  World::AdvanceFor(3);
  ExpectFree();
}

TEST_F(Hands, RidesAMonster) {
  auto monster = MakeMonster(false);
  RidingManager::Instance()->StartRiding(monster);
  World::Advance(0.02f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::RIDING);
  // The stick is off while he climbs up and comes back when the mounting animation ends.
  EXPECT_FALSE(InputManager::JoyStickEnable);
  hero->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);  // he is up
  World::AdvanceFor(0.1f);
  EXPECT_TRUE(InputManager::JoyStickEnable);
  EXPECT_EQ(Press(kLeft), MotionState::RIDING);
  // A press doesn't change his own state. The blow is handed to the mount as a value that its
  // state machine reads.
  EXPECT_EQ(monster->mGlobalStrValue.Or("FSM_EVENT_RIDING_ATTACK"), "1");
  // A second foe stands ready, so that the lock is refused because he rides and not for want of a
  // target.
  MakeMonster(false);
  Press(kMiddle);
  EXPECT_FALSE(hero->UseLockCamera) << "he would ride round and round the other";
  // The mount is moved by 1 and he has to be with it in the next frame: the rider follows the
  // mount's place.
  monster->m_EntityGo->SetPosition(monster->GetPos() + Vector3::forward);
  World::Advance(0.02f);
  EXPECT_LT(Vector3::Distance(hero->GetPos(), monster->GetPos()), 0.1f);

  RidingManager::Instance()->FinishRiding();
  hero->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  World::AdvanceFor(0.1f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_EQ(Press(kLeft), MotionState::LATTACK);
}

// Its host has left the room, and it with him.
TEST_F(Hands, ComeDownWhenTheMountHasGone) {
  // The mount vanishes once while he is still climbing up and once when he sits. Both times he
  // must be on his feet within half a second and able to strike.
  for (bool isUp : {false, true}) {
    auto monster = MakeMonster(false);
    RidingManager::Instance()->StartRiding(monster);
    World::Advance(0.02f);
    if (isUp) hero->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
    World::AdvanceFor(0.1f);
    AppGlobal::ActiveGameWrold->RemoveEntity(monster);
    World::AdvanceFor(0.5f);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE) << isUp;
    EXPECT_EQ(Press(kLeft), MotionState::LATTACK) << isUp;
    EXPECT_TRUE(WaitFor(MotionState::IDLE));
  }
  auto monster = MakeMonster(false);
  RidingManager::Instance()->StartRiding(monster);
  World::AdvanceFor(0.1f);
  // Here he dies before the mount goes. Losing it must lead to his death and not bring him back to
  // rest.
  hero->HurtDamage(1000000);  // of poison, on his way up
  AppGlobal::ActiveGameWrold->RemoveEntity(monster);
  EXPECT_TRUE(WaitFor(MotionState::DEAD));
}

TEST_F(Hands, StaysThisSideOfAWallWhenItRides) {
  Scene()->CreateEnermy(2082, 5000, false, false, 1);
  World::AdvanceFor(0.2f);
  auto ox = Scene()->curMonster;
  ox->SetPosition(hero->GetPos() + Vector3::forward * 3, Vector3::forward);
  // The wall's near side. Its centre lies 0.5 further on and it is 1 thick, so it begins exactly
  // here, 3 from the mount.
  const float edge = ox->GetPos().x + 3;
  auto wall = SceneObject::Create("Wall");
  wall->SetPosition({edge + 0.5f, 1, ox->GetPos().z});
  wall->Add<BoxCollider>()->size = {1, 6, 60};
  wall->layer = TagManager::CameraDecLayer;
  RidingManager::Instance()->StartRiding(ox);
  World::Advance(0.02f);
  hero->SendEvent(StateEventType::STATE_EVENT_ANIMATION_PLAY_END);
  World::AdvanceFor(0.1f);
  Input::SetKey(kLeft, true);  // blow after blow, and each carries both a step on
  for (int i = 0; i < 4; i++) {
    // Turned towards the wall again before each second of blows, so that all the steps push
    // against it.
    hero->m_EntityGo->SetForward(Vector3::right);
    World::AdvanceFor(1);
  }
  EXPECT_EQ(hero->m_ActorCtrl->m_AnimCtrl->NowAnimName(), "attack_ridden");
  Input::SetKey(kLeft, false);
  World::AdvanceFor(1);
  // The mount starts 3 from the wall and has to stop about 2.6 from it. It thus gains some 0.4 in
  // four seconds of blows, because its length before the rider is taken into account.
  EXPECT_NEAR(hero->GetPos().x, edge - 2.6f, 0.2f) << "nor does its head reach into the wall";
  hero->m_EntityGo->SetForward(Vector3::forward);  // the wall is where he gets down
  World::Advance(0.02f);
  RidingManager::Instance()->FinishRiding();
  World::AdvanceFor(2);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  // Getting down puts him beside the mount. That place must not lie inside or beyond the wall.
  EXPECT_LT(hero->GetPos().x, edge);
}

TEST_F(Hands, DiesOnceAndWoundsAgainAfterItsRevival) {
  int32 deaths = 0;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_Player_Dead,
                                           Action<const Message<MsgConst>&>([&](auto&) { deaths++; }));
  auto monster = MakeMonster(true);
  Hero().SetHp(1);
  // With one hit point, the next blow that lands kills him. The message of his death may be sent
  // once only, even though the foe goes on until its AI is switched off below.
  for (float time = 0; time < 10 && hero->CurrentMotionState != MotionState::DEAD; time += 0.02f) World::Advance(0.02f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::DEAD);
  monster->isUseAI = false;
  EXPECT_TRUE(WaitUntil([] { return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()); }, 6));
  EXPECT_EQ(deaths, 1);
  Store()->HandlerSpaceInstanceLeaveFaild();  // as the server answers
  auto advice = GameUIRoots::Get<InstanceResultScreen>()->control->failedResultControl;
  ASSERT_TRUE(advice->object->ActiveInHierarchy());
  EventCamera::Click(advice->btnEquip);  // its page comes in place of the result, and leads back to it
  World::AdvanceFor(0.5f);
  ASSERT_TRUE(GameUIRoots::Get<EquipBagScreen>());
  EXPECT_FALSE(advice->object->ActiveInHierarchy());
  GameUIRoots::Close<EquipBagScreen>();
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(advice->object->ActiveInHierarchy());
  // Revived while the page of his defeat is still open. He must have his hit points back and be
  // able to wound the same foe as before.
  Scene()->Revive();
  World::AdvanceFor(1);
  EXPECT_GT(Hero().Hp(), 1);
  ASSERT_TRUE(WaitFor(MotionState::IDLE));
  monster->SetPosition(hero->GetPos() + hero->GetForward() * 1.4f, -hero->GetForward());
  const int32 health = monster->monsterInfo->Hp();
  EXPECT_EQ(Press(kLeft), MotionState::LATTACK);
  World::AdvanceFor(1);
  EXPECT_LT(monster->monsterInfo->Hp(), health);
}

// Blows that go on after his death don't click on the page of his defeat.
TEST_F(Hands, ClickNothingWhileTheyStrike) {
  auto result = [] { return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()); };
  hero->SendEvent(StateEventType::FSM_EVENT_DIE);
  // He goes on striking while the page is on its way, up to six times with 1.4 s for it to appear
  // after each.
  for (int32 blow = 0; blow < 6 && !result(); blow++) Press(kLeft, 0.1f), WaitUntil(result, 1.4f);
  ASSERT_TRUE(result());
  Store()->HandlerSpaceInstanceLeaveFaild();  // as the server answers
  for (int32 blow = 0; blow < 6; blow++) {
    // Six blows of about 0.42 s, with a step between them, stretch over nearly 4 s, and the cursor
    // stays locked through all of them. One second of rest afterwards is enough to free it.
    EXPECT_TRUE(Input::cursorLocked) << blow;
    Press(kLeft, 0.1f);
    World::AdvanceFor(0.3f);
    if (blow == 1) Press('w', 1), World::AdvanceFor(0.3f);  // a step forward between them
  }
  World::AdvanceFor(1);
  EXPECT_TRUE(Input::cursorVisible);
}

// A menu that the player calls himself frees the cursor at once, even right after a blow. The page
// of a defeat, which comes unasked, waits for his hands to rest.
TEST_F(Hands, ReachTheMenuThatTheyCallBetweenBlows) {
  Press(kLeft, 0.1f);
  Press(Keys::Escape, 0.1f);
  EXPECT_TRUE(Widgets().goExitPanel->ActiveInHierarchy());
  EXPECT_FALSE(Input::cursorLocked);
}

TEST_F(Hands, ReachADefeatsPageThoughAStickNeverRests) {
  auto result = [] { return GameUIRoots::Get<InstanceResultScreen>(); };
  // A small constant tilt, as of a worn stick. It must not pass for a hand that is still playing,
  // or the cursor would stay locked for good.
  Input::SetAxis("GamePad_Axis_X", 0.2f);
  hero->SendEvent(StateEventType::FSM_EVENT_DIE);
  for (float time = 0; time < 8 && !result(); time += 0.4f) Press(kLeft, 0.1f), World::AdvanceFor(0.3f);
  ASSERT_TRUE(result());
  Store()->HandlerSpaceInstanceLeaveFaild();  // as the server answers
  World::AdvanceFor(5);
  EXPECT_FALSE(Input::cursorLocked);
  Input::SetAxis("GamePad_Axis_X", 0);
}

TEST_F(Hands, ReachADefeatsPageThoughTheyNeverPause) {
  hero->SendEvent(StateEventType::FSM_EVENT_DIE);
  auto strike = [this] { Press(kLeft, 0.1f), World::AdvanceFor(0.3f); };
  for (int32 blow = 0; blow < 20 && !GameUIRoots::Get<InstanceResultScreen>(); blow++) strike();
  Store()->HandlerSpaceInstanceLeaveFaild();  // as the server answers
  // Up to 25 more blows, a little over 10 s. The wait for a rest has an end: at some point within
  // that time the cursor comes free although he keeps striking.
  for (int32 blow = 0; blow < 25 && Input::cursorLocked; blow++) strike();
  EXPECT_FALSE(Input::cursorLocked);
}

// Hero and last foe fall within a second.
TEST_F(Hands, WinOrLoseALevelOnce) {
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVE;
  // Two lambdas have different types and couldn't stand on both sides of the question mark below.
  // As std::function they can.
  const std::function<void()> die = [&] { hero->SendEvent(StateEventType::FSM_EVENT_DIE); }, win = [] {
    XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelFinish);
  };
  for (bool diesFirst : {true, false}) {
    (diesFirst ? die : win)();
    World::AdvanceFor(0.5f);
    (diesFirst ? win : die)();
    ASSERT_TRUE(WaitUntil([] { return static_cast<bool>(GameUIRoots::Get<InstanceResultScreen>()); }, 8));
    World::AdvanceFor(4);
    // Half a second after the first event comes the opposite one, and 4 s later the outcome must
    // still be that of the first.
    EXPECT_EQ(AppGlobal::isPlayerDead, diesFirst);
    // The page is closed and the hero revived so that the second round starts with neither an open
    // result nor a dead hero.
    GameUIRoots::Close<InstanceResultScreen>();
    Scene()->Revive();
    World::AdvanceFor(1);
  }
}

TEST_F(Hands, LeavesByTheMenu) {
  // Something else is being offered when the menu is called. The menu has to come out on top and
  // take the keys.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EnterInteracArea, 0);  // the tree's store, say
  Press(Keys::Escape);
  World::AdvanceFor(0.1f);
  ASSERT_TRUE(Widgets().goExitPanel->ActiveInHierarchy());
  // The game's time stands still while frames go on, so the menu still reacts to the steps that
  // follow.
  EXPECT_EQ(Time::timeScale, 0);
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(Input::cursorVisible);
  EXPECT_EQ(CustomInputManager::Instance()->GetTopPushKey(), "firstPanel_Exitpanel");
  Press(Keys::Escape);  // goes on
  World::AdvanceFor(0.1f);
  EXPECT_FALSE(Widgets().goExitPanel->ActiveInHierarchy());
  EXPECT_EQ(Time::timeScale, 1);
  Press(kLeft);
  Press(Keys::Escape, 0.1f);
  ASSERT_TRUE(Widgets().goExitPanel->ActiveInHierarchy());
  Press(Keys::Return, 0.1f);  // too, right after a blow
  EXPECT_FALSE(Widgets().goExitPanel->ActiveInHierarchy());
  constexpr int32 kA = Keys::Gamepad, kStart = 337;
  // The same button first rolls and then, after Start, belongs to the menu. At the end the menu
  // has to be closed.
  Press(kA, 0.2f);  // rolls
  Press(kStart, 0.4f);
  Press(kA, 0.2f);
  EXPECT_FALSE(Widgets().goExitPanel->ActiveInHierarchy());
  World::AdvanceFor(1);
  Press(Keys::Escape);
  World::AdvanceFor(0.1f);
  // Set just before leaving, so that the button for the city is pressed as in an ordinary level.
  GameAppStateManager::mCurrentGameAppState = GameAppState::BattlePVE;
  ::Hands::Click(Widgets().BackMainCity);
  World::AdvanceFor(0.5f);
  ASSERT_TRUE(Panel());  // it asks first
  ::Hands::Click(GameUIRoots::Get<PopDialogScreen>()->control->btnYes);
  World::AdvanceFor(0.5f);
  // The fight is left once the question has been answered with yes, not with the first click.
  EXPECT_FALSE(Panel());
  EXPECT_EQ(GameAppStateManager::GetCurrentWorldState(), GameAppState::ReLogin);  // nobody has logged in
}

}  // namespace
