/*
 * Turns small pieces of action XML into RoleActionData and checks which handler calls come out as
 * an action is played. A test puts its text among the known files, loads it through
 * XoqActionEventManager and calls Update with an action's name and a time; the calls reach a
 * Listener that notes a word for each, so their order counts as well as their kind. Other tests
 * look at the loaded data itself, or at how a mistake in it is refused. The handler, the data
 * loaded under a name and the water flag are static and outlive a test, so the fixture sets or
 * clears them.
 */
#include "battle/action/AttackEventData.h"
#include "battle/action/NormalEventData.h"
#include "battle/action/PlayEventData.h"
#include "battle/action/QTEEventData.h"
#include "battle/action/XoqActionEventInterface.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/skill/buffs/BuffAreaItem.h"
#include "core/TextOf.h"
#include "engine/animation/Animator.h"
#include "engine/scene/World.h"
#include "fx/WalkInWaterControl.h"
#include "fx/materials/DissolveCtrl.h"
#include "tests/battle/Battle.h"

namespace {

// Writes down what the events tell it.
class Listener final : public XoqActionEventInterface {
 public:
  std::string log;
  float radius = 0;
  // Empties the log while returning it, so that the next comparison sees just the calls made since
  // this one.
  std::string Taken() { return std::exchange(log, ""); }

  void PlayNormalEvent(const ActionNormalEventData&) override { log += "normal "; }
  void PlayNormalOneEvent(const ActionNormalOneEventData& data) override {
    log += "one ";
    // The word is logged before this call, so the log shows that the event was reached even though
    // it then fails.
    if (data.param == "fail") Give("bad parameter");
  }
  void ResetNormalOneEvent(const ActionNormalOneEventData&) override { log += "-one "; }
  void StartNormalAreaEvent(ActionNormalAreaEventData&) override { log += "+area "; }
  void UpdateNormalAreaEvent(ActionNormalAreaEventData&) override { log += "area "; }
  void EndNormalAreaEvent(ActionNormalAreaEventData&) override { log += "-area "; }
  void ResetNormalAreaEvent(ActionNormalAreaEventData&) override { log += "reset area "; }
  void FSMSendMessage(const ActionFSMEventData&) override { log += "message "; }

  void StartPlayAttackAreaEvent(ActionAttackAreaEventData&) override { log += "+attack "; }
  void PlayAttackAreaEvent(ActionAttackAreaEventData&) override { log += "attack "; }
  void EndPlayAttackAreaEvent(ActionAttackAreaEventData&) override { log += "-attack "; }
  void ResetPlayAttackAreaEvent(ActionAttackAreaEventData&) override { log += "reset attack "; }
  void StartAttackSphere(const ActionAttackSphereData&) override { log += "+sphere "; }
  void UpdateAttackSphere(const ActionAttackSphereData& data) override {
    log += "sphere ";
    // Kept so that a test can check how far the sphere has grown at a given time of the action.
    radius = data.CurrentRadius;
  }
  void EndAttackSphere(const ActionAttackSphereData&) override { log += "-sphere "; }
  void StartAttackLine(const ActionAttackLineData&) override { log += "+line "; }
  void UpdateAttackLine(const ActionAttackLineData&) override { log += "line "; }
  void EndAttackLine(const ActionAttackLineData&) override { log += "-line "; }

  void PlayEffectEvent(Shared<ActionPlayEffectEventData> data) override {
    // Name and lifetime go into the word because an effect in segments is told through this same
    // method: "a0.3" and "b1" could not be told apart otherwise.
    log += "effect " + data->effectName + TextOf(data->effectExistTime) + " ";
  }
  void DestroyEffect(const ActionPlayEffectEventData&) override { log += "-effect "; }
  void PlayPlaySoundEvent(const ActionPlaySoundEventData&) override { log += "sound "; }
  void PlayPlayHeroCameraEvent(const ActionPlayHeroCameraEventData&) override { log += "camera "; }
  void PlayPlaySpeedEvent(const ActionPlaySpeedEventData&) override { log += "speed "; }
  void ResetSpeed(const ActionPlaySpeedEventData&) override { log += "-speed "; }
  void SetMotionScale(const ActionSetMotionScaleEventData&) override { log += "scale "; }
  void ResetMotionScale(const ActionSetMotionScaleEventData&) override { log += "-scale "; }
  void UpdateMoveEvent(const ActionMoveEventData&) override { log += "move "; }

