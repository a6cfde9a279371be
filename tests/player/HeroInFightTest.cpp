/*
 * Plays the hero through short scenes with simulated keys, events and direct calls to the
 * managers, and checks the motion state, figure, place or health that he ends up with. The fixture
 * gives him an empty beach, so a test that needs a foe creates one and takes it from the scene's
 * curMonster. Small helpers bring him into a condition first: an outfit, the wolf's shape, ice.
 * Since moves begin and end over several frames, results are mostly awaited with Sees, which steps
 * the world until a condition holds or its time runs out. Keys set with Input::SetKey stay down
 * until they are let go, so a scene has to release them before the next one starts.
 */
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Heroes.h"
#include "battle/flow/WitchTime.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/scene/SceneInteractionManager.h"
#include "battle/skill/ElementResist.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/skill/SoulManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "com/com_ghost_god.pb.h"
#include "content/ResourceManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "data/data_fashion_info.pb.h"
#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Solid.h"
#include "engine/scene/Time.h"
#include "engine/ui/EventListener.h"
#include "engine/ui/Hands.h"
#include "engine/ui/Sprite.h"
#include "features/quests/QuestNetInfo.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectPrefabCtrl.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqLevelLogicInterface.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "player/ActorCtrl.h"
#include "player/BSController.h"
#include "player/BSFemaleController.h"
#include "player/FemaleSkillUseCtrl.h"
#include "player/MotionState.h"
#include "player/QTEManager.h"
#include "player/input/InputManager.h"
#include "player/moves/ClimbingManager.h"
#include "player/moves/JumpingManager.h"
#include "tests/tools/Sandbox.h"

namespace {

// The hero on his beach, alone.
class HeroInFight : public Sandbox {
 protected:
  // The base has to run first, for the hero is read from AppGlobal after it. The foes are sent
  // away after 1.5 seconds of play, so a test begins with him alone.
  void SetUp() override {
    Sandbox::SetUp();
    hero = AppGlobal::m_MainPlayer;
    World::AdvanceFor(1.5f);
    SendFoesAway();
  }
  // Measures the straight line between the first and the last place, not the length of the path:
  // who walks there and back has walked nothing. What moves him is whatever key is still held.
  float Walked(float seconds) {
    const Vector3 from = hero->GetPos();
    World::AdvanceFor(seconds);
    return Vector3::Distance(from, hero->GetPos());
  }
  // With a weapon of the wardrobe.
  void Carry(int32 fashion, int32 style = 0) {
    auto row = DataManager::Instance()->GetFashionDataById(fashion);
    auto worn = MakeShared<Proto::Com::FashionNetInfo>();
    AddWearInfo(*worn, {FashionInfoManager::Wearer()}, 1);
    // The whole wardrobe is replaced by this one piece, so a second call in the same test leaves
    // nothing of the first outfit behind.
    Store()->FashionInfo()->FashionInfoList() = {MakeShared<FashionInfo>(FashionInfo{worn, row})};
    // Set before the switch, so that the new figure is made while he already wears the outfit; the
    // half second afterwards gives it time to stand.
    hero->fashionInfo = MakeShared<LoadFashionInfo>(row);
    hero->SwitchActualModelByTest(hero->roleInfo->property_id, style);
    World::AdvanceFor(0.5f);
  }
  // Needs outfit 5503 and an anger of 200; at 199 the same key does nothing, as the test of the
  // grey wolf shows. The ASSERT leaves this helper alone when it fails, and the test that called
  // it runs on.
  void TurnIntoTheWolf() {
    Carry(5503);
    hero->roleInfo->SetAnger(200);
    Hands::Press('1');
    ASSERT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::BS_IDLE; }));
  }
  // One huge load of ice is recorded instead of many blows. The freezing itself shows in a later
  // frame, hence the wait.
  void Freeze() {
    hero->roleInfo->erEntity()->CleanEPR(0);
    hero->roleInfo->erEntity()->ERRecord(ELEMENT_RESIST_TYPE::ICE, 100000);
    ASSERT_TRUE(Sees([&] { return hero->isFrozen; }));
  }
  // Asks before each step of 0.02 seconds, so a condition that already holds costs no time, and
  // 0.1 seconds allow about five steps. The condition is asked once more for the result, so one
  // with side effects, such as a key press, runs one time more than the loop needs.
  bool Sees(const std::function<bool()>& what, float seconds = 3) {
    for (; seconds > 0 && !what(); seconds -= 0.02f) World::Advance(0.02f);
    return what();
  }
  // The state is forced, with no wall or gap in the scene, and runs for 0.2 seconds before the
  // blow. HurtPercent takes a share, so 1 is his whole health and not a hundredth of it.
  void DieIn(const char* state) {
    hero->ForceChangeMotionState(state);
    World::AdvanceFor(0.2f);
    hero->HurtPercent(1);
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::DEAD; }));
  }
  // Reads BSController and m_BSGO without asking whether they exist, so it fits the outfit that
  // has a wolf. Once another outfit has replaced it both are gone, and a test has to look at the
  // figure by itself.
  bool IsHimself() const {
    return !hero->BSController->IsInBS() && hero->m_EntityGoTemp->ActiveSelf() && !hero->m_BSGO->ActiveSelf();
  }
  Handle<EntityPlayerMain> hero;
};

// The key stays down while the dialog is open, so it is the dialog that stops him and not a
// released key. The second half switches the automatic fight on and off with the same button and
// expects him to stand still afterwards.
TEST_F(HeroInFight, StandsWhenHeIsTakenOutOfThePlayersHands) {
  Input::SetKey('d', true);
  EXPECT_GT(Walked(0.5f), 1);
  GameUIRoots::ShowDefDialog("hello");
  World::AdvanceFor(0.2f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_LT(Walked(0.5f), 0.1f);
  Input::SetKey('d', false);
  GameUIRoots::CloseCurrentDialog();
  World::AdvanceFor(0.2f);

  Panel()->OnClickFightAuto();
  hero->m_EntityGo->SetForward(Vector3::forward);
  EXPECT_GT(Walked(2), 1);
  const Vector3 ahead = hero->GetForward();
  Input::SetKey('d', true);
  World::AdvanceFor(1);
  // A dot product below 0.3 means that he has turned by more than about 72 degrees from the way he
  // took by himself.
  EXPECT_LT(Vector3::Dot(hero->GetForward(), ahead), 0.3f) << "the player leads him all the same";
  Input::SetKey('d', false);
  Panel()->OnClickFightAuto();
  EXPECT_LT(Walked(2), 0.1f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  // Brings him below half of his health after the automatic fight has been switched off; a tenth
  // of a second later nothing may have lifted him again.
  hero->roleInfo->SetHP(0.2f);
  World::AdvanceFor(0.1f);
  EXPECT_LT(hero->roleInfo->Hp(), hero->roleInfo->HpMax() / 2) << "only who fights by himself can't lose";
}

// Follows one call of the spirit through the cases that could lose or waste it: as the wolf, at
// rest, amid the final skill and under a deadly blow.
TEST_F(HeroInFight, CallsTheSpiritAtHisSide) {
  auto button = Widgets().btnGhost->object;
  EXPECT_FALSE(button->ActiveSelf());  // nobody is there yet
  TurnIntoTheWolf();
  auto spirit = MakeShared<Proto::Com::GhoestGodBaseInfo>();
  spirit->set_pos(Proto::Com::GGQ_PosOne);
  spirit->set_skill_id(5111);
  Hero().InitGhostSkill({spirit});
  Panel()->ShowGhostSkillIcon(true);
  auto press = [&] {
    Hands::Press('4');
    World::AdvanceFor(0.5f);
  };
  press();  // the wolf calls nobody, and nothing cools down
  EXPECT_EQ(hero->CurrentMotionState, MotionState::BS_IDLE);
  // Forcing IDLE alone would leave him a wolf at rest, so SUCCESS comes first and gives him back
  // his own shape.
  hero->ForceChangeMotionState(MotionState::SUCCESS);
  hero->ForceChangeMotionState(MotionState::IDLE);
  press();
  EXPECT_EQ(hero->CurrentMotionState, MotionState::GHOST_GOD_SKILL);
  World::AdvanceFor(4);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);
  EXPECT_TRUE(button->ActiveInHierarchy());
  // The call made above has to cool down before the next one can work.
  World::AdvanceFor(30);
  Hero().EnergyLogic()->SetEnergy(1);
  Hands::Press('3');
  // The press isn't lost: half a second later he is still in his final skill, and 1.2 seconds
  // after that the spirit has been called.
  press();  // amid the final skill
  EXPECT_EQ(hero->CurrentMotionState, MotionState::VARIANT_3);
  World::AdvanceFor(1.2f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::GHOST_GOD_SKILL);
  // The blow takes his whole health, yet death has to wait: he is still in the skill now and dead
  // four seconds later.
  hero->HurtPercent(1);  // nothing interrupts it
  EXPECT_EQ(hero->CurrentMotionState, MotionState::GHOST_GOD_SKILL);
  World::AdvanceFor(4);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::DEAD);
}

