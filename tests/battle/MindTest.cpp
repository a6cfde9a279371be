/*
 * Covers the run-time side of a monster's mind: changing states, the cooldown of a transformation
 * and the reading of conditions from XML. A test puts a state machine into the files map under the
 * monster's name, and UseAI or GetFsmStateMap then reads it from there. UseAI has to come before
 * ChangeState, which does nothing without a mind.
 */
#include "battle/mind/FSMXMLMotion.h"
#include "battle/mind/SwitchStateCtrl.h"
#include "battle/mind/XmlFSMData.h"
#include "battle/skill/EnduranceSystem.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "tests/battle/Battle.h"

namespace {

// Collects the actions that monsters announce, in order; a message without text is logged as a
// question mark.
struct ActionListener {
  std::string log;
  void OnAction(const Message<MsgConst>& message) { log += message.data.Or<std::string>("?") + " "; }
};

class MindTest : public BattleTest {};

TEST_F(MindTest, MonstersGoFromStateToState) {
  // Names are in mixed case here, but states and actions come out in lower case, which is how the
  // checks spell them.
  files["assets/data/xml/xmlfsm/rat.xml"] =
      "<StateMachine><StateNodeList>"
      "<StateNode name='Lurking' isStart='True' default_action='standby'><LinkOutList/></StateNode>"
      "<StateNode name='Bite' default_action='Attack01'><LinkOutList/></StateNode>"
      "<StateNode name='Fleeing'><LinkOutList/></StateNode>"
      "</StateNodeList></StateMachine>";
  ActionListener listener;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_MonsterAction, On<&ActionListener::OnAction>(&listener));
  auto rat = MakeMonster();
  FSMXMLMotion& mind = *rat->fsmMotion;
  auto state = [&] { return mind.GetCurrState()->StateName; };

  mind.ChangeState(rat.get(), "fleeing");  // without a mind
  EXPECT_FALSE(mind.GetCurrState());
  mind.UseAI("none", rat.get());
  EXPECT_FALSE(mind.GetCurrState());
  mind.UseAI("rat", rat.get());
  EXPECT_EQ(state(), "lurking");
  // An unknown name leaves the current state in place.
  mind.ChangeState(rat.get(), "nowhere");
  EXPECT_EQ(state(), "lurking");
  mind.ChangeState(rat.get(), "fleeing");
  EXPECT_EQ(state(), "fleeing");

  rat->monsterInfo->EnduranceLogic()->SetCurEndurance(0);
  mind.ChangeState(rat.get(), "bite");  // too tired
  EXPECT_EQ(state(), "fleeing");
  // One point of endurance is enough for the state that was refused at zero.
  rat->monsterInfo->EnduranceLogic()->SetCurEndurance(1);
  mind.ChangeState(rat.get(), "bite");
  EXPECT_EQ(state(), "bite");
  // Fleeing has no default action, so its own name is announced instead. The changes that were
  // refused announce nothing.
  EXPECT_EQ(listener.log, "standby fleeing attack01 ");
}

TEST_F(MindTest, ACooldownOfTransformingRunsInSlowMotionToo) {
  auto rat = MakeMonster();
  SwitchStateCtrl& state = rat->StateCtrl();
  state.Init(rat.get(), kJob, 0);
  std::vector<float> heard;
  state.onCDChange = [&](float left) { heard.push_back(left); };
  state.SetCoolDown(1);
  // A cooldown is running already, so this second call reports nothing to onCDChange.
  state.SetCoolDown(1);
  EXPECT_EQ(heard.size(), 1u);
  // With the scale at 0 no scaled time passes, yet the timer falls from 1 to about 0.5: it runs on
  // real time.
  Time::timeScale = 0;
  World::AdvanceFor(0.5f);
  EXPECT_NEAR(state.normal2BSCDTimer(), 0.5f, 0.05f);
  World::AdvanceFor(1);
  EXPECT_LE(state.normal2BSCDTimer(), 0);
  // The listener also hears the last value, at or below zero, and is not left with the one before
  // it.
  EXPECT_EQ(heard.back(), state.normal2BSCDTimer());
}

TEST_F(MindTest, ConditionsStandInGroups) {
  // Awake names no group and joins group 0. Unread stands in group 3 with no group 2 before it,
  // and does not get into the list.
  files["assets/data/xml/xmlfsm/rat.xml"] =
      "<StateMachine><StateNodeList><StateNode name='StandBy'><LinkOutList><Link to='Attack01'><ConditionList>"
      "<C type='Near' val='3,5' ConditionGroup='0'/><C type='Rested' ConditionGroup='1'/>"
      "<C type='Awake'/><C type='Unread' ConditionGroup='3'/>"
      "</ConditionList></Link></LinkOutList></StateNode></StateNodeList></StateMachine>";
  const auto mind = data->mXmlFSMData()->GetFsmStateMap("rat");
  ASSERT_TRUE(mind);
  std::string read;
  for (auto& group : mind->at(0).Dests.at(0).mAllConditionsList) {
    for (auto& condition : group) read += condition.Name + " ";
    read += "| ";
  }
  EXPECT_EQ(read, "Near Awake | Rested | ");
}

}  // namespace