  void CheckQTEAreaEvent(const ActionCheckQTEAreaEventData&) override { log += "qte "; }
  void StartQuickHitQTEEvent(const ActionQuickHitQTEEventData&) override { log += "+quick "; }
  void EndQuickHitQTEEvent() override { log += "-quick "; }
  void StartSeriesHitQTEEvent(const ActionSeriesHitQTEEventData&) override { log += "+series "; }
  void EndSeriesHitQTEEvent() override { log += "-series "; }
  void StartSliderQTEEvent(const ActionSliderQTEEventData&) override { log += "+slider "; }
  void EndSliderQTEEvent() override { log += "-slider "; }
};

class ActionEventsTest : public BattleTest {
 protected:
  // Members are initialised before this body runs, so the listener exists already although it is
  // declared last. Each test thus hears through its own listener and not through that of the test
  // before.
  ActionEventsTest() { XoqActionEventManager::ActionEventHandler = listener; }
  ~ActionEventsTest() override {
    // Both are static: without this, the next test would find the events of this one under "rat",
    // or would start in the water.
    XoqActionEventManager::ClearRoleActionData("rat");
    WalkInWaterControl::IsInWater = false;
  }

  // A model whose action "bite" has these events.
  RoleActionData Model(const std::string& events) {
    // Puts the given events into a file for "rat", loads it and returns the result. A mistake in
    // the events leaves this method as an exception, which AFileWithAMistakeIsNotKept relies on.
    files["assets/data/xml/actiondatas/rat.xml"] =
        "<actionEditor beHittedRadius='0.7'><virtualPoint/><getHitArea/><events><eventItem name='bite'>" + events +
        "</eventItem></events></actionEditor>";
    // A test may call Model several times, so what the last call left under "rat" is dropped
    // before the new text is loaded.
    XoqActionEventManager::ClearRoleActionData("rat");
    XoqActionEventManager::LoadData("rat", XoqActionEventManager::PathOf("rat"));
    return XoqActionEventManager::GetRoleActionData("rat");
  }
  // Builds one event element. The span is "start,end" and must contain the comma, since both
  // halves are used.
  static std::string Event(const std::string& type, const std::string& rest, const char* span = "0.2,0.4") {
    const auto times = Split(span, ',');
    // If the rest holds child elements, it must close the start tag itself: "><points/>" becomes
    // "...><points/></actionEventItem>". Without a '<' the element is closed here with "/>".
    const bool isElement = rest.find('<') != std::string::npos;
    return "<actionEventItem eventType='" + type + "' startNormalTime='" + times[0] + "' endNormalTime='" + times[1] +
           "' level='1' " + rest + (isElement ? "</actionEventItem>" : "/>");
  }