// The same deadly blow falls twice. The entry turns the first into a rescue with some health left
// and is then used up, so the second one kills.
TEST_F(HeroInFight, GetsUpAgainOnceWhateverFelledHim) {
  constexpr int32 kSecondDawn = 81002;
  Hero().EntryControl()->AddEntryTTOB(MakeShared<EntryItem>(DataManager::Instance()->GetEntryById(kSecondDawn), 300),
                                      false);
  hero->HurtPercent(1);  // a log
  EXPECT_GT(Hero().Hp(), 0);
  EXPECT_NE(hero->CurrentMotionState, MotionState::DEAD);
  hero->HurtPercent(1);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::DEAD);
}

// Five presses within a quarter of a second fall into one roll, so the count has to be 1 and not
// 5.
TEST_F(HeroInFight, CountsHisRollsNotHisPresses) {
  QuestNetInfo::dodgeCount = 0;
  for (int32 presses = 0; presses < 5; presses++) Hands::Press(Keys::Space), World::AdvanceFor(0.05f);
  EXPECT_EQ(QuestNetInfo::dodgeCount, 1);

  ASSERT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }));
  Hands::Press(Keys::PageUp);  // more keys press buttons, this one that of the parry
  Hands::Press(Keys::Space);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::ROLL);
  Hands::Press(Keys::PageUp);
}

// Checks the memory for presses: a key pressed while another move runs must lead to its own move
// as soon as that one allows it, and a later press takes the place of an earlier one.
TEST_F(HeroInFight, DoesWhatIsPressedMeanwhile) {
  constexpr int32 kLight = Keys::MouseLeft, kHeavy = kLight + 1, kRoll = Keys::Space, kParry = 'q', kLong = '1';
  // A row reads: press first, wait, press next, and the state must come within the last time. In
  // the third row a heavy blow starts, the light one is pressed 0.1 seconds later and has to begin
  // within one second. The parry after a blow has 0.1 seconds, so it has to cut in rather than
  // wait for the end.
  const struct {
    int32 first;
    float seconds;  // until the next press
    int32 next;
    const char* state;
    float within;
  } presses[] = {
      {kLight, 0.1f, kParry, MotionState::Block, 0.1f},     {kHeavy, 0.1f, kParry, MotionState::Block, 0.1f},
      {kHeavy, 0.1f, kLight, MotionState::LATTACK, 1},      {kLong, 0.1f, kLight, MotionState::LATTACK, 1.3f},
      {kLong, 0.1f, kHeavy, MotionState::HATTACK, 1.3f},    {kRoll, 0.1f, kLight, MotionState::LATTACK, 0.5f},
      {kRoll, 0.1f, kHeavy, MotionState::HATTACK, 0.5f},    {kRoll, 0.5f, kParry, MotionState::Block, 0.1f},
      {kParry, 0.1f, kHeavy, MotionState::HATTACK, 0.7f},   {kParry, 0.5f, kRoll, MotionState::ROLL, 0.1f},
      {kParry, 0.2f, kLong, MotionState::LongAttack, 0.9f},
  };
  for (auto& press : presses) {
    World::AdvanceFor(5);  // whatever cools down
    Hands::Press(press.first);
    World::AdvanceFor(press.seconds);
    Hands::Press(press.next);
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == press.state; }, press.within))
        << press.first << ", then " << press.next << ": " << hero->CurrentMotionState;
  }

  World::AdvanceFor(5);
  for (int32 key : {kRoll, kRoll, kLight}) {  // the blow follows the second roll
    Hands::Press(key);
    World::AdvanceFor(0.2f);
  }
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::LATTACK; }, 1));

  World::AdvanceFor(5);
  for (int32 key : {kRoll, kHeavy, kParry}) {  // the parry takes the place of the blow, which isn't begun, nor paid for
    Hands::Press(key);
    World::AdvanceFor(0.1f);
  }
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState != MotionState::ROLL; }, 0.5f));
  EXPECT_EQ(hero->CurrentMotionState, MotionState::Block);

  // The four moments lie 0.02 seconds apart, which is one step of Sees, so a single frame that
  // swallowed the press would show up.
  for (float last : {0.4f, 0.42f, 0.44f, 0.46f}) {  // in each frame of a hit
    World::AdvanceFor(5);
    hero->SendEvent(StateEventType::FSM_EVENT_HIT, {UnitHurtType::CommonStand, UnitHurtType::CommonStand});
    World::AdvanceFor(last);
    Hands::Press(kHeavy);
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::HATTACK; }, 0.1f)) << last;
  }
  World::AdvanceFor(5);
  // The jump is forced and ended by its event, so he gets into the landing without a place to leap
  // from.
  hero->ForceChangeMotionState(MotionState::JUMP);
  hero->SendEvent(StateEventType::FSM_EVENT_JUMPING_END);  // he lands among foes
  World::AdvanceFor(0.3f);
  Hands::Press(kLight);
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::LATTACK; }, 0.3f));
  World::AdvanceFor(5);
  // Set to zero before the hit, so that 0 at the end proves that the roll was replaced and not
  // merely cut short.
  QuestNetInfo::dodgeCount = 0;
  hero->SendEvent(StateEventType::FSM_EVENT_HIT, {UnitHurtType::CommonStand, UnitHurtType::CommonStand});
  World::AdvanceFor(0.1f);
  Hands::Press(kRoll);  // the next press takes its place
  Hands::Press(kParry);
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::Block; }, 0.3f));
  EXPECT_EQ(QuestNetInfo::dodgeCount, 0);

  // The second press comes 0.25 seconds before the move is ready again: for the parry at 2.25 of
  // 2.5 seconds. It has to be kept and to start the move within the next 0.3.
  for (auto [key, state, coolDown] :
       {std::tuple{kParry, MotionState::Block, 2.5f}, {kLong, MotionState::LongAttack, 3}}) {
    World::AdvanceFor(5);
    Hands::Press(key);
    World::AdvanceFor(coolDown - 0.25f);
    Hands::Press(key);  // which cools down for a moment yet
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == state; }, 0.3f)) << state;
  }

  World::AdvanceFor(5);
  hero->roleInfo->EnergyLogic()->SetEnergy(1);
  Hands::Press(Keys::Tab);  // his other shape
  World::AdvanceFor(0.1f);
  Hands::Press(kLight);
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::LATTACK; }, 0.8f));

  // Both keys are pressed while he reels. The move that saves him comes first, and it still has to
  // run 0.3 seconds later, so the change waits until it is over.
  for (auto [save, state] : {std::pair{kRoll, MotionState::ROLL}, {kParry, MotionState::Block}}) {
    World::AdvanceFor(8);
    hero->SendEvent(StateEventType::FSM_EVENT_HIT, {UnitHurtType::CommonStand, UnitHurtType::CommonStand});
    World::AdvanceFor(0.1f);
    for (int32 key : {int32{Keys::Tab}, save}) Hands::Press(key);  // that saves him as a whole, and then he changes
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == state; }, 0.5f));
    World::AdvanceFor(0.3f);
    EXPECT_EQ(hero->CurrentMotionState, state);
  }
  World::AdvanceFor(12);
  hero->roleInfo->EnergyLogic()->SetEnergy(1);
  // The rounds above have changed his shape, so the test remembers the present one and expects the
  // other, whichever that is.
  const bool wasTransformed = hero->roleInfo->BInBSStatus();
  const auto struck = [&] {
    hero->SendEvent(StateEventType::FSM_EVENT_HIT, {UnitHurtType::CommonStand, UnitHurtType::CommonStand});
    World::AdvanceFor(0.1f);
  };
  // The change has to outlive two interruptions: the roll goes before it, a second hit ends that
  // roll, and still he must have the other shape within two seconds.
  struck();
  for (int32 key : {int32{Keys::Tab}, kRoll}) Hands::Press(key);
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::ROLL; }, 0.5f));
  struck();  // out of his roll
  EXPECT_TRUE(Sees([&] { return hero->roleInfo->BInBSStatus() != wasTransformed; }, 2));

  World::AdvanceFor(5);
  QuestNetInfo::dodgeCount = 0;
  Hands::Press(kRoll);
  // The held button asks for blows again and again. The second press of the roll must still get
  // through, which makes the count 2.
  Input::SetKey(kLight, true);  // the next roll goes before the blows of a held button
  World::AdvanceFor(0.3f);
  Hands::Press(kRoll);
  EXPECT_TRUE(Sees([] { return QuestNetInfo::dodgeCount == 2; }, 0.3f));
  Input::SetKey(kLight, false);
}

