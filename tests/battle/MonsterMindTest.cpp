// What monsters look at, decide and do.
#include "app/GameWorld.h"
#include "battle/StateEventType.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/mind/FSMXMLMotion.h"
#include "battle/mind/MonsterRoad.h"
#include "battle/mind/XmlFSMData.h"
#include "battle/skill/EnduranceSystem.h"
#include "content/ResourceManager.h"
#include "core/common/SceneSearch.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "engine/render/Solid.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"
#include "net/records/Fashions.h"
#include "net/records/OtherRoles.h"
#include "tests/StarterContent.h"
#include "tests/battle/Battle.h"
#include "ui/Holds.h"

namespace {

// ---- The monster that the game starts with, by its own mind

class StarterMindTest : public StarterContent, protected Fighters {};

TEST_F(StarterMindTest, ItChasesStrikesAndDies) {
  constexpr int32 kThornling = 2005;
  Store()->SetInstEnterId(1011);
  BattleLogicManager::Instance()->InstMonsterLevel = 1;
  BattleSceneManager::Instance()->GoTo(LevelStage::Running);
  auto hero = MakeHero();
  SceneObject::Create("Bip001", hero->m_EntityGo)->localPosition = {0, 1, 0};
  hero->roleInfo->CreateActionData("role_1003", hero.get());
  AppGlobal::m_MainPlayer = hero.get();
  BattleLogicManager::Instance()->AddEntity(hero.get());

  auto monster = std::make_unique<EntityMonsterNormal>();
  // This test builds no ground, so the monster must not look for a floor.
  monster->CheckFloor = false;
  monster->CreateActualModel(kThornling);
  // The model arrives some frames after the call. The loop waits up to 50 steps of 0.02 s, one
  // second, until the controller exists; the assertion stops the test if it does not.
  for (int i = 0; i < 50 && !monster->m_ActorCtrl; i++) World::Advance(0.02f);
  ASSERT_TRUE(monster->m_ActorCtrl);
  monster->m_EntityGo->SetPosition({0, 0, 6});
  BattleLogicManager::Instance()->AddEntity(monster.get());

  std::string way;
  auto see = [&] {
    // A state lasts for many frames, so it is added only if the way does not already end with it.
    // Coming back to an earlier state after another one would be written down again.
    if (const std::string state = monster->GetCurStateName(); !way.ends_with(state + " ")) way += state + " ";
  };
  const int32 before = hero->roleInfo->Hp();
  // Runs until the hero first loses health, or for 1000 × 0.02 = 20 s at most. Looking before each
  // step catches the state it starts in.
  for (int i = 0; i < 1000 && hero->roleInfo->Hp() == before; i++) {
    see();
    World::Advance(0.02f);
  }
  EXPECT_EQ(way, "standby chase ready attack01 ");
  EXPECT_LT(hero->roleInfo->Hp(), before);
  // It started at 6 and the hero stands near the origin, so it has really walked up to him and not
  // struck from afar.
  EXPECT_LT(monster->GetPos().z, 2.1f);

  monster->SendEvent(StateEventType::FSM_EVENT_DIE);
  World::AdvanceFor(0.2f);
  EXPECT_EQ(monster->GetCurStateName(), "death");
  // The manager was handed raw pointers to fighters that this test owns, so it is emptied before
  // they are destroyed.
  BattleLogicManager::Instance()->Clear();
}

TEST_F(StarterMindTest, WhoWaitsInTheChaosWearsTheClothesOfHisProfile) {
  constexpr int32 kFromTheOtherTide = 2065;
  Store()->IsChaosNPCBoss = true;
  EntityMonsterNormal npc;
  npc.CreateActualModel(kFromTheOtherTide);
  for (int i = 0; i < 50 && !npc.m_ActorCtrl; i++) World::Advance(0.02f);
  // The flag has to stay up until the figure is built, and comes down before the assertion so that
  // a failure does not leave it set.
  Store()->IsChaosNPCBoss = false;
  ASSERT_TRUE(npc.m_ActorCtrl);
  auto skirt = [](Handle<SceneObject> figure) {
    // The height of the second part at the pelvis stands in for the clothes as a whole; at fails
    // loudly if there is no such part.
    return CommonUtil::FindTransform(figure, "Bip001 Pelvis", true)->Get<Solid>()->parts.at(1).size.y;
  };
  Handle<SceneObject> coat;
  // The clothes named by the profile are loaded by themselves for comparison. The result comes
  // through a callback, so time has to pass before coat is read.
  ResourceManager::Instance()->LoadResource(
      npc.MonsterFashionInfo->GetRolePrefabPath(1006, 0, ""),
      [&](Shared<ResLoadParams>, Handle<Object> loaded) { coat = loaded.As<SceneObject>(); });
  World::AdvanceFor(0.2f);
  ASSERT_TRUE(coat);
  EXPECT_EQ(skirt(npc.m_EntityGo), skirt(coat));
}

TEST_F(StarterMindTest, ALikenessWearsWhatItsPlayerDoes) {
  constexpr int32 kGorran = 1006, kOfGorran = 20140001, kWings = 5401, kHammer = 200042;
  auto player = MakeShared<Proto::CS::OtherRoleInfoRes>();
  player->mutable_roleinfo()->set_role_job(kGorran);
  player->set_skill_link(ToJson(SkillLinkInfo_()));
  for (int32 id : {kWings, kHammer}) {
    auto& fashion = *player->add_fashion_infos()->mutable_value();
    fashion.set_data_id(id);
    // Owning a fashion is not enough: it must also be marked as worn for this job.
    AddWearInfo(fashion, {kGorran}, 1);
  }
  EntityMonsterNormal likeness;
  // The profile is in place before the model is created, since the figure is dressed from it.
  likeness.monsterInfo->OtherRoleInfo = player;
  likeness.CreateActualModel(kOfGorran);
  World::AdvanceFor(1);
  ASSERT_TRUE(likeness.m_EntityGo);
  auto isSeen = [&](const char* name) {
    // A thing counts as seen if it exists and neither it nor a parent is hidden. The check on
    // defaultWeapon thus passes whether it is hidden or absent.
    auto thing = likeness.m_EntityGo->FindBelow(name);
    return thing && thing->ActiveInHierarchy();
  };
  EXPECT_TRUE(isSeen("SwallowWings(Clone)"));
  EXPECT_TRUE(isSeen("HarbourHammer"));
  EXPECT_FALSE(isSeen("defaultWeapon"));
}

// ---- Kinds of conditions and events

class MonsterMindTest : public BattleTest {
 protected:
  void SetUp() override {
    BattleTest::SetUp();
    // The shared scene: one hero as main player and one rat that has locked on to him. The
    // variable holds text, as variables do, even where it is used as a number.
    hero = MakeHero();
    AppGlobal::m_MainPlayer = hero.get();
    rat = MakeMonster();
    rat->SetLockTarget(hero.get());
    rat->mGlobalStrValue["mood"] = "3";
  }

