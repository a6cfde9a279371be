/*
 * Tests the editor's graph of states and links, and the behaviours and conditions beside it.
 * States and links refer to each other by name, and the graph keeps both ends in step when a name
 * or an end changes. NodesLegalityCheck returns the first fault as text, or an empty string, and
 * hands out the node concerned.
 */
#include <gtest/gtest.h>

#include "battle/mind/editor/AIBehavior.h"
#include "battle/mind/editor/AIGraph.h"

namespace {

struct MindEditorTest : testing::Test {
  Handle<AIStateNode> State(const char* name) {
    auto state = graph.AddState();
    state->SetStateName(name);
    return state;
  }
  Handle<AILinkNode> Link(const char* from, const char* to) {
    auto link = graph.AddLink();
    link->SetStateIn(from);
    link->SetLinkOut(to);
    // This kind of condition passes the check without a group, unlike the eCon_HP used further
    // down.
    link->Conditions = {{"", "eCon_IsGround", "", ""}};
    return link;
  }
  std::string Check() { return graph.NodesLegalityCheck(wrong); }

  AIGraph graph;
  Handle<AINode> wrong;
};

TEST_F(MindEditorTest, LinksFollowTheNamesOfTheirStates) {
  auto idle = State("state_idle"), walk = State("state_walk");
  auto link = Link("state_idle", "state_walk");
  walk->SetStateName("state_run");
  EXPECT_EQ(link->name, "Link state_idle --> state_run");
  EXPECT_EQ(link->Key(), "state_idle_To_state_run");
  // Moving the end takes the link off walk's list and puts it on idle's, so idle now links to
  // itself.
  link->SetLinkOut("state_idle");
  EXPECT_TRUE(walk->LinkInNodes.empty());
  EXPECT_EQ(idle->LinkInNodes.size(), 1u);
  walk->SetXYZ({10, 20, 5});
  // The position is flat: z is dropped, and 5 comes back as 0.
  EXPECT_EQ(walk->XYZ(), (Vector3{10, 20, 0}));
}

TEST_F(MindEditorTest, TellsWhatIsWrongAndWhere) {
  auto idle = State("state_idle"), walk = State("state_walk");
  EXPECT_EQ(Check(), "没有设置state是isStart，请检查");
  idle->SetIsStart(true);
  // There is one start at a time, so marking walk unmarks idle.
  walk->SetIsStart(true);
  EXPECT_FALSE(idle->IsStart());
  EXPECT_EQ(Check(), "State [state_idle] 没有LinkInNodes和LinkOutNodes");
  EXPECT_TRUE(wrong == idle);
  auto link = Link("state_idle", "state_walk");
  EXPECT_EQ(Check(), "");
  link->Conditions.push_back({"", "eCon_HP", "1", ""});
  // Conditions are counted from 0: the one just added is the second.
  EXPECT_EQ(Check(), "Link [state_idle --> state_walk] [Conditions 1] 没有填写group");
  link->Conditions.pop_back();
  auto open = graph.AddLink();
  open->SetStateIn("state_idle");
  EXPECT_EQ(Check(), "Link [state_idle --> 我到哪里去？] 没有StateOutNode");
  EXPECT_TRUE(wrong == open);
  open->SetLinkOut("state_walk");
  open->Conditions = link->Conditions;
  State("state_idle");
  // The new state has no links either, yet the doubled name is what gets reported, so names are
  // compared before links.
  EXPECT_EQ(Check(), "存在重复的状态:---- state_idle ");
}

TEST_F(MindEditorTest, BehavioursActWhenTheirConditionHolds) {
  auto behavior = AIManager::GetAIBehavior<AIBehaviorSkillMonster0>();
  EXPECT_EQ(behavior, AIManager::GetAIBehavior<AIBehaviorSkillMonster0>());
  int32 skill = 0;
  behavior->RegistDoBehaviorDelegate(Action<const AIDataBase&>([&](const AIDataBase& data) { skill = data.intValue; }));
  behavior->DoBehavior(0.25f);
  EXPECT_EQ(skill, 0);
  // Neither step is long enough by itself. The times add up to 0.45, and the behaviour acts.
  behavior->DoBehavior(0.2f);
  EXPECT_EQ(skill, 10001);
  // The behaviour is shared and outlives the test, while its delegate refers to the local skill,
  // so the delegate has to go.
  behavior->RegistDoBehaviorDelegate(nullptr);
  // The type of the argument decides: a bool and an int of the same value get different answers.
  EXPECT_FALSE(AIConditionBase().conditionHit(true));
  EXPECT_TRUE(AIConditionBase().conditionHit(1));
}

}  // namespace