// His own sword has a sheath.
TEST_F(HeroInFight, HoldsWhatHeWearsAfterHisFinalSkill) {
  Carry(200042);
  hero->roleInfo->EnergyLogic()->SetEnergy(1);
  Hands::Press('3');
  ASSERT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::VARIANT_3; }));
  ASSERT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }));
  World::AdvanceFor(0.5f);
  // The final skill may not bring back parts of the sword he doesn't wear now, so the figure is
  // searched for the sheath down to its last part.
  for (auto& part : hero->m_EntityGo->GetAllBelow<Solid>()) EXPECT_NE(part->object->name, "sheath");
}

// The pose is checked one frame after each switch, so not even the first picture may show him in
// another stance. The styles run 1 and then 0, so that both switches really change something.
TEST_F(HeroInFight, KeepsHisHammerOnTheShoulderInEachStyle) {
  Carry(200042);
  for (int32 style : {1, 0}) {
    hero->SwitchActualModelByTest(Hero().property_id, style);
    World::Advance(0.02f);
    EXPECT_TRUE(hero->m_EntityGo->Get<Animator>()->Current().IsName("standby_hammer")) << style;
    World::AdvanceFor(0.5f);
  }
}

// Goes through the weapons with a press at an awkward moment for each: in a roll, while a blow is
// held up, during a change of shape or just before a move ends.
TEST_F(HeroInFight, KeepsPressesWithEachWeapon) {
  // Besides the state it can ask how far the animation has run: with a share of 0.6 it waits until
  // 60 percent have been played.
  auto sees = [&](const char* state, float share = 0) {
    return Sees([&] {
      return hero->CurrentMotionState == state && hero->m_ActorCtrl->m_AnimCtrl->NowAnimNormalTimeClamp01() >= share;
    });
  };
  Carry(200042);  // the hammer, which strikes once its key is up
  Hands::Press(Keys::Space);
  World::AdvanceFor(0.25f);
  Hands::Press('1');
  ASSERT_TRUE(sees(MotionState::Force, 0.6f));
  Hands::Press('1');  // one blow for one press
  // Had the second press begun a new blow, the animation would have started again near 0. He has
  // to come to rest after this one instead.
  EXPECT_GE(hero->m_ActorCtrl->m_AnimCtrl->NowAnimNormalTimeClamp01(), 0.6f);
  EXPECT_TRUE(sees(MotionState::IDLE));

  World::AdvanceFor(3);  // until he may again
  // Both keys stay down, so that the stages of a held blow can be told apart: first he lifts the
  // hammer and stands, then he carries it slowly, between 0.7 and 1.5 in half a second, and when
  // the key goes up he strikes.
  for (int32 key : {'1', 'w'}) Input::SetKey(key, true);
  ASSERT_TRUE(sees(MotionState::Force, 0.1f));
  EXPECT_LT(Walked(0.3f), 0.1f) << "his feet stand while he lifts it";
  EXPECT_TRUE(Sees([&] { return bool(hero->m_EntityGo->GetBelow<EffectPrefabCtrl>()); }, 0.3f));  // it gathers strength
  EXPECT_NEAR(Walked(0.5f), 1.1f, 0.4f) << "he walks slowly while he holds it up";
  Input::SetKey('1', false);
  EXPECT_LT(Walked(0.5f), 2) << "who goes on steering doesn't glide with the blow";
  Input::SetKey('w', false);
  EXPECT_TRUE(sees(MotionState::IDLE));

  World::AdvanceFor(3);
  // Takes one of the foes that were sent away and sets it 3 ahead, within reach of a step, then
  // sends it off again so that it doesn't disturb what follows.
  BattleLogicManager::Instance()->enimyEntities[0]->SetPosition(hero->GetPos() + hero->GetForward() * 3,
                                                                Vector3::forward);
  Hands::Press('1');
  EXPECT_GT(Walked(0.8f), 1.5f) << "he steps up to a foe";
  SendFoesAway();
  EXPECT_TRUE(sees(MotionState::IDLE));

  World::AdvanceFor(3);
  // The key of the blow is still down when the parry is pressed, so the parry can't profit from a
  // release.
  Input::SetKey('1', true);
  ASSERT_TRUE(sees(MotionState::Force, 0.1f));
  Hands::Press('q');
  EXPECT_TRUE(sees(MotionState::Block)) << "a parry doesn't wait for the blow";
  Input::SetKey('1', false);

  Carry(200046);  // the long sickle
  Hands::Press(Keys::Space);
  World::AdvanceFor(0.25f);
  Hands::Press('1');
  EXPECT_TRUE(sees(MotionState::SKILL));

  Carry(5503);
  hero->roleInfo->SetAnger(200);
  Hands::Press('1');
  World::AdvanceFor(0.2f);
  EXPECT_TRUE(Input::cursorLocked);  // he turns into the wolf, and there is nothing to click
  // Pressed 0.2 seconds into the change. The press must last until the wolf stands and come out as
  // the wolf's blow, not as one of his own.
  Hands::Press(Keys::MouseLeft);
  EXPECT_TRUE(sees(MotionState::BS_ATTACK));
  ASSERT_TRUE(sees(MotionState::BS_IDLE));
  Hands::Press('1');
  ASSERT_TRUE(sees(MotionState::BS_SKILL, 0.7f));
  Hands::Press(Keys::MouseLeft);
  EXPECT_TRUE(sees(MotionState::BS_ATTACK));

  ASSERT_TRUE(sees(MotionState::BS_IDLE));
  Hands::Press(Keys::MouseLeft + 1);
  // With 95 percent of the skill played, the press falls into its last moments and has to be taken
  // into the next move, which is told by the name of the animation.
  ASSERT_TRUE(sees(MotionState::BS_SKILL, 0.95f));
  Hands::Press('q');
  EXPECT_TRUE(Sees([&] { return hero->m_ActorCtrl->m_AnimCtrl->NowAnimName() == "skill02"; }, 0.3f));

  Carry(5504, 1);
  hero->roleInfo->EnergyLogic()->SetEnergy(1);
  Hands::Press('1');
  ASSERT_TRUE(sees(MotionState::SwitchWeapon));
  // The final skill goes first, and the pistols still have to be in his hands afterwards, so
  // WeaponId is 1 when he rests.
  Hands::Press('3');  // while he draws his pistols
  ASSERT_TRUE(sees(MotionState::VARIANT_3));
  ASSERT_TRUE(Sees([&] { return hero->roleInfo->WeaponId == 1 && hero->CurrentMotionState == MotionState::IDLE; }));
  hero->roleInfo->EnergyLogic()->SetEnergy(1);
  // With pistols drawn he has to put them away before he takes his other shape; the blow pressed
  // meanwhile must survive both steps.
  Hands::Press(Keys::Tab);
  World::AdvanceFor(0.2f);
  Hands::Press(Keys::MouseLeft);  // while he puts his pistols away
  ASSERT_TRUE(sees(MotionState::VARIANT_2));
  EXPECT_TRUE(sees(MotionState::LATTACK));
}

// Counts the frames in which nothing can hurt him while a key is tapped for 600 frames, or 12
// seconds. Tapped rolls may cover less than half of them, and tapped blows must leave him enough
// breath for a roll.
TEST_F(HeroInFight, RunsOutOfBreathByRollingAlone) {
  constexpr int32 kFrames = 600;
  auto frames = [&](int32 key, int32 each) {
    int32 safe = 0;
    for (int32 frame = 0; frame < kFrames; frame++) {
      // The key is down for the first half of each period: with 6 it is down for three frames and
      // up for three, a press about every 0.12 seconds.
      Input::SetKey(key, frame % each < each / 2);
      World::Advance(0.02f);
      safe += Hero().IsInvincible || Hero().IsInSeniorDodgeArea;
    }
    Input::SetKey(key, false);
    return safe;
  };
  EXPECT_LT(frames(Keys::Space, 6), kFrames / 2);
  World::AdvanceFor(3);
  frames(Keys::MouseLeft, 10);  // blows always leave him one
  Hands::Press(Keys::Space);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::ROLL);
}