  bool Passes(const std::vector<std::vector<ConditionNode>>& groups) {
    // Has to come first: it refreshes distance and angle to the target, which the conditions are
    // then judged by.
    conditions.UpdateStateInfo(rat.get());
    // The link leads to chase and not to an attack, so the limit on attackers does not interfere.
    return conditions.AllConditionPass(rat.get(), {"chase", groups});
  }
  bool Holds(const std::string& kind, const std::string& values) { return Passes({{{kind, Split(values, ',')}}}); }

  void Do(const std::string& kind, const std::string& values) {
    // Run returns true for a kind it knows, even if the values turn out to be of no use.
    EXPECT_TRUE(events.Run(kind, rat.get(), Split(values, ',')));
  }
  std::string Variable(const std::string& name) { return rat->mGlobalStrValue.Or(name, "none"); }

  // Conditions and events remember things between calls, such as the start of thinking, running
  // timers and used-up choices, so one object of each serves a whole test.
  FsmConditions conditions;
  FsmStateEvents events;
  std::unique_ptr<EntityPlayerMain> hero;
  std::unique_ptr<EntityMonsterNormal> rat;
};

TEST_F(MonsterMindTest, ConditionsByKind) {
  // Puts the target at distance 5 and at an angle of 90 degrees, the numbers that the cases below
  // play around.
  hero->m_EntityGo->SetPosition({5, 0, 0});  // to its right
  hero->CurrentMotionState = "ROLL";
  // A quarter of the health is what the condition reads as 25 percent.
  rat->monsterInfo->SetHp(rat->monsterInfo->HpMax() / 4);
  rat->mEventList = {StateEventType::FSM_EVENT_HIT};
  AppGlobal::mGlobalStrValue["alarm"] = "on";
  struct Case {
    const char *kind, *values;
    bool holds;
  };
  // Less is strict, LessE includes the bound, and the words are case-sensitive. Values that are
  // missing or no numbers make a condition fail, but a kind nobody knows holds. An angle range
  // whose first bound is larger runs on across the back: 80,-80 includes 90, while 100,80 leaves
  // out just what lies between 80 and 100.
  for (auto& [kind, values, holds] : std::initializer_list<Case>{
           {"eCon_CheckDist", "Less,6", true},
           {"eCon_CheckDist", "Less,5", false},
           {"eCon_CheckDist", "LessE,5", true},
           {"eCon_CheckDist", "less,6", false},
           {"eCon_CheckDist", "Btwn,4,6,0", true},
           {"eCon_CheckDist", "Btwn,4,6", false},  // the second bound needs a follower
           {"eCon_CheckDist", "Less,near", false},
           {"eCon_CheckDist", "Less", false},
           {"eCon_CheckEnemyAngle", "80,100", true},
           {"eCon_CheckEnemyAngle", "100,80", false},
           {"eCon_CheckEnemyAngle", "80,-80", true},  // across its back
           {"eCon_CheckState", "ROLL", true},
           {"eCon_Check_HP", "Euqal,25", true},
           {"eCon_CheckRecvEvent", "FSM_EVENT_HIT", true},
           {"eCon_CheckRecvEvent", "FSM_EVENT_DIE", false},
           {"eCon_CheckRecvEvent", "Hit", false},
           {"eCon_CheckIntBig", "mood,2", true},
           {"eCon_CheckIntLess", "mood,3", false},
           {"eCon_CheckIntEqual", "hunger,0", false},  // never set
           {"eCon_CheckStrEqual", "mood,3", true},
           {"eCon_CheckStrNoEqual", "hunger,3", true},
           {"eCon_CheckGlobalValue", "alarm,on", true},
           {"eCon_CheckGlobalValue", "MPlayerSTN,ROLL", true},
           {"eCon_CheckAtkCountLessMax", "Less", true},
           {"eCon_Unheard", "", true},
       })
    EXPECT_EQ(Holds(kind, values), holds) << kind << " " << values;
}

TEST_F(MonsterMindTest, FirstGroupAndOneOfTheOthers) {
  // Two conditions whose answer is fixed in this scene, so the test is about the grouping alone.
  const ConditionNode yes{"eCon_Check_AnimName", {""}}, no{"eCon_CheckLongSkillCD", {""}};
  EXPECT_TRUE(Passes({{yes, yes}}));
  EXPECT_FALSE(Passes({{yes, no}}));
  // Without any group there is nothing to pass, and the answer is no.
  EXPECT_FALSE(Passes({}));
  // The first group must hold, and of the others one is enough: the third makes up for the second.
  EXPECT_TRUE(Passes({{yes}, {yes, no}, {yes}}));
  EXPECT_FALSE(Passes({{yes}, {yes, no}}));
  // A later group cannot make up for the first.
  EXPECT_FALSE(Passes({{no}, {yes}}));
}

TEST_F(MonsterMindTest, ItThinksFromTheFirstQuestionOn) {
  conditions.ResetStateInfo(rat.get());
  // Three seconds without a question do not count: the clock starts with the first one asked
  // below.
  World::Advance(3);
  EXPECT_FALSE(Holds("eCon_ThinkTime", "Big,2"));
  for (int second = 1; second <= 3; second++) {
    World::Advance(1);
    // Big is strict: after 1 and 2 seconds the answer is still no, after 3 it is yes.
    EXPECT_EQ(Holds("eCon_ThinkTime", "Big,2"), second > 2);
  }
}

TEST_F(MonsterMindTest, ItTurnsToItsTarget) {
  // The target also stands one unit higher, which must not affect the angle of 90.
  hero->m_EntityGo->SetPosition({5, 1, 0});
  rat->monsterInfo->RotateSpeed = 180;
  World::Advance(0.1f);
  rat->SetLockTarget(hero.get());
  conditions.UpdateStateInfo(rat.get());
  // One update turns it by speed times the length of the last step: 180 × 0.1 = 18 degrees, so 72
  // remain.
  EXPECT_NEAR(conditions.fAngleToEnemy, 90 - 18, 0.01f);
  // No time passes in between, so each update turns by another 18 degrees. Four would cover the 72
  // that remain; the fifth shows that it does not turn past its target.
  for (int i = 0; i < 5; i++) conditions.UpdateStateInfo(rat.get());
  EXPECT_NEAR(conditions.fAngleToEnemy, 0, 0.01f);
}

TEST_F(MonsterMindTest, OnlySoManyAttackAtOnce) {
  auto other = MakeMonster();
  BattleLogicManager::Instance()->AddEntity(rat.get());
  BattleLogicManager::Instance()->AddEntity(other.get());
  // The condition in this link holds throughout, so just the number of attackers can stop it.
  const LinkState bite{"attack01", {{{"eCon_Check_AnimName", {""}}}}};
  rat->PlayAnim("standby");
  EXPECT_TRUE(conditions.AllConditionPass(rat.get(), bite));
  // Playing an attack animation is what makes the other one count as an attacker.
  other->PlayAnim("attack02");
  EXPECT_FALSE(conditions.AllConditionPass(rat.get(), bite));
  // With room for two, the same link is open again while the other is still striking.
  BattleSceneManager::Instance()->m_nCurAtKCountMax = 2;
  EXPECT_TRUE(conditions.AllConditionPass(rat.get(), bite));
  BattleLogicManager::Instance()->Clear();
}

TEST_F(MonsterMindTest, EventsSetVariables) {
  Do("eEvent_SetVarValue", "1,mood,5");
  // The text 05 is read as a number, 5 + 5, and the sum is written back as 10.
  Do("eEvent_AddVarValue", "1,mood,05");
  EXPECT_EQ(Variable("mood"), "10");
  Do("eEvent_AddVarValue", "1,hunger,05");
  // There was nothing to add to, so the text is taken over as it stands, with its zero.
  EXPECT_EQ(Variable("hunger"), "05");
  Do("eEvent_SetGlobalVarValue", "1,alarm,off");
  EXPECT_EQ(AppGlobal::mGlobalStrValue.Or("alarm"), "off");
  Do("eEvent_SetVarValue", "1,short");  // too short: nothing but a record in the log
  EXPECT_EQ(Variable("short"), "none");
  // Unlike an unknown condition, which holds, an unknown event is reported as not run.
  EXPECT_FALSE(events.Run("eEvent_Unheard", rat.get(), {}));

  // For half a second of real time
  Time::timeScale = 0;
  Do("eEvent_TimerToResetVarValue", "1,,angry,500");
  Do("eEvent_TimerToResetCommonVarValue", "1,,alarm,500");
  // Lets time pass, runs both timer checks by hand and returns two digits: the rat's own variable,
  // then the global one. 1 means the timer is running, 0 that it has run out.
  auto after = [&](float seconds) {
    World::Advance(seconds);
    FsmStateEvents::CheckResetTimerVal(*rat);
    events.CheckResetGlobalTimerVal();
    return Variable("angry") + AppGlobal::mGlobalStrValue.Or("alarm");
  };
  EXPECT_EQ(after(0.4f), "11");
  {
    // An open menu stops the timers even though they run on real time: the five seconds do not
    // count.
    const Held<StopTime> menu(true);
    EXPECT_EQ(after(5), "11");
  }
  // Starts the rat's timer anew after 0.4 s, while the global one goes on. After 0.2 s more the
  // global one has had 0.6 s and is over; the other needs the next 0.4 s.
  Do("eEvent_TimerToResetVarValue", "1,,angry,500");
  EXPECT_EQ(after(0.2f), "10");
  EXPECT_EQ(after(0.4f), "00");
  // The scale is global and is set back to its normal value.
  Time::timeScale = 1;
}

TEST_F(MonsterMindTest, RandomChoicesKeepTheirShares) {
  auto draw = [&](const char* values, int times) {
    std::string drawn;
    for (int i = 0; i < times; i++) {
      // Reset before each draw, so a dash in the result means that the event set nothing.
      rat->mGlobalStrValue["next"] = "-";
      Do("eEvent_RandSetVarValue", values);
      drawn += Variable("next");
    }
    return drawn;
  };
  // After the variable come pairs of a value and its number of draws: a twice and b once. Three
  // draws use them up and the fourth is empty. The order is left to chance, so the draws are
  // sorted before they are compared.
  std::string any = draw("1,1,next,a,2,b,1", 4);
  EXPECT_EQ(any.back(), '-');  // all used up: the next round begins
  std::sort(any.begin(), any.end());
  EXPECT_EQ(any, "-aab");
  // The second value chooses the way of drawing. With 2 the larger share goes first until it is
  // used up: three times d, then c, an empty draw, and d again.
  EXPECT_EQ(draw("1,2,next,c,1,d,3", 6), "dddc-d");
  // With 3 the value with the highest number comes back on each draw and is not used up; at a tie
  // it is the first one.
  EXPECT_EQ(draw("1,3,next,e,0,f,0", 2), "ee");
  EXPECT_EQ(draw("1,3,next,e,0,f,7", 2), "ff");
  // A value without its number is no complete pair, so nothing is drawn.
  EXPECT_EQ(draw("1,3,next,e", 1), "-");
}

TEST_F(MonsterMindTest, EventsForItself) {
  Do("eEvent_SendEvent", "1,ROTATE_SELF,90");
  // It looked along z and now looks along x, a quarter turn to the right.
  EXPECT_NEAR(rat->GetForward().x, 1, 0.001f);
  Do("eEvent_SendEvent", "1,ROTATE_ANGLE_OFFSET,30");
  // Without a number the event changes nothing, and the offset stays at 30.
  Do("eEvent_SendEvent", "1,ROTATE_ANGLE_OFFSET");
  EXPECT_EQ(rat->monsterInfo->offsetAngle, 30);
  // Puts the hero on the list of threats, so that there is something to clear.
  rat->SetTempThreat(hero.get());
  Do("eEvent_SendEvent", "1,CLEAR_SELF_SELECT");
  EXPECT_TRUE(rat->attractionPlayers.empty());
  // An unknown name is still accepted by Run and simply has no effect.
  Do("eEvent_SendEvent", "1,DANCE");
}

TEST_F(MonsterMindTest, RoadsLeadFromPointToPoint) {
  MonsterRoad::Places road;
  // The points are out of order on purpose: the index in the list is not the order along the line.
  for (float z : {10.0f, -4.0f, 20.0f}) {
    road.push_back(SceneObject::Create("point"));
    road.back()->SetPosition({0, 0, z});
  }
  struct Leap {
    int32 way, special;
    float z;
  };
  // Way 1 goes to the point of the given index, or to the first one if the index is past the end:
  // 2 leads to 20, 3 to 10. From the origin, way 2 ends at the farthest point and way 5 at the
  // nearest. An unknown way ends at the first point.
  for (auto& [way, special, z] : {Leap{1, 2, 20}, Leap{1, 3, 10}, Leap{2, -1, 20}, Leap{5, -1, -4}, Leap{-1, 2, 10}}) {
    rat->m_EntityGo->SetPosition(Vector3::zero);
    MonsterRoad::Jump(*rat, road, way, special);
    EXPECT_EQ(rat->GetPos().z, z) << way;
  }

  constexpr int32 kAway = 1, kNext = 3;
  rat->mGlobalStrValue[MonsterRoad::kRoad] = "4";
  rat->m_EntityGo->SetPosition(Vector3::zero);
  hero->m_EntityGo->SetPosition({0, 0, -10});
  // Walk just sets the target. The rat itself stays at the origin, so what changes from call to
  // call is the target alone.
  auto walk = [&](int32 way) {
    MonsterRoad::Walk(*rat, road, way, -1);
    return rat->m_CurMoveTargetTrans->Position().z;
  };
  EXPECT_EQ(walk(kNext), 10);
  // From 10 it goes on to its neighbour 20, turns there, and comes back by 10 to -4. The way
  // follows the line, not the list.
  EXPECT_EQ(walk(kNext), 20);
  EXPECT_EQ(walk(kNext), 10);
  EXPECT_EQ(walk(kNext), -4);
  EXPECT_EQ(walk(kAway), 20);  // the hero stands behind the one between

  auto reached = [&] {
    conditions.UpdateStateInfo(rat.get());
    return Variable("MonsterAIArriveRoadPointIdx");
  };
  // -1 says that no point has been reached.
  EXPECT_EQ(reached(), "-1");
  // Standing 1.5 units short of the target at 20 counts as arrival, and the variable then names
  // that point's index in the list.
  rat->m_EntityGo->SetPosition({0, 0, 18.5f});
  EXPECT_EQ(reached(), "2");
}

TEST_F(MonsterMindTest, ItsMindCanBeSwitchedOff) {
  // The start state keeps adding to steps while the mind is running, so a growing count is the
  // sign that it is at work. Neither state has a link, so nothing in the table itself leads back
  // to standby.
  files["assets/data/xml/xmlfsm/rat.xml"] =
      "<StateMachine><StateNodeList>"
      "<S name='standby'><LinkOutList/></S>"
      "<S name='chase' isStart='true'><EventList><E type='eEvent_AddVarValue' val='2,0.05,,steps,1'/></EventList>"
      "<LinkOutList/></S>"
      "</StateNodeList></StateMachine>";
  rat->UseAI("rat");
  auto steps = [&] {
    World::AdvanceFor(0.5f);
    return Ex::ParseInt(Variable("steps"));
  };
  EXPECT_GT(steps(), 0);
  // Pausing the animation has to stop the mind along with it: half a second later the count is
  // unchanged.
  rat->CurAnimCtrl()->SetIsPause(true);
  const int32 taken = Ex::ParseInt(Variable("steps"));
  EXPECT_EQ(steps(), taken);
  rat->CurAnimCtrl()->SetIsPause(false);
  EXPECT_GT(steps(), taken);
  rat->m_ActorCtrl->SetAIEnable(false);
  // Switching the mind off puts it into standby by itself, without a link.
  EXPECT_EQ(rat->GetCurStateName(), "standby");
}

}  // namespace