  const Handle<Listener> listener = SceneObject::Create("listener")->Add<Listener>();
};

// Ends in a blank, like kEffect, so that more attributes can be appended directly. The hurtID 5 is
// what ReadsAFile expects back from GetHurtIds.
const std::string kAttack = "hurtID='5' isFollowParent='True' parentTransformName='paw' hitHeight='2' ";
const std::string kEffect =
    "effectID='12' effectName='spark' effectExistTime='2' isFollowParent='True' canbeForceDestroy='True' "
    "endFollowTime='0.5' ";

// Plays each kind of event through the same five times, with a bar after each, and then leaves the
// action. With the span 0.2 to 0.4, "|+attack attack |attack |-attack ||" reads: nothing at 0.1,
// start and first update together at 0.2, an update at 0.3, the end at 0.5, nothing at 0.6 nor on
// leaving. Speed and scale repeat their reset at 0.5, at 0.6 and on leaving, so a handler must
// bear being told twice. PLAY_DISSOLVE is told at 0.1 already, before its start.
TEST_F(ActionEventsTest, EachKindTellsItsTimes) {
  const struct {
    const char* type;
    std::string attributes;
    const char* told;  // at 0.1, 0.2, 0.3, 0.5 and 0.6 of the action, and when it is left
  } cases[] = {
      {"NONE", "eventName='INPUT_WAIT'", "|normal |normal |||"},
      {"PLAY_SOUND", "soundID='1'", "|sound ||||"},
      {"PLAY_EFFECT", kEffect, "|effect spark2 ||||-effect "},
      {"ADD_ATTACK_AREA", kAttack + "><points/>", "|+attack attack |attack |-attack ||"},
      {"PLAY_SPEED", "speedType='GLOBAL' speed='0.5'", "|speed |speed |-speed |-speed |-speed "},
      {"PLAY_HERO_CAMERA", "", "|camera ||||"},
      {"SET_MOTION_SCALE", "scale='2'", "|scale |scale |-scale |-scale |-scale "},
      {"NORMAL_ONE", "eventName='SHAKE'", "|one ||||-one "},
      {"NORMAL_ONE", "eventName='PLAY_DISSOLVE'", "one |||||-one "},
      {"CHECK_QTE_AREA", "radius='1'", "|qte |qte |||"},
      {"QTE_QUICK_HIT", "", "|+quick ||||-quick "},
      {"QTE_SERIES_HIT", "><points/>", "|+series ||||-series "},
      {"QTE_SLIDER", "", "|+slider ||||-slider "},
      {"MOVE_UP", "", "|move |move |||"},
      {"FSM_MESSAGE", "", "|message ||||"},
      {"NORMAL_AREA", "eventName='ROTATE'", "|+area area |area |-area ||reset area "},
      {"ADD_ATTACK_SPHERE", kAttack + "startRadius='1' endRadius='3'", "|+sphere sphere |sphere |-sphere ||"},
      {"ADD_ATTACK_LINE", kAttack + "radius='1'", "|+line line |line |-line ||"},
  };
  for (auto& [type, attributes, told] : cases) {
    SCOPED_TRACE(type);
    auto actions = Model(Event(type, attributes));
    std::string heard;
    // No time falls exactly on the end of the span; 0.5 is the first one past it, where ends are
    // told.
    for (float time : {0.1f, 0.2f, 0.3f, 0.5f, 0.6f}) {
      actions.Update("bite", time);
      heard += listener->Taken() + "|";
    }
    actions.Reset("bite");
    EXPECT_EQ(heard + listener->Taken(), told);
    // Goes straight to 0.3, past the start at 0.2, so events that are told once must also play
    // when their exact start was skipped. Taken then empties the log for the next case.
    actions.Update("bite", 0.3f);
    EXPECT_FALSE(listener->Taken().empty());  // it plays again
  }
}

// Neither span has ended at 0.5, so leaving the action has to finish the attack. It is told as a
// reset and not as an end, which a handler has to treat as the close of the attack too.
TEST_F(ActionEventsTest, AttacksEndWithTheirAction) {
  for (const char* span : {"0,1", "0,0.6"}) {
    auto actions = Model(Event("ADD_ATTACK_AREA", kAttack + "><points/>", span));
    actions.Update("bite", 0);
    actions.Update("bite", 0.5f);
    actions.Reset("bite");
    EXPECT_EQ(listener->Taken(), "+attack attack attack reset attack ");
  }

  // The radius grows evenly over the span: 0.25 is a quarter of the way from 0.2 to 0.4, so 1 + (3
  // - 1) / 4 = 1.5.
  auto actions = Model(Event("ADD_ATTACK_SPHERE", kAttack + "startRadius='1' endRadius='3'"));
  actions.Update("bite", 0.25f);
  EXPECT_FLOAT_EQ(listener->radius, 1.5f);
  // The first sphere was never reset, so its calls are still in the log and would spoil the exact
  // comparison below.
  listener->log.clear();
  // Start and end are the same, so there is no length to take a share of for the radius. The
  // sphere is started and ended, with no update between.
  actions = Model(Event("ADD_ATTACK_SPHERE", kAttack + "startRadius='1' endRadius='3'", "0.2,0.2"));
  actions.Update("bite", 0.2f);
  actions.Update("bite", 0.3f);
  EXPECT_EQ(listener->Taken(), "+sphere -sphere ");
}

// An effect in segments is told as two effects, each with its own name and lifetime from
// "name,seconds"; the effectName and effectExistTime in kEffect are not used for them.
TEST_F(ActionEventsTest, EffectsPlayInSegmentsAndNotInWater) {
  auto actions = Model(Event("PLAY_EFFECT", kEffect + "segmentEffect='true' startEffect='a,0.3' endEffect='b,1'"));
  actions.Update("bite", 0.2f);
  EXPECT_EQ(listener->Taken(), "effect a0.3 ");
  // Only the world's time moves here, without an Update of the action: the second segment follows
  // after the 0.3 s of the first, within these 0.5 s.
  for (int i = 0; i < 5; i++) World::Advance(0.1f);
  EXPECT_EQ(listener->Taken(), "effect b1 ");
  for (int i = 0; i < 5; i++) World::Advance(0.1f);
  actions.Reset("bite");  // it has been let go of by now
  EXPECT_EQ(listener->Taken(), "");

  actions = Model(Event("PLAY_EFFECT_WATER", kEffect));
  // In the water the event is held back and not used up. Once out of it, an update at 0.9 still
  // plays the effect, although its span ended at 0.4.
  WalkInWaterControl::IsInWater = true;
  actions.Update("bite", 0.2f);
  EXPECT_EQ(listener->Taken(), "");
  WalkInWaterControl::IsInWater = false;
  actions.Update("bite", 0.9f);
  EXPECT_EQ(listener->Taken(), "effect spark2 ");
}

TEST_F(ActionEventsTest, AFailingEventDoesNotStopTheOthers) {
  // Both events start at 0.2 and so play in the same Update, the failing one first. The sound
  // shows that a failure ends that one event and not the loop over them.
  auto actions = Model(Event("NORMAL_ONE", "eventName='SHAKE' param='fail'") + Event("PLAY_SOUND", "soundID='1'"));
  actions.Update("bite", 0.2f);
  EXPECT_EQ(listener->Taken(), "one sound ");
}

TEST_F(ActionEventsTest, TheActionChangesOnlyAfterAReset) {
  auto actions = Model(Event("PLAY_SOUND", "soundID='1'"));
  // The first Update fixes the action as "walk", which has no events. Until Reset, an Update with
  // another name tells nothing, even though "bite" has a sound due at 0.2.
  actions.Update("walk", 0.2f);
  actions.Update("bite", 0.2f);
  EXPECT_EQ(listener->Taken(), "");
  actions.Reset("walk");
  actions.Update("bite", 0.2f);
  EXPECT_EQ(listener->Taken(), "sound ");

  // Events of another file join an action while it plays, each time that it is loaded.
  files["assets/data/xml/actiondatas/extra.xml"] =
      "<ActionItem><events>" + Event("FSM_MESSAGE", "", "0.5,1") + "</events></ActionItem>";
  const std::string path = XoqActionEventManager::PathOf("extra");
  // Loading the same file twice adds its events twice, so the one Update at 0.6 tells two
  // messages. The sound has been told and is not repeated. Callers who want the events once must
  // load them once.
  actions.LoadActionItem("bite", "extra", path);
  actions.LoadActionItem("bite", "extra", path);
  actions.Update("bite", 0.6f);
  EXPECT_EQ(listener->Taken(), "message message ");
}

// One file with many oddities that are accepted: an empty action before a full one of the same
// name, a kind given as the number 2, missing attributes and a name in the wrong case.
TEST_F(ActionEventsTest, ReadsAFile) {
  files["assets/data/xml/actiondatas/rat.xml"] =
      "<actionEditor><virtualPoint><p name='paw' parentTransformName='Bip001' deltaPos='(0.0, 1.5, -0.3)'/>"
      "</virtualPoint><getHitArea><a name='body' deltaPos='(1, 2)' radius='2'/></getHitArea>"
      "<colliderArea><c name='shell' radius='1' areaType='Cube' area='(1,2,3)' isDefaultCol='TRUE'/></colliderArea>"
      "<events><e name='bite'/><e name='bite'>" +
      Event("PLAY_EFFECT", kEffect) +
      Event("2", "effectID='1' effectExistTime='1' isFollowParent='false' canbeForceDestroy='false'") +
      Event("ADD_ATTACK_AREA", kAttack + "><points><p deltaPos='(0,1,0)' radius='2'/></points>", "0.5,1") +
      Event("ADD_ATTACK_LINE", kAttack + "radius='1' attackAreaType='Killed'") +
      Event("NORMAL_ONE",
            "eventName='RelelEntity' camp='1' duration='2.5' followParent='True' releDis='1' "
            "releTime='2' releArea='3'><animNameList><a value='x'/><a/></animNameList>") +
      Event("NORMAL_ONE", "eventName='relelentity' buffID='7'") + "</e></events></actionEditor>";
  XoqActionEventManager::LoadData("rat", XoqActionEventManager::PathOf("rat"));
  const auto actions = XoqActionEventManager::GetRoleActionData("rat");

  // The root element has no beHittedRadius here, so it stays 0.
  EXPECT_EQ(actions.beHittedRadius, 0);
  EXPECT_EQ(actions.virtualPointsData.at(0).deltaPos, Vector3(0, 1.5f, -0.3f));
  // "(1, 2)" has two numbers where a vector needs three; it gives zero and does not make the load
  // fail.
  EXPECT_EQ(actions.getHitAreasData.at(0).deltaPos, Vector3::zero);
  EXPECT_EQ(actions.colliderAreaData.at(0).areaType, AreaType::Cube);
  EXPECT_TRUE(actions.colliderAreaData.at(0).IsDefaultCol);
  // Each id is followed by a comma, also the last. The effect with id 1 is not in the list.
  EXPECT_EQ(actions.preloadEffectids, "12,");
  // The area and the line both have hurtID 5, and duplicates are kept. The empty name and the
  // unknown "none" add nothing.
  EXPECT_EQ(actions.GetHurtIds("bite,,none"), (std::vector<int32>{5, 5}));

  const auto& events = *actions.ActionEvents.at("bite");
  // Stops the test if the count is wrong, since the indexes below would then reach past the end.
  // Events keep the order of the file.
  ASSERT_EQ(events.size(), 6u);
  auto& area = dynamic_cast<ActionAttackAreaEventData&>(*events[2]);
  // A point with just a radius has it as the x of its size.
  EXPECT_EQ(area.points.at(0).size, Vector3(2, 0, 0));
  EXPECT_EQ(area.parentTransformName, "paw");
  EXPECT_EQ(area.hitHeight, 2);
  auto& line = dynamic_cast<ActionAttackLineData&>(*events[3]);
  // The line names no start transform; it gets "hero" and not the parent "paw".
  EXPECT_EQ(line.startTransformName, "hero");
  EXPECT_EQ(line.attackAreaType, AttackAreaType::Killed);
  auto& zone = dynamic_cast<ActionNormalOneEventData&>(*events[4]);
  EXPECT_EQ(zone.releEntityData->duration, 2.5f);
  // The second entry has no value and is left out, not kept as an empty name.
  EXPECT_EQ(zone.animNameList, std::vector<std::string>{"x"});
  auto& misspelt = dynamic_cast<ActionNormalOneEventData&>(*events[5]);
  // Event names are compared with their case. An unknown one becomes NONE and the other attributes
  // are still read, unlike an unknown eventType, which makes the load fail.
  EXPECT_EQ(misspelt.eventName, EventNameType::NONE);
  EXPECT_EQ(misspelt.buffData->buffID, 7);
}

// Each text has a mistake that makes the load fail: an unknown kind by name or number, a word for
// a number, an attack area without points, a speedType in the wrong case, a span with nothing
// after its comma, a RelelEntity without its zone's attributes.
TEST_F(ActionEventsTest, AFileWithAMistakeIsNotKept) {
  for (auto& event : {Event("JUMP", ""), Event("18", ""), Event("PLAY_SOUND", "soundID='loud'"),
                      Event("ADD_ATTACK_AREA", kAttack), Event("PLAY_SPEED", "speed='1' speedType='self'"),
                      Event("NONE", "eventName='SHAKE'", "0,"), Event("NORMAL_ONE", "eventName='RelelEntity'")}) {
    EXPECT_THROW(Model(event), Abandon) << event;
    // Asking for a name that was not kept gives data without events and does not throw.
    EXPECT_TRUE(XoqActionEventManager::GetRoleActionData("rat").ActionEvents.empty());
  }
}

// The dissolving comes from Update itself: these actions have no events at all. Either a dead
// monster or the action "die_01" is enough.
TEST_F(ActionEventsTest, MonstersDissolveWhenTheyDie) {
  const struct {
    const char* action;
    bool isDead;
    float length;  // s; 0: it does not dissolve
  } cases[] = {{"bite", false, 0}, {"bite", true, 2}, {"die_01", false, 2}};
  for (auto& [action, isDead, length] : cases) {
    SCOPED_TRACE(action);
    auto rat = MakeMonster();
    rat->m_ActorCtrl->dissolveCtrl = rat->m_EntityGo->Add<DissolveCtrl>();
    // Sets a known start, so that a length of 0 afterwards means that Update has not touched it.
    rat->m_ActorCtrl->dissolveCtrl->SetDissolveTotalTime(0);
    rat->monsterInfo->IsDie = isDead;
    RoleActionData actions;
    actions.entity = rat.get();
    actions.Update(action, 0);
    EXPECT_EQ(rat->m_ActorCtrl->dissolveCtrl->fTimeLenTotal, length);
    EXPECT_EQ(rat->m_ActorCtrl->dissolveCtrl->bStart, length > 0);
  }
}

}  // namespace