// With no endurance left a key must start nothing and show the note, which has to be gone again
// two seconds later, before the next key is tried.
TEST_F(HeroInFight, IsToldWhateverHeIsOutOfBreathFor) {
  auto note = GameUIRoots::Get<FightUICommonPanel>()->control->unEnoughEnd;
  for (int32 key : std::initializer_list<int32>{Keys::MouseLeft, Keys::MouseLeft + 1, Keys::Space, '1', 'q'}) {
    // Recovery is stopped first, else he could regain enough for the move before the key is read.
    Hero().ThisEnduranceSys()->BreakNatureRecover();
    Hero().EnduranceLogic()->SetCurEndurance(0);
    Hands::Press(key);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE) << key;
    EXPECT_TRUE(Sees([&] { return note->ActiveSelf(); })) << key;
    World::AdvanceFor(2);
    EXPECT_FALSE(note->ActiveSelf()) << key;
  }
}

// Takes the wolf from the anger that is one short, through his moves, to the end that comes by
// itself. His greatest health is noted beforehand, because the wolf raises it and it has to come
// back exactly.
TEST_F(HeroInFight, IsTheGreyWolfForAWhile) {
  Carry(5503);
  const int32 health = hero->roleInfo->HpMax();
  hero->roleInfo->SetAnger(199);
  Hands::Press('1');
  World::AdvanceFor(0.3f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);  // not yet
  EXPECT_TRUE(IsHimself());
  TurnIntoTheWolf();
  EXPECT_FALSE(hero->m_EntityGoTemp->ActiveSelf());
  EXPECT_GT(hero->roleInfo->HpMax(), health);
  Input::SetKey('d', true);
  EXPECT_GT(Walked(0.5f), 2);
  Input::SetKey('d', false);
  World::AdvanceFor(0.3f);

  const std::pair<int32, const char*> moves[] = {{Keys::MouseLeft, MotionState::BS_ATTACK},
                                                 {'1', MotionState::BS_SKILL},
                                                 {'q', MotionState::BS_SKILL},
                                                 {Keys::MouseLeft + 1, MotionState::BS_SKILL}};
  for (auto& [key, state] : moves) {
    Hands::Press(key);
    World::AdvanceFor(0.1f);
    EXPECT_EQ(hero->CurrentMotionState, state) << key;
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::BS_IDLE; })) << key;
  }
  // Roll, other shape and final skill belong to the man. As the wolf he has to stay at rest when
  // their keys are pressed.
  for (int32 key : {static_cast<int32>(Keys::Space), static_cast<int32>(Keys::Tab), int32{'3'}}) {  // his own moves
    Hands::Press(key);
    World::AdvanceFor(0.1f);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::BS_IDLE) << key;
  }
  // Nothing is pressed here: the time of the wolf runs out, for which 16 seconds are enough, and
  // his anger is spent.
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }, 16));
  EXPECT_TRUE(IsHimself());
  EXPECT_EQ(hero->roleInfo->HpMax(), health);
  EXPECT_EQ(hero->roleInfo->Anger(), 0);
}

// The foe has a huge health, is left with a fifth of it and must be dead within a second, which
// tells an execution from a common blow. A new foe comes for each key, since the last one has
// died.
TEST_F(HeroInFight, ExecutesTheWeakAsTheGreyWolf) {
  TurnIntoTheWolf();
  for (int32 key : {int32{'1'}, int32{'q'}, static_cast<int32>(Keys::MouseLeft + 1)}) {
    Scene()->CreateEnermy(2005, 1000000, false, false, 1);
    World::AdvanceFor(0.5f);
    auto foe = Scene()->curMonster;
    foe->SetPosition(hero->GetPos() + hero->GetForward() * 1.3f, -hero->GetForward());
    foe->GetUnitInfo()->SetHp(foe->GetUnitInfo()->HpMax() / 5);
    Hands::Press(key);
    EXPECT_TRUE(Sees([&] { return foe->GetUnitInfo()->IsDie; }, 1)) << key;
    World::AdvanceFor(1);
  }
}

// Ends or disturbs the wolf in several ways: by a page, a victory, a leap, death and a new style.
// After those that end him his own figure must be the one that shows, and his health must be that
// of the man.
TEST_F(HeroInFight, IsHimselfAgainWhateverInterruptsTheWolf) {
  TurnIntoTheWolf();
  const int32 health = hero->roleInfo->HpMax();
  hero->ForceChangeMotionState(MotionState::IDLE);  // a page has opened
  EXPECT_EQ(hero->CurrentMotionState, MotionState::BS_IDLE);
  hero->ForceChangeMotionState(MotionState::SUCCESS);
  EXPECT_TRUE(IsHimself());
  EXPECT_LT(hero->roleInfo->HpMax(), health);

  hero->ForceChangeMotionState(MotionState::IDLE);
  hero->roleInfo->SetAnger(200);
  Hands::Press('1');
  World::AdvanceFor(0.2f);
  EXPECT_FALSE(hero->IsCanbeHurt());  // while he changes
  // The change is cut off in the middle. What it had switched off for its duration, being hurt and
  // being steered, must be on again.
  hero->ForceChangeMotionState(MotionState::IDLE);
  EXPECT_TRUE(hero->IsCanbeHurt() && InputManager::JoyStickEnable);

  TurnIntoTheWolf();
  JumpingManager::Instance()->EnterJumpingStartArea({"1"});
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::JUMP; }));
  EXPECT_TRUE(IsHimself());
  JumpingManager::Instance()->LeaveJumpingStartArea();
  hero->ForceChangeMotionState(MotionState::IDLE);

  TurnIntoTheWolf();
  hero->HurtPercent(1);
  World::AdvanceFor(0.2f);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::BS_DEAD);
  hero->ResetEntity();
  World::AdvanceFor(0.5f);
  EXPECT_TRUE(IsHimself());

  TurnIntoTheWolf();
  // The same fall, but forced directly into the wolf's death, for a hero who counts as one steered
  // from elsewhere. He has to be reset to the same figure.
  hero->bIsNetPlayer = true;  // a friend's has fallen, and is revived
  hero->ForceChangeMotionState(MotionState::BS_DEAD);
  hero->ResetEntity();
  EXPECT_TRUE(IsHimself());
  hero->bIsNetPlayer = false;

  TurnIntoTheWolf();
  // An outfit without a wolf follows, so the controller and the wolf's figure have to go with the
  // old one, while his own figure stays in sight.
  hero->fashionInfo = MakeShared<LoadFashionInfo>();
  hero->SwitchActualModelByTest(hero->roleInfo->property_id, 1);  // another style
  World::AdvanceFor(0.5f);
  EXPECT_FALSE(hero->BSController || hero->m_BSGO);
  EXPECT_TRUE(hero->m_EntityGoTemp->ActiveInHierarchy());
}

// Three things that normally put him back to rest begin while he is in the ice, once as himself
// and once as the wolf. None may free him early, and none may keep him from walking when the ice
// is gone.
TEST_F(HeroInFight, StaysFrozenWhateverBegins) {
  auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  const std::pair<Action<>, Action<>> cases[] = {
      // a page, a film, the end of another form
      {[] { GameUIRoots::ShowDefDialog("hello"); }, [] { GameUIRoots::CloseCurrentDialog(); }},
      {[level] { level->StartMovie(true); }, [level] { level->FinishMovie(); }},
      {[this] { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_EndBS, 0, hero); }, nullptr},
  };
  for (const bool isWolf : {false, true})
    for (auto& [begin, end] : cases) {
      SCOPED_TRACE(std::to_string(&begin - &cases[0].first) + (isWolf ? ", as the wolf" : ""));
      if (isWolf) TurnIntoTheWolf();
      Freeze();
      begin();
      World::AdvanceFor(0.3f);
      // Compared by its end, so that the same check fits him and the wolf, whose frozen state may
      // have a longer name.
      EXPECT_TRUE(hero->CurrentMotionState.ends_with(MotionState::FROZEN)) << hero->CurrentMotionState;
      end();
      // Held from here on: it must not move him while he is frozen and must lead him on as soon as
      // he thaws, without a new press.
      Input::SetKey('d', true);
      EXPECT_LT(Walked(0.5f), 0.1f);
      EXPECT_TRUE(Sees([&] { return !hero->isFrozen; }));
      EXPECT_GT(Walked(0.5f), 1) << hero->CurrentMotionState;
      Input::SetKey('d', false);
    }
}

