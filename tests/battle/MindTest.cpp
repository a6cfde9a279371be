#include "app/AppGlobal.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/skill/EnduranceSystem.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "net/NetDataMgr.h"
#include "tests/battle/Battle.h"

namespace {

struct ActionListener {
  std::string log;
  void OnAction(const Message<MsgConst>& message) { log += message.data.Or<std::string>("?") + " "; }
};

class MindTest : public BattleTest {};

TEST_F(MindTest, MonstersGoFromStateToState) {
  AppGlobal::NetData()->SetLevelDif(1);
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
  mind.ChangeState(rat.get(), "nowhere");
  EXPECT_EQ(state(), "lurking");
  mind.ChangeState(rat.get(), "fleeing");
  EXPECT_EQ(state(), "fleeing");

  rat->monsterInfo->EnduranceLogic()->SetCurEndurance(0);
  mind.ChangeState(rat.get(), "bite");  // too tired
  EXPECT_EQ(state(), "fleeing");
  rat->monsterInfo->EnduranceLogic()->SetCurEndurance(1);
  mind.ChangeState(rat.get(), "bite");
  EXPECT_EQ(state(), "bite");
  EXPECT_EQ(listener.log, "standby fleeing attack01 ");
}

}  // namespace
