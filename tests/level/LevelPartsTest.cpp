/*
 * Checks how events travel between the parts of a level, and how a level is built from its files,
 * runs and is taken down again. The first two tests place their objects by hand; the others write
 * part files through the LevelFiles fixture and load a level that names them. Events go through
 * the XoqEventManager to a Listener or to the parts themselves, and what the parts then ask of the
 * game ends in a LevelLog. The tests move the time on themselves, so what has been heard depends
 * on the frames they have let pass.
 */
#include <gtest/gtest.h>

#include "battle/flow/Pauses.h"
#include "com/com_role.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/controls/Joystick.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"
#include "tests/level/LevelFiles.h"
#include "tests/level/LevelLog.h"
#include "xml_data/data_XoqComplexTrigger.pb.h"

namespace {

// Notes what reaches it.
class Listener final : public XoqComplexBase {
 public:
  // A space ends each event. SendersFireWhenTheHeroComes counts the events by these spaces, so the
  // format can't change without it.
  std::string heard;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override {
    heard += NameOf(action) + "(" + Join(args, ",") + ") ";
  }
};

// Follows one receiver through its life: not heard in the frame in which it is added, heard after
// it, deaf while its object is inactive, and gone after its removal.
TEST(LevelParts, ReceiversHearOnceTheirFrameHasEnded) {
  // The manager comes first, because the receiver is to be registered with it.
  SceneObject::Create()->Add<XoqEventManager>();
  auto listener = SceneObject::Create("wall")->Add<Listener>();
  XoqGameComplexUtil::AddTriggerReciever(listener->object, "AllAirwallEvents");
  // Clears, sends and reads without a frame in between, so it also shows that an event is
  // delivered within the call that sends it.
  auto send = [&](const char* name) {
    listener->heard.clear();
    XoqEventManager::SendToLevel("AllAirwallEvents", XoqTriggerActionType::OpenAirwall, {name});
    return listener->heard;
  };
  EXPECT_EQ(send("early"), "");
  World::Advance(0.02f);
  EXPECT_EQ(send("gate"), "OpenAirwall(gate) ");
  // Being inactive doesn't end the registration: after SetActive(true) the next event arrives
  // without another AddTriggerReciever and without waiting for a frame.
  listener->object->SetActive(false);
  EXPECT_EQ(send("hidden"), "");
  listener->object->SetActive(true);
  EXPECT_EQ(send("back"), "OpenAirwall(back) ");
  XoqGameComplexUtil::RemoveTriggerReciever(listener->object, "AllAirwallEvents");
  World::Advance(0.02f);
  EXPECT_EQ(send("gone"), "");
}

// A hero walks into a volume, stands and leaves; what has been sent by then, and after three seconds.
TEST(LevelParts, SendersFireWhenTheHeroComes) {
  using enum XoqTriggerEventType;
  // One row is one run. The first four fields set up the sender and the hero; atOnce and later are
  // totals of events heard, so later includes atOnce. For example {TriggerEnter, 1, 2, "hero", 0,
  // 1} has sent nothing 0.4 seconds after the hero's coming, because its delay is 2, and one event
  // three seconds after that. A count of 0 sends nothing, and TriggerStay with 3 stops at three
  // although the hero stands there for longer.
  struct {
    XoqTriggerEventType on;
    int32 count;
    float delay;
    // The hero's tag. With "foe" the same volume stays silent, even with a count of 5.
    const char* tag;
    size_t atOnce, later;
  } cases[] = {
      {TriggerEnter, 1, 0, "hero", 1, 1},   {TriggerEnter, 1, 2, "hero", 0, 1}, {TriggerEnter, 0, 0, "hero", 0, 0},
      {TriggerEnter, 5, 0, "foe", 0, 0},    {TriggerExit, -1, 0, "hero", 1, 1}, {TriggerStay, 3, 0, "hero", 3, 3},
      {CollisionEnter, 1, 0, "hero", 0, 0}, {Start, 1, 1, "hero", 0, 1},        {Update, 3, 1, "hero", 0, 3},
  };
  for (auto& row : cases) {
    // Without a fresh world the volumes and listeners of earlier rows would still be there and
    // spoil the counts.
    World::Reset();
    SceneObject::Create()->Add<XoqEventManager>();
    auto listener = SceneObject::Create()->Add<Listener>();
    XoqGameComplexUtil::AddTriggerReciever(listener->object, "LevelEvents");
    // The listener needs a whole frame before it hears anything, so this has to pass before the
    // sender exists.
    World::Advance(0.02f);
    auto volume = SceneObject::Create("volume");
    // A trigger lets bodies through and reports trigger events instead of collisions, which is why
    // the CollisionEnter row expects none.
    volume->Add<BoxCollider>()->isTrigger = true;
    auto sender = volume->Add<XoqTriggerEvent>();
    sender->eventName = "LevelEvents";
    sender->triggerOn = row.on;
    sender->action = XoqTriggerActionType::LevelStart;
    sender->count = row.count;
    sender->delay = row.delay;
    // Neither the volume nor the hero is given a position, so both are where new objects start and
    // the hero is in the volume from the beginning.
    auto hero = SceneObject::Create("hero");
    hero->tag = row.tag;
    hero->Add<CharacterController>();
    World::AdvanceFor(0.2f);
    // Far outside the volume: this is the exit that the TriggerExit row waits for, and it ends the
    // staying.
    hero->SetPosition({50, 0, 0});
    World::AdvanceFor(0.2f);
    // The space after the last event leaves one empty piece, hence the minus one: two events split
    // into three pieces. Nothing heard must still give one piece, or the unsigned result would
    // wrap around.
    auto sent = [&] { return Split(listener->heard, ' ').size() - 1; };
    EXPECT_EQ(sent(), row.atOnce) << NameOf(row.on) << " " << row.count << " " << row.delay;
    World::AdvanceFor(3);
    EXPECT_EQ(sent(), row.later) << NameOf(row.on) << " " << row.count << " " << row.delay;
  }
}

// Two of the four parts are bad in different ways. A class that doesn't exist leaves no child,
// while a known class with an unreadable file keeps its object. The part after them is made as if
// nothing had happened.
TEST_F(LevelFiles, ItsPartsAreMadeInOrderAndAMistakeInOneSparesTheOthers) {
  // The group ID "x" is no number, and it comes first so that the reading has to go on after it.
  // The points of group 7 vary in their attributes and in the blanks between the coordinates.
  Write("points.xml", R"xml(
    <complexRefresh>
      <group name="bad" groupID="x"/>
      <group name="foes" groupID="7">
        <refreshPoint forward="(0,0,-1)">(1, 2, 3)</refreshPoint>
        <refreshPoint localScale="(2,2,2)">(4,5,6)</refreshPoint>
      </group>
    </complexRefresh>)xml");
  Write("triggers.bytes", "no message");
  const std::string parts = Part("XoqEventManager", "New XoqEventManager") + Part("XoqNothing", "nothing") +
                            Part("XoqComplexTrigger", "triggers") + Part("XoqComplexRefresh", "points");
  Console::Recording log;
  auto level = Load(parts);
  std::string names;
  for (auto* part : level->Children()) names += part->name + " ";
  EXPECT_EQ(names, "New XoqEventManager triggers points ");

  auto config = XoqComplexLevelConfig::Instance();
  auto points = config->GetGroupPosByID(7);  // asked for in the frame in which the level is made
  ASSERT_EQ(points.size(), 2u);
  EXPECT_EQ(points[0]->Position(), Vector3(1, 2, 3));
  // The direction is compared with a tolerance, since rounding may leave it a hair beside
  // (0,0,-1). The position and the scale are expected exactly as written.
  EXPECT_LT(Vector3::Distance(points[0]->Forward(), Vector3::back), 1e-5f);
  EXPECT_EQ(points[1]->localScale, Vector3(2, 2, 2));
  EXPECT_EQ(points[1]->tag, "RefreshPoint");
  // An unknown group gives an empty list and not an error.
  EXPECT_TRUE(config->GetGroupPosByID(8).empty());

  // Another LoadXML on a level that is already made must not add its parts a second time.
  config->levelManager->LoadXML("/data/xml/Test/info.xml");
  EXPECT_EQ(level->ChildCount(), 3u);
}

// Triggers are opened and closed by events that name them, some only under a condition on the
// player's role. On the way it checks that opening a trigger sends the event it carries, and that
// the triggers named "auto" form the road.
TEST_F(LevelFiles, TriggersOpenAndCloseAndMarkTheRoad) {
  Data::TriggerData data;
  // Unset numbers are 0 in the message, and a scale of 0 would shrink the triggers to nothing.
  data.mutable_triggertrans()->set_scalex(1);
  data.mutable_triggertrans()->set_scaley(1);
  data.mutable_triggertrans()->set_scalez(1);
  auto add = [&](const std::string& name, bool active) {
    auto* item = data.add_triggeritems();
    item->set_name(name);
    item->set_active(active);
    item->set_collidertype("BoxCollider");
    // The new item is already counted, so the first stands at x = 1, the second at 2, and no two
    // share a place.
    item->mutable_itemtrans()->set_posx(static_cast<float>(data.triggeritems_size()));
    return item;
  };
  // The road must find both spellings, though these triggers are closed, and put 0 before 2,
  // though 2 is written first. "gate" and "door" don't belong to it.
  add("auto2", false);
  add("Auto0", false);
  add("gate", true);
  auto* event = add("door", false)->add_events();
  event->set_eventname("LevelEvents");
  // Opening the door is itself the cause of this event, so the listener's text shows how often the
  // door has been opened.
  event->set_eventtype(static_cast<int32>(XoqTriggerEventType::Enable));
  event->set_actiontype(static_cast<int32>(XoqTriggerActionType::LevelFinish));
  event->set_count(-1);
  // The empty word is dropped on the way: the listener hears "x,y".
  for (auto* param : {"x", "", "y"}) event->add_params(param);
  Write("triggers.bytes", data.SerializeAsString());

  auto level = Load(Part("XoqEventManager", "New XoqEventManager") + Part("XoqComplexTrigger", "triggers"));
  // Comes after Load, because the event manager is a part of the level. Nothing is missed, as the
  // door is still closed.
  auto listener = SceneObject::Create()->Add<Listener>();
  XoqGameComplexUtil::AddTriggerReciever(listener->object, "LevelEvents");
  World::Advance(0.02f);
  auto road = XoqComplexLevelConfig::Instance()->GetPlayerAIRoad();
  ASSERT_EQ(road.size(), 2u);
  EXPECT_EQ(road[0]->name + road[1]->name, "Auto0auto2");

  // Lists the open triggers in the order of the children, not in that of their opening. So "auto2"
  // stands before "gate", even when it was opened later.
  auto state = [&] {
    std::string open;
    for (auto* trigger : level->Find("triggers")->Children())
      if (trigger->ActiveSelf()) open += trigger->name + " ";
    return open;
  };
  // The state is read right after sending, without a frame: triggers have to open and close within
  // the call.
  auto tell = [&](XoqTriggerActionType action, const std::vector<std::string>& args) {
    XoqEventManager::SendToLevel("AllTriggersEvents", action, args);
    return state();
  };
  // The role's job decides the two CheckJobOpenTrigger lines below: 1006 doesn't match and opens
  // nothing, 1003 does and opens the door.
  Store()->RoleBaseInfo->set_role_job(1003);
  using enum XoqTriggerActionType;
  EXPECT_EQ(state(), "gate ");
  EXPECT_EQ(tell(CheckJobOpenTrigger, {"1006", "door"}), "gate ");
  // The role doesn't have what is asked for, so the second name is opened and the door stays shut.
  EXPECT_EQ(tell(CheckEquipOrItemOpenTrigger, {"5", "door", "auto2"}), "auto2 gate ");
  EXPECT_EQ(tell(CheckEquipLevelOpenTrigger, {"5", "1", "auto2"}), "auto2 gate ");
  // "none" is no trigger of this level, and naming it does no harm to the others.
  EXPECT_EQ(tell(CheckJobOpenTrigger, {"1003", "door", "none"}), "auto2 gate door ");
  EXPECT_EQ(tell(CloseTrigger, {"gate", "auto2"}), "door ");
  EXPECT_EQ(tell(OpenOneTrigger, {"gate"}), "gate door ");
  // The door was opened once and left open, so its event has come once. Opening and closing the
  // others adds nothing.
  EXPECT_EQ(listener->heard, "LevelFinish(x,y) ");
  XoqComplexLevelConfig::Instance()->RepositionTrigger("gate", {9, 9, 9});
  EXPECT_EQ(level->Find("triggers/gate")->Position(), Vector3(9, 9, 9));
}

// One of each kind. When the level is left, nothing of it remains.
TEST_F(LevelFiles, EveryKindOfPartRunsAndGoes) {
  // The log sits on an object of its own outside the level. It therefore outlives the level and
  // can show that nothing calls it afterwards.
  auto log = SceneObject::Create("game")->Add<LevelLog>();
  // Has to be set before Load, since the parts already call the game while they start.
  XoqComplexLevelConfig::Instance()->levelLogicInterface = log;
  // Taken when the log's object exists and the level doesn't yet, so at the end the list must be
  // the very same.
  const auto roots = Scenes::Active().roots;

  std::string parts = Part("XoqEventManager", "New XoqEventManager");
  // Writes the file of a part under the name of its class and appends the part to the list, so the
  // order of these calls is the order in the level. A part with text gets an .xml file, one
  // without gets a .bytes file.
  auto add = [&](const std::string& classType, const std::string& file) {
    Write(classType + (file.empty() ? ".bytes" : ".xml"), file);
    parts += Part(classType, classType);
  };
  // What the following cameras have in common. It goes right behind the opening tag of each,
  // followed by the elements of that kind.
  const std::string camera = R"xml(
    <IsStart>true</IsStart><IsRealCameraActive>true</IsRealCameraActive><rate>5</rate><drag>true</drag>
    <exchangeDistance>0</exchangeDistance><virtualCameraPos>(0,3,-4)</virtualCameraPos><distance>4</distance>)xml";
  // The item "begin" waits for Level_Loading_Finish and then enables "battle", whose four events
  // start the fight, the trap, the scene objects and the closing of the gate. Only the fight has a
  // delay, 0.1 seconds. The second item names an action that doesn't exist and must not stop the
  // first.
  add("XoqComplexLevelController", R"xml(
    <levelController>
      <i name="begin" Active="true" eventName="LevelEvents" actionType="Level_Loading_Finish">
        <triggerEvent name="battle">
          <e eventName="LevelEvents" triggerOn="Enable" action="LevelBattleStart" count="1" delay="0.1"><p>1</p></e>
          <e eventName="TrapEvents" triggerOn="Enable" action="TrapStart" count="1" delay="0"><p>blade</p></e>
          <e eventName="SceneObjEvents" triggerOn="Enable" action="SceneObj_AddObj" count="1" delay="0"><p>2</p></e>
          <e eventName="AllAirwallEvents" triggerOn="Enable" action="CloseAirwall" count="1" delay="0"><p>gate</p></e>
        </triggerEvent>
      </i>
      <i name="bad" Active="true" eventName="LevelEvents" actionType="Nonsense"/>
    </levelController>)xml");
  add("XoqComplexTrigger", "");
  add("XoqComplexRefresh", R"xml(
    <complexRefresh><group name="hero" groupID="1"><refreshPoint>(1,2,3)</refreshPoint></group></complexRefresh>)xml");
  // The gate is active at first, so that the script's CloseAirwall has something to change. The
  // other wall carries the tag FightingArea, which makes its collider a trigger.
  add("XoqComplexAirWall", R"xml(
    <AirWall>
      <airWallTransform><position/><rotation/><scale>(1,1,1)</scale></airWallTransform>
      <airWalls>
        <w><name>gate</name><active>true</active><position>(0,0,5)</position><rotation/><scale>(4,4,1)</scale>
          <colliderType>BoxCollider</colliderType></w>
        <w><name>area</name><active>true</active><position/><rotation/><scale>(9,9,9)</scale>
          <colliderType>BoxCollider</colliderType><tag>FightingArea</tag></w>
      </airWalls>
    </AirWall>)xml");
  // The script's TrapStart finds the trap by the name "blade". It first asks the game for the
  // object, and the hurting comes later, which leaves room to test the pause in between.
  add("XoqTrapManager", R"xml(
    <Trap>
      <t name="blade" trapDuration="0.5" excuteTimes="1" hurtID="7">
        <trapResBase><r isEffect="true" resName="saw"/></trapResBase><dataAreaBase><a radius="2"/></dataAreaBase>
      </t>
    </Trap>)xml");
  // SceneObj_AddObj in the script names group 2, the group of this object.
  add("XoqSceneObjManager", R"xml(
    <SceneObj><o><name>pot</name><roleID>5</roleID><sceneObjPath>/pot</sceneObjPath><animationStates/>
      <isInVincible>false</isInVincible><group>2</group></o></SceneObj>)xml");
  add("XoqComplexDirectionLineManager", R"xml(
    <complexDirectionLineManager><l><p>(0,0,0)</p><p>(0,0,9)</p></l></complexDirectionLineManager>)xml");
  // This part and the next have a root element without anything in it: they must run with nothing
  // to do.
  add("XoqComplexShake", "<complexShake/>");
  add("ComplexBlurEffect", "<BlurEffect/>");
  add("XoqComplexSceneFourAttributeEff", "<none/>");
  add("XoqFixedFollowCamera", "<freeCamera>" + camera + R"xml(<resetYawAngle>10</resetYawAngle>
    <LookYOffset>1</LookYOffset><startYawAngle>10</startYawAngle><nearestDistance>1</nearestDistance></freeCamera>)xml");
  add("XoqComplexFreeCamera", "<freeCamera>" + camera + "<yawAngle>9</yawAngle><LookYPos>1</LookYPos></freeCamera>");
  add("XoqComplexPathCamera", "<pathCamera>" + camera + R"xml(<position/>
    <points><p><name>one</name><position/><distance>5</distance><deltapos/><angle/></p></points>
    <followArea><position/></followArea></pathCamera>)xml");
  add("XoqFixedCamera", "<FixedCamera>" + camera + R"xml(<IsLockHero>false</IsLockHero><heroName/>
    <LookDeltaPos/><deltaAngle/></FixedCamera>)xml");
  add("XoqComplexBossCamera",
      "<BossData>" + camera + R"xml(<enermyName>/hero</enermyName><minCameraYPos>1</minCameraYPos>
    <isSelectedNear>true</isSelectedNear><isTest>false</isTest>
    <nearTBCData><lookDeltaPos/><deltaCamPos/><distance>1</distance></nearTBCData>
    <farTBCData><lookDeltaPos/><deltaCamPos/><distance>9</distance></farTBCData></BossData>)xml");
  add("XoqAutoCamera", R"xml(<autoCamera IsStart="true" rate="5" height="5" radius="4"/>)xml");
  add("XoqStoryCamera", R"xml(<StoryAnimData IsStart="false"><points/></StoryAnimData>)xml");
  add("XoqVirtualLockCamera", R"xml(
    <VirtualBossData><IsStart>true</IsStart><enermyName>/hero</enermyName>
      <TransposerData><Offset>(0,2,-6)</Offset><XDamping>0.1</XDamping><YDamping>0.1</YDamping>
        <ZDamping>0.1</ZDamping></TransposerData>
      <composerData><Offset/><Time>0</Time><Smoothing>10</Smoothing><HDamping>0.5</HDamping><VDamping>0.5</VDamping>
        <ScreenX>0.5</ScreenX><ScreenY>0.5</ScreenY><DeadZoneW>0.1</DeadZoneW><DeadZoneH>0.1</DeadZoneH>
        <SoftZoneW>0.8</SoftZoneW><SoftZoneH>0.8</SoftZoneH><BiasX>0</BiasX><BiasY>0</BiasY></composerData>
    </VirtualBossData>)xml");
  add("XoqComplexCamera", "");
  add("XoqComplexHeroAnimCamera", "");
  add("XoqStoryMovie", "<StoryMovie/>");
  add("XoqComplexDirectionLine", "<none/>");
  add("XoqComplexLevelManager", "<levelManager/>");
  // Begins just before the loading, so that complaints about the parts above are caught.
  Console::Recording mistakes;
  Load(parts);
  World::AdvanceFor(0.1f);
  // Before the loading is reported as finished, the place where the player is born is the only
  // thing the level tells the game.
  EXPECT_EQ(log->said, "SetPlayerBornPos(...)");
  for (auto& entry : mistakes.entries)  // but for the script's bad item
    EXPECT_TRUE(entry.text.find("abandoned") == std::string::npos || entry.text.find("Nonsense") != std::string::npos)
        << entry.text;
  log->said.clear();
  // Sets off the script's item "begin". Its events without a delay are carried out within this
  // call, so the lines below need no frame.
  Tell("LevelEvents", XoqTriggerActionType::Level_Loading_Finish);
  auto level = XoqComplexLevelConfig::Instance()->levelManager->object;
  EXPECT_FALSE(level->Find("XoqComplexAirWall/gate")->ActiveSelf());
  EXPECT_TRUE(level->Find("XoqComplexAirWall/area")->Get<Collider>()->isTrigger);
  // The order follows the script, where TrapStart stands before SceneObj_AddObj. battleStart isn't
  // there yet because of its delay.
  EXPECT_EQ(log->said, "createTrapObj(...,...)createSceneObjs(...)");
  log->said.clear();
  {
    // Holds the fight paused until the end of the block. A whole second passes without a hurt,
    // though the same time is enough once the pause is over.
    const Held<PauseFight> page(true);
    World::AdvanceFor(1);
    EXPECT_EQ(log->said.find("TrapHurt("), std::string::npos);
  }
  World::AdvanceFor(1);
  EXPECT_NE(log->said.find("battleStart(1)"), std::string::npos);
  EXPECT_NE(log->said.find("TrapHurt("), std::string::npos);

  // A frame has to pass after Destroy before the level is looked for, since objects go at the end
  // of a frame.
  Destroy(level);
  World::Advance(0.02f);
  EXPECT_EQ(Scenes::Active().roots, roots);
  EXPECT_FALSE(XoqEventManager::Instance());
  log->said.clear();
  // Whatever part still listened to the joystick would be called now, though its object is gone.
  // The second after it gives forgotten delays the time to show up in the log.
  Joystick::OnMove()({});
  World::AdvanceFor(1);
  EXPECT_EQ(log->said, "");
}

}  // namespace