// His friends have won without him.
TEST_F(HeroInFight, LiesThereAgainAfterAFilm) {
  hero->roleInfo->IsDie = true;
  hero->SendEvent(StateEventType::FSM_EVENT_DIE);
  ASSERT_EQ(hero->CurrentMotionState, MotionState::DEAD);
  auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  level->StartMovie(true);
  // Stands for what a film does to his body. The state stays DEAD all along, so the check of the
  // animation is what proves that he lies down again.
  hero->m_ActorCtrl->m_AnimCtrl->Play("standby");
  World::AdvanceFor(0.3f);
  level->FinishMovie();
  EXPECT_EQ(hero->CurrentMotionState, MotionState::DEAD);
  EXPECT_TRUE(Sees([&] { return hero->m_ActorCtrl->m_AnimCtrl->NowAnimIsName("die"); }));
}

// The ice that he has gathered must pass to the new figure unchanged. Recorded a second time, it
// could freeze him again without a blow.
TEST_F(HeroInFight, IsFrozenOnceWhateverHisStyle) {
  Store()->RoleAttackInfo = MakeShared<Proto::Com::RoleAttrInfo>(Hero().RoleNetInfo());
  Freeze();
  ASSERT_TRUE(Sees([&] { return !hero->isFrozen; }));
  const float load = Hero().erEntity()->IceResist()->CurER();
  hero->SwitchActualModel(Hero().property_id, 1, nullptr);
  EXPECT_EQ(Hero().erEntity()->IceResist()->CurER(), load);
  EXPECT_FALSE(Sees([&] { return hero->isFrozen; }, 0.5f));
}

// Strikes him from the side, once in the ice and once in the air: he must lose health but keep his
// heading. The place to leap from is entered while he is still frozen, so the leap has to wait for
// the thaw and then begin by itself.
TEST_F(HeroInFight, LeapsOnceHeCanAndStraightOn) {
  Scene()->CreateEnermy(2005, 9000, false, false, 1);
  World::AdvanceFor(2);
  auto standsABlow = [&] {  // from the side
    const Vector3 ahead = hero->GetForward();
    const int32 health = hero->roleInfo->Hp();
    // Swapping x and z and changing one sign gives a direction at right angles to his: if he looks
    // along (0, 0, 1), the foe looks along (1, 0, 0).
    Scene()->curMonster->m_EntityGo->SetForward({ahead.z, 0, -ahead.x});
    hero->BeHitted(Scene()->curMonster, DataManager::Instance()->GetSkillHurt(5011, 1), hero->GetPos(), true, 0, false);
    EXPECT_LT(hero->roleInfo->Hp(), health);
    return Vector3::Angle(ahead, hero->GetForward()) < 1;
  };
  Freeze();
  EXPECT_TRUE(standsABlow());
  JumpingManager::Instance()->EnterJumpingStartArea({"1"});
  ASSERT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::JUMP; }));
  EXPECT_TRUE(standsABlow());
}

// The leap has no far side here, so it can't succeed. Whether it is cut off by force or runs out,
// he must stand within 0.1 of the place he left, and not in the gap.
TEST_F(HeroInFight, IsBackWhereHeLeaptFromUnlessHeComesOver) {
  const Vector3 start = hero->GetPos();
  auto isBack = [&] { return Vector3::Distance(start, hero->GetPos()) < 0.1f; };
  for (const bool isFilm : {true, false}) {
    JumpingManager::Instance()->EnterJumpingStartArea({"1"});
    ASSERT_TRUE(Sees([&] { return Vector3::Distance(start, hero->GetPos()) > 1; }));
    JumpingManager::Instance()->LeaveJumpingStartArea();
    if (isFilm) hero->ForceChangeMotionState(MotionState::IDLE);
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }) && isBack()) << isFilm;
  }
}

TEST_F(HeroInFight, DiesInTheAir) { DieIn(MotionState::JUMP); }
TEST_F(HeroInFight, DiesOnAWall) { DieIn(MotionState::CLIMB); }

// He is put 4 above the foot of the wall and told that the climb has ended. A tenth of a second
// later he is made to stand, and must already be 1.5 ahead of the foot, over the edge and not
// inside the wall.
TEST_F(HeroInFight, ComesOverTheEdgeOfAWallAlsoWhenAPageCutsItShort) {
  const Vector3 foot = hero->GetPos(), ahead = hero->GetForward();
  hero->ForceChangeMotionState(MotionState::CLIMB);
  hero->SetPosition(foot + Vector3::up * 4, ahead);
  hero->SendEvent(StateEventType::FSM_EVENT_CLIMBING_END);
  World::AdvanceFor(0.1f);
  Heroes::StandStill();
  EXPECT_GT(Vector3::Dot(hero->GetPos() - foot, ahead), 1.5f);
}

// The steering key is held while he climbs, leaps or rolls. A blow pressed then may not turn him
// towards it: a dot product above 0.9 allows about 25 degrees.
TEST_F(HeroInFight, KeepsHisWayWhateverIsPressedMeanwhile) {
  for (auto state : {MotionState::CLIMB, MotionState::JUMP, MotionState::ROLL}) {
    hero->ForceChangeMotionState(state);
    const Vector3 ahead = hero->GetForward();
    Input::SetKey('d', true);
    for (int32 key : {int32{Keys::MouseLeft}, Keys::MouseLeft + 1}) {
      Hands::Press(key);
      EXPECT_GT(Vector3::Dot(hero->GetForward(), ahead), 0.9f) << state << " " << key;
    }
    Input::SetKey('d', false);
  }
}

// Before a wall the roll key still rolls. The wish to climb is uttered during a blow and has to
// wait for its end, and it lapses if he has left the wall by then. The round that climbs comes
// last, because it leaves him on the wall and the other begins with a roll.
TEST_F(HeroInFight, ClimbsTheWallBeforeWhichHeStandsOnceHeIsFree) {
  auto walls = ClimbingManager::Instance();
  for (const bool isCarriedAway : {true, false}) {
    walls->EnterClimbingStartArea(1);
    Hands::Press(Keys::Space);
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::ROLL; }, 0.5f));
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }));
    Hands::Press(Keys::MouseLeft);
    MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac, 0);
    if (isCarriedAway) walls->LeaveClimbingStartArea();
    EXPECT_EQ(Sees([&] { return hero->CurrentMotionState == MotionState::CLIMB; }), !isCarriedAway);
    EXPECT_EQ(Widgets().tAllStateRoot[0]->ActiveInHierarchy(), isCarriedAway) << "on a wall he has no hand free";
  }
}

// A small trigger on the wall makes the offer as a level would, by touch. The grip has to withdraw
// it at once: there is no frame between the forced state and the check.
TEST_F(HeroInFight, IsNotOfferedWhatAGripHasTakenHimFrom) {
  struct FootOfAWall : Component {
    void OnTriggerEnter(Handle<Collider>) override { ClimbingManager::Instance()->EnterClimbingStartArea(1); }
    void OnTriggerExit(Handle<Collider>) override { ClimbingManager::Instance()->LeaveClimbingStartArea(); }
  };
  auto wall = SceneObject::Create("wall");
  wall->SetPosition(hero->GetPos());
  wall->Add<BoxCollider>()->isTrigger = true;
  wall->Add<FootOfAWall>();
  World::AdvanceFor(0.1f);
  ASSERT_TRUE(Widgets().QTEBtn->ActiveInHierarchy());
  hero->ForceChangeMotionState(MotionState::GRAB);
  EXPECT_FALSE(Widgets().QTEBtn->ActiveInHierarchy());
}

// The bell is offered again after a story if he hasn't rung it, and stays silent if he has. Both
// rounds leave its area at the end, so the second starts without an offer.
TEST_F(HeroInFight, IsOfferedAfterAFilmWhatHeStandsBefore) {
  auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  auto bell = SceneInteractionManager::Instance();
  auto button = Widgets().QTEBtn;
  for (const bool isNew : {true, false}) {
    bell->EnterJHArea({});
    ASSERT_TRUE(button->ActiveInHierarchy());
    if (!isNew) bell->ClickJHUI();
    level->StartStory();
    World::AdvanceFor(0.2f);
    level->FinishStory(0);
    EXPECT_EQ(Sees([&] { return button->ActiveInHierarchy(); }, 1), isNew);
    bell->ExitJHArea({});
  }
}

// The bell, the wall and the reeling foe are on offer together. The keys for parry and roll must
// still do their own work, or he couldn't defend himself beside them.
TEST_F(HeroInFight, GripsTheFoeWhoReelsBeforeHeRingsOrClimbs) {
  Scene()->CreateEnermy(2005, 9000, false, false, 1);
  World::AdvanceFor(0.5f);
  SceneInteractionManager::Instance()->EnterJHArea({});
  ClimbingManager::Instance()->EnterClimbingStartArea(1);
  // A radius of 99 puts him within reach wherever he stands; the foe's own place plays no part.
  QTEManager::Instance()->CheckQTEArea(Scene()->curMonster, Vector3::zero, 99, 0);
  const struct {
    int32 key;
    const char* move;
  } presses[] = {{Keys::Gamepad + 4, MotionState::Block}, {Keys::Space, MotionState::ROLL}};
  for (auto& [key, move] : presses) {
    EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }));
    Hands::Press(key);
    EXPECT_TRUE(Sees([&, move = move] { return hero->CurrentMotionState == move; }, 0.5f)) << "others may strike him";
  }
  // The wish was meant for the foe. When that foe recovers first, it must not turn into a climb,
  // though he still stands at the wall.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac, 0);
  Scene()->curMonster->monsterInfo->CurHpStage++;  // he is free again before the grip
  EXPECT_FALSE(Sees([&] { return hero->CurrentMotionState == MotionState::CLIMB; }, 1));
  ClimbingManager::Instance()->LeaveClimbingStartArea();
  SceneInteractionManager::Instance()->Offer();
  EXPECT_TRUE(Widgets().QTEBtn->ActiveInHierarchy()) << "the bell waits for him";
}

// A blow is pressed again at each step of the wait, about fifty times a second. The grip, asked
// for once, must not be pushed out by these later presses.
TEST_F(HeroInFight, GripsAFoeThoughThePlayerStrikesOn) {
  Scene()->CreateEnermy(2008, 9000, false, false, 1);
  World::AdvanceFor(0.5f);
  QTEManager::Instance()->CheckQTEArea(Scene()->curMonster, Vector3::zero, 99, 0);
  Hands::Press(Keys::MouseLeft);
  Hands::Press('f');
  EXPECT_TRUE(Sees(
      [&] {
        Hands::Press(Keys::MouseLeft);
        return hero->CurrentMotionState == MotionState::QTE;
      },
      3));
}

// Here the grip is asked for while he draws his pistols, and before any blow has been struck. It
// has to follow the change within two seconds.
TEST_F(HeroInFight, GripsAFoeAtOnceThoughHeJustDrawsHisPistols) {
  Carry(5504, 1);
  Scene()->CreateEnermy(2008, 9000, false, false, 1);
  World::AdvanceFor(0.5f);  // he hasn't struck yet
  QTEManager::Instance()->CheckQTEArea(Scene()->curMonster, Vector3::zero, 99, 0);
  Hands::Press('1');
  World::AdvanceFor(0.1f);
  ASSERT_EQ(hero->CurrentMotionState, MotionState::SwitchWeapon);
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_StartInterac, 0);
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::QTE; }, 2));
}

TEST_F(HeroInFight, KeepsHisHatAndRobeOnWithPistolsDrawn) {
  constexpr int32 kRobe = 5001, kHat = 5202;
  Carry(5504, 1);
  auto hat = DataManager::Instance()->GetFashionDataById(kHat);
  hero->fashionInfo->commonFashionDic[hat->fashion_type()] = hat;
  hero->fashionInfo->clothFashion = DataManager::Instance()->GetFashionDataById(kRobe);
  hero->SwitchActualModelByTest(hero->roleInfo->property_id, 1);
  World::AdvanceFor(0.5f);
  // Looks the slot up in the figure he uses now, which changes with his weapon. One child means
  // that the hat is on, and on just once.
  auto isDressed = [&] {
    auto place = CommonUtil::FindTransform(hero->m_EntityGoTemp, "slots_helmet", true);
    return place && place->ChildCount() == 1;
  };
  ASSERT_TRUE(isDressed());
  // The same key leads from the pistols to the blades, so the order of the shapes matters; the
  // pause lets a change finish before the next press.
  for (auto shape : {WeaponState::TwoGuns, WeaponState::TwoBlade}) {
    Hands::Press('1');
    ASSERT_TRUE(Sees([&] { return hero->BSFController->CurWeaponState == shape; }));
    EXPECT_TRUE(isDressed());
    World::AdvanceFor(1.5f);
  }
}

// The panel is closed before he is reset, so the reset has to work without its buttons. When it
// opens again he must have his usual shape, though he left the last floor in the other.
TEST_F(HeroInFight, BeginsTheNextFloorInHisUsualShape) {
  hero->roleInfo->EnergyLogic()->SetEnergy(1);
  Hands::Press(Keys::Tab);
  World::AdvanceFor(2);
  ASSERT_TRUE(hero->roleInfo->BInBSStatus());
  GameUIRoots::Close<FightUICommonPanel>();  // with the result
  World::AdvanceFor(0.1f);
  hero->ResetEntity();
  GameUIRoots::Open<FightUICommonPanel>();
  World::AdvanceFor(1);
  EXPECT_FALSE(hero->roleInfo->BInBSStatus());
}

// The key that parries with his own weapon fires a shot with the pistols. Pressed 0.1 seconds into
// the drawing, it must be read for the weapon that is coming.
TEST_F(HeroInFight, StrikesWithThePistolsThatHeWasDrawing) {
  Carry(5504, 1);
  Hands::Press('1');
  World::AdvanceFor(0.1f);
  Hands::Press('q');
  EXPECT_TRUE(Sees([&] { return hero->m_ActorCtrl->m_AnimCtrl->NowAnimName() == "shot_powder"; }, 1));
}

// One soul lifts him from 1000 to about 1500. Were it given twice he would be near 2000, far
// beyond the 50 that his own recovery is allowed.
TEST_F(HeroInFight, IsHealedOnceByASoulHoweverItsBearerDied) {
  for (const bool isFrozen : {false, true}) {
    Scene()->CreateEnermy(2005, 3000, false, false, 1);
    World::AdvanceFor(1.5f);
    auto& foe = *Scene()->curMonster.As<EntityMonsterNormal>()->monsterInfo;
    foe.soulDataList = {{SoulType::HP_SOUL, 10}};
    // Frozen before the deadly blow, so that the foe dies out of the ice, which must neither lose
    // the soul nor double it.
    if (isFrozen) foe.erEntity()->ERRecord(ELEMENT_RESIST_TYPE::ICE, 100000);
    World::AdvanceFor(0.3f);
    hero->roleInfo->SetHp(1000);
    Scene()->curMonster->HurtPercent(1);
    World::AdvanceFor(3);
    EXPECT_NEAR(hero->roleInfo->Hp(), 1500, 50) << isFrozen;  // he recovers a little by himself
  }
}

// Several offers share one button. Each step withdraws one of them while another still holds, and
// the button has to stay.
TEST_F(HeroInFight, IsStillOfferedTheOneWhenHeLeavesTheOther) {
  Scene()->CreateEnermy(2005, 9000, false, false, 1);
  World::AdvanceFor(0.5f);
  auto reels = [&](float radius) {
    QTEManager::Instance()->CheckQTEArea(Scene()->curMonster, Vector3::zero, radius, 0);
  };
  ClimbingManager::Instance()->EnterClimbingStartArea(1);
  // With a radius of 99 the foe is in reach, with 0 no longer: his offer comes and goes while that
  // of the wall remains.
  reels(99);
  reels(0);
  EXPECT_TRUE(Widgets().QTEBtn->ActiveInHierarchy()) << "the wall";
  SceneInteractionManager::Instance()->EnterJHArea({});
  SceneInteractionManager::Instance()->StartJH();
  SceneInteractionManager::Instance()->FinishJH();
  EXPECT_TRUE(Widgets().QTEBtn->ActiveInHierarchy()) << "the wall, once he has rung the bell";
  reels(99);
  ClimbingManager::Instance()->LeaveClimbingStartArea();
  EXPECT_TRUE(Widgets().QTEBtn->ActiveInHierarchy()) << "the foe";
}

// Two changes are asked for 0.1 seconds apart, for the wolf's outfit and for the one with pistols.
// Three seconds later he must have ended in one shape, with no mixture of both.
TEST_F(HeroInFight, ChangesOnceAtATime) {
  for (auto& [outfit, style] : {std::pair(5503, 0), {5504, 1}}) {
    Carry(outfit, style);
    hero->roleInfo->SetAnger(200);
    hero->roleInfo->EnergyLogic()->SetEnergy(1);
    Hands::Press('1');
    World::AdvanceFor(0.1f);
    Hands::Press(Keys::Tab);
    World::AdvanceFor(3);
    EXPECT_EQ(hero->roleInfo->WeaponId, 0) << outfit << ": pistols are put away for it";
    // The two must differ: either he is in his other shape or he is the wolf at rest. Both
    // together fail, and so does neither.
    EXPECT_NE(hero->roleInfo->BInBSStatus(), hero->CurrentMotionState == MotionState::BS_IDLE) << outfit;
  }
}

// The frame is a sixtieth of a second here and the key is down for exactly one. It is pressed when
// 91, 94 or 97 percent of the first blow have played, and the second blow has to follow instead of
// a pause.
TEST_F(HeroInFight, LosesNoPressInTheLastMomentOfABlow) {
  constexpr float kFrame = 1 / 60.0f;
  auto blow = hero->m_ActorCtrl->m_AnimCtrl;
  for (float late : {0.91f, 0.94f, 0.97f}) {
    World::AdvanceFor(2);
    Hands::Press(Keys::MouseLeft);
    auto isLate = [&] { return blow->NowAnimIsName("attack01") && blow->NowAnimNormalTimeClamp01() > late; };
    for (int frame = 0; frame < 60 && !isLate(); frame++) World::Advance(kFrame);
    Input::SetKey(Keys::MouseLeft, true);
    World::Advance(kFrame);
    Input::SetKey(Keys::MouseLeft, false);
    World::AdvanceFor(0.1f);
    EXPECT_EQ(blow->NowAnimName(), "attack02") << late;
  }
}

// The foe stands about 1.5 away, somewhat to the side, and doesn't move by itself. Fifteen blows
// may carry the hero forward, but not into him: more than 1 must remain, measured without height.
TEST_F(HeroInFight, StandsBeforeWhomHeStrikesHoweverOften) {
  Scene()->CreateEnermy(2006, 1000000, false, false, 1);
  World::AdvanceFor(2);
  auto foe = Scene()->curMonster;
  foe->m_ActorCtrl->SetAIEnable(false);
  foe->SetPosition(hero->GetPos() + Vector3{0.7f, 0, 1.3f}, Vector3::back);
  for (int blow = 0; blow < 15; blow++) {
    Hands::Press(Keys::MouseLeft);
    World::AdvanceFor(0.4f);
  }
  EXPECT_GT((foe->GetPos() - hero->GetPos()).Flat().Length(), 1);
}

// The foe stands 2 to the right of the view, and the steering key points the same way. If the
// blows carried him past, he would end up with the foe behind him, so the angle is checked at the
// end.
TEST_F(HeroInFight, GoesOnStrikingTheFoeAtHisSide) {
  Scene()->CreateEnermy(2005, 1000000, false, false, 1);
  World::AdvanceFor(2);
  auto foe = Scene()->curMonster;
  foe->m_ActorCtrl->SetAIEnable(false);
  const Vector3 right = AppGlobal::MainCamera()->Right().Flat();
  foe->SetPosition(hero->GetPos() + right * 2, -right);
  Input::SetKey('d', true);
  Hands::Press(Keys::MouseLeft, 4);
  Input::SetKey('d', false);
  EXPECT_LT(Vector3::Angle(hero->GetForward(), (foe->GetPos() - hero->GetPos()).Flat()), 20);
}

// The foe stands opposite to where the view looks, so it has to swing half round. No frame may
// turn it by 8 degrees or more, which rules out a jump, and it must keep its distance from him on
// the way.
TEST_F(HeroInFight, IsSeenWhileTheViewTurnsToAFoeBehindHim) {
  Scene()->CreateEnermy(2005, 9000, false, false, 1);
  World::AdvanceFor(2);
  auto foe = Scene()->curMonster;
  foe->m_ActorCtrl->SetAIEnable(false);
  const auto view = AppGlobal::MainCamera();
  foe->SetPosition(hero->GetPos() - view->Forward().Flat() * 3, view->Forward().Flat());
  Input::SetKey(Keys::MouseLeft + 2, true);
  for (int frame = 0; frame < 60; frame++) {
    const Vector3 before = view->Forward().Flat();
    World::Advance(0.02f);
    // Let go after the first frame; setting it again in later rounds changes nothing.
    Input::SetKey(Keys::MouseLeft + 2, false);
    EXPECT_LT(Vector3::Angle(before, view->Forward().Flat()), 8) << frame;
    EXPECT_GT(Vector3::Distance(view->Position(), hero->GetPos()), 5) << frame;  // it doesn't go over his head
  }
  EXPECT_LT(Vector3::Angle(view->Forward().Flat(), foe->GetPos() - hero->GetPos()), 30);
}

// Else those who are there would stay slow.
TEST_F(HeroInFight, SlowsFoesWhileAnotherComes) {
  Scene()->CreateEnermy(2005, 9000, false, false, 1);
  World::AdvanceFor(2);
  // No frame passes between this foe's creation and the slowing, so it meets a foe that is still
  // on its way. The timer must run nevertheless and be over after its half second.
  Scene()->CreateEnermy(2051, 9000, false, false, 1);
  SlowEnemies(hero, 0.3f, 0.5f);
  EXPECT_TRUE(TimerBehaviour::Instance()->IsExecuting("WitchTime"));
  World::AdvanceFor(1);
  EXPECT_FALSE(TimerBehaviour::Instance()->IsExecuting("WitchTime"));
}

// A nest may have rules for its heroes, too.
TEST_F(HeroInFight, StrikesSlowerOrFasterByAffixes) {
  constexpr int32 kSlower = 732, kFaster = 733;
  for (int32 key : {static_cast<int32>(Keys::MouseLeft), int32{'1'}}) {
    // Returns the time from the press until he rests again. An affix is taken off before
    // returning, so the next measurement starts without it; 0 means none and gives the usual time
    // to compare with.
    auto secondsWith = [&](int32 affix) {
      if (affix) Hero().EntryControl()->AddEntry(affix, false);
      World::AdvanceFor(4);  // it works within a second, and the blow has cooled down
      Hands::Press(key);
      const float from = Time::time;
      EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }));
      if (affix) Hero().EntryControl()->RemoveEntry(affix);
      return Time::time - from;
    };
    const float usual = secondsWith(0);
    EXPECT_GT(secondsWith(kSlower), usual * 1.2f) << key;
    EXPECT_LT(secondsWith(kFaster), usual * 0.95f) << key;
  }
}

// With the foe locked on, forward must mean towards it. After the walk less than half of the 4
// remains and the direction has hardly turned, which would not be so had he circled.
TEST_F(HeroInFight, WalksAndRollsUpToWhomHeIsLockedOnNotRoundHim) {
  Scene()->CreateEnermy(2005, 9000, false, false, 1);
  World::AdvanceFor(2);
  auto foe = Scene()->curMonster;
  foe->m_ActorCtrl->SetAIEnable(false);
  foe->SetPosition(hero->GetPos() + hero->GetForward() * 4, -hero->GetForward());
  Hands::Press(Keys::MouseLeft + 2);
  World::AdvanceFor(1.5f);
  const Vector3 way = (foe->GetPos() - hero->GetPos()).Flat();
  Hands::Press('w', 2);
  const Vector3 rest = (foe->GetPos() - hero->GetPos()).Flat();
  EXPECT_LT(rest.Length(), 2);
  EXPECT_LT(Vector3::Angle(way, rest), 20);

  // Puts the foe back at the first distance, so that the roll begins under the same conditions as
  // the walk.
  foe->SetPosition(hero->GetPos() + way, -way);
  Input::SetKey('w', true);
  World::AdvanceFor(0.1f);
  Hands::Press(Keys::Space);
  World::AdvanceFor(0.1f);
  Input::SetKey('w', false);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::ROLL);
  EXPECT_LT(Vector3::Angle(hero->GetForward(), (foe->GetPos() - hero->GetPos()).Flat()), 3);
}

TEST_F(HeroInFight, HurlsAFoeAtAnother) {
  Carry(kDroversGauntlet);
  auto foe = [&] {
    Scene()->CreateEnermy(2005, 9000, false, false, 1);
    World::AdvanceFor(0.3f);
    // Each foe is parked far off until both have taken shape, so that neither gets in the way of
    // the other or of the hero before the scene is set.
    Scene()->curMonster->SetPosition({80, 0, 80}, Vector3::forward);
    return Scene()->curMonster;
  };
  const auto near = foe(), far = foe();
  World::AdvanceFor(2);  // until they have taken shape
  near->monsterInfo->grabType = UnitGrabType::BodyOne;
  const Vector3 ahead = hero->GetForward();
  // One stands at 1.8, within his grasp, the other at 6 in the same line, where the hurled one
  // should strike it. Its loss of health is the proof.
  near->SetPosition(hero->GetPos() + ahead * 1.8f, -ahead);
  far->SetPosition(hero->GetPos() + ahead * 6, -ahead);
  hero->m_ActorCtrl->femaleSkillUseCtrl->PlaySkill31();
  ASSERT_TRUE(Sees([&] { return hero->GrabEntity == near && near->GetCurStateName() == "seized"; }, 1));
  ASSERT_TRUE(Sees([&] { return near->GetCurStateName() == "hurled"; }, 1));
  EXPECT_FALSE(hero->GrabEntity);
  EXPECT_EQ(hero->CurrentMotionState, MotionState::SKILL);  // it goes on
  EXPECT_TRUE(Sees([&] { return far->monsterInfo->Hp() < 9000; }, 1.5f));
}

// He is already reeling when the hook hits, and the foe can't be pulled, so no pull will ever end
// the move. He must come to rest all the same.
TEST_F(HeroInFight, IsFreeAgainThoughStruckAsHisSickleLands) {
  constexpr int32 kHook = 15;
  Carry(200046);
  Scene()->CreateEnermy(2006, 9000, false, false, 1);  // who can't be pulled
  World::AdvanceFor(2);
  auto foe = Scene()->curMonster;
  foe->SetPosition({80, 0, 80}, Vector3::forward);
  hero->SendEvent(StateEventType::FSM_EVENT_HIT, {UnitHurtType::CommonStand, UnitHurtType::CommonStand});
  foe->BeHitted(hero, DataManager::Instance()->GetSkillHurt(kHook, 1), foe->GetPos(), false, 0, false);
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }));
}

// Takes the pistols and then the cutlasses through their moves, and ends the change in each way:
// by time, by a page, and by another outfit.
TEST_F(HeroInFight, DrawsPistolsAndCutlasses) {
  Carry(5504, 1);
  const auto own = hero->m_EntityGoTemp;
  auto draw = [&](int32 weapon) {
    Hands::Press('1');
    return Sees([&] { return hero->roleInfo->WeaponId == weapon && hero->CurrentMotionState == MotionState::IDLE; });
  };
  // Looks at the animation 0.15 seconds after the press, then waits for rest. The wait comes first
  // in the result, so he is ready for the next key even if the animation was wrong.
  auto plays = [&](int32 key, const char* action) {
    Hands::Press(key);
    World::AdvanceFor(0.15f);
    const bool does = hero->m_EntityGo->Get<Animator>()->Current().IsName(action);
    return Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }) && does;
  };
  ASSERT_TRUE(draw(1));
  EXPECT_TRUE(hero->m_EntityGoTemp == hero->m_BSGoFemale && !own->ActiveSelf());
  EXPECT_TRUE(plays(Keys::MouseLeft, "shot01"));
  EXPECT_TRUE(plays(Keys::MouseLeft + 1, "shot_volley"));
  EXPECT_TRUE(plays('q', "shot_powder"));
  Hands::Press(Keys::Tab);  // one change at a time
  World::AdvanceFor(0.3f);
  EXPECT_FALSE(hero->roleInfo->BInBSStatus());

  // Twenty presses in three seconds, of which the third asks for the cutlasses. The blows that
  // follow it must not push the change out.
  for (int32 i = 0; i < 20; i++) {  // also while he strikes on
    Hands::Press(i == 2 ? '1' : Keys::MouseLeft);
    World::AdvanceFor(0.15f);
  }
  ASSERT_TRUE(Sees([&] { return hero->roleInfo->WeaponId == 2 && hero->CurrentMotionState == MotionState::IDLE; }));
  EXPECT_TRUE(hero->m_EntityGoTemp == hero->m_BSGoTwoBlade && !hero->m_BSGoFemale->ActiveSelf());
  EXPECT_TRUE(plays(Keys::MouseLeft + 1, "blades_whirl"));
  QuestNetInfo::dodgeCount = 0;
  for (int32 presses = 0; presses < 2; presses++) Hands::Press(Keys::Space), World::AdvanceFor(0.2f);
  EXPECT_TRUE(Sees([&] { return hero->CurrentMotionState == MotionState::IDLE; }));
  EXPECT_EQ(QuestNetInfo::dodgeCount, 2);
  ResourceManager::Instance()->Clear();  // a page has closed
  hero->roleInfo->SetFemaleAnger(1);     // his time is up
  EXPECT_TRUE(Sees([&] { return hero->roleInfo->WeaponId == 0 && hero->CurrentMotionState == MotionState::IDLE; }));
  // The figure he began with must be used again, the very same object, although the loaded
  // resources have been cleared in between.
  EXPECT_TRUE(hero->m_EntityGoTemp == own && own->ActiveSelf() && !hero->m_BSGoTwoBlade->ActiveSelf());
  EXPECT_TRUE(plays(Keys::MouseLeft, "attack01"));

  Hands::Press('1');
  World::AdvanceFor(0.1f);
  // Cut off in the middle of the drawing, the change has to be completed rather than dropped, so
  // that weapon and figure agree.
  hero->ForceChangeMotionState(MotionState::IDLE);  // a page has opened
  EXPECT_EQ(hero->roleInfo->WeaponId, 1);
  Store()->SetDoingTestChangeJobSign(true);
  hero->ForceChangeMotionState(MotionState::SwitchWeapon, {WeaponState::TwoBlade});
  EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE);  // his next figure is on its way
  Carry(5503);                                             // another style
  EXPECT_EQ(hero->roleInfo->WeaponId, 0);
  EXPECT_FALSE(hero->BSFController || hero->m_BSGoFemale);
  EXPECT_TRUE(hero->m_EntityGoTemp->ActiveInHierarchy() && hero->BSController);
}

// A film shows him in his own figure, whichever form he had taken. The other one is proved to be
// active beforehand, else the check would say nothing.
TEST_F(HeroInFight, IsHimselfInAFilm) {
  auto level = XoqComplexLevelConfig::Instance()->levelLogicInterface;
  for (auto& [outfit, style] : {std::pair(5503, 0), {5504, 1}}) {
    Carry(outfit, style);
    const auto own = hero->m_EntityGoTemp;
    hero->roleInfo->SetAnger(200);
    Hands::Press('1');
    World::AdvanceFor(3);
    ASSERT_FALSE(own->ActiveSelf()) << outfit;
    level->StartMovie(true);
    EXPECT_TRUE(hero->m_EntityGoTemp == own && own->ActiveInHierarchy()) << outfit;
    // An outfit brings the figures of its own forms and not those of the other, so each is tested
    // for being there first.
    for (auto& other : {hero->m_BSGO, hero->m_BSGoFemale, hero->m_BSGoTwoBlade})
      EXPECT_FALSE(other && other->ActiveSelf()) << outfit;
    EXPECT_EQ(hero->roleInfo->WeaponId, 0);
    EXPECT_EQ(hero->CurrentMotionState, MotionState::IDLE) << outfit;
    level->FinishMovie();
    World::AdvanceFor(0.1f);
  }
}

// He is told to stand while the fight is paused, when his body can't follow yet. After the pause
// he must not be left in the pose of the blow.
TEST_F(HeroInFight, StandsAfterAPauseInWhichABlowWasCutShort) {
  Hands::Press(Keys::MouseLeft);
  World::AdvanceFor(0.1f);
  ASSERT_EQ(hero->CurrentMotionState, MotionState::LATTACK);
  BattleLogicManager::Instance()->PauseFighting();
  Heroes::StandStill(false);
  World::AdvanceFor(0.1f);
  BattleLogicManager::Instance()->ResumeFighting();
  EXPECT_TRUE(Sees([&] { return hero->m_EntityGo->Get<Animator>()->Current().IsName("standby"); }));
}

// Compares the pictures on the buttons as one string: it must differ while a form is taken and be
// the first one again when he wears a plain outfit.
TEST_F(HeroInFight, ButtonsShowWhatTheyDo) {
  auto shown = [] {
    std::string names;
    for (auto& button : {Widgets().FemaleskillBtn[0], Widgets().FemaleskillBtn[1], Widgets().FemaleAttackBtn[1]})
      names += button->spriteName + " ";
    return names;
  };
  const std::string own = shown();
  auto offersStyles = [] { return Widgets().btnChangeJobs[0]->Parent()->ActiveSelf(); };
  for (auto& [outfit, style] : {std::pair(5503, 0), {5504, 1}}) {
    Carry(outfit, style);
    hero->roleInfo->SetAnger(200);
    Hands::Press('1');
    World::AdvanceFor(3);
    EXPECT_NE(shown(), own) << outfit;
    EXPECT_EQ(offersStyles(), outfit != 5503) << "a wolf has none";
    hero->fashionInfo = MakeShared<LoadFashionInfo>();
    hero->SwitchActualModelByTest(hero->roleInfo->property_id, 0);
    World::AdvanceFor(0.5f);
    EXPECT_EQ(shown(), own) << outfit;
    EXPECT_TRUE(offersStyles()) << outfit;
  }
}

}  // namespace
