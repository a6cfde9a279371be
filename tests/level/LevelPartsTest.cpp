#include <gtest/gtest.h>

#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqComplexRefresh.h"
#include "level/XoqEventManager.h"
#include "level/XoqGameComplexUtil.h"
#include "level/XoqTriggerActionType.h"
#include "level/XoqTriggerEvent.h"
#include "net/NetDataMgr.h"
#include "tests/data/Tables.h"
#include "xml_data/data_XoqComplexTrigger.pb.h"

namespace {

// Notes what reaches it.
class Listener final : public XoqComplexBase {
 public:
  std::string heard;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override {
    heard += NameOf(action) + "(" + Join(args, ",") + ") ";
  }
};

TEST(LevelParts, ReceiversHearOnceTheirFrameHasEnded) {
  SceneObject::Create()->Add<XoqEventManager>();
  auto listener = SceneObject::Create("wall")->Add<Listener>();
  XoqGameComplexUtil::AddTriggerReciever(listener->object, "AllAirwallEvents");
  auto send = [&](const char* name) {
    listener->heard.clear();
    XoqEventManager::SendToLevel("AllAirwallEvents", XoqTriggerActionType::OpenAirwall, {name});
    return listener->heard;
  };
  EXPECT_EQ(send("early"), "");
  World::Advance(0.02f);
  EXPECT_EQ(send("gate"), "OpenAirwall(gate) ");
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
  struct {
    XoqTriggerEventType on;
    int32 count;
    float delay;
    const char* tag;
    size_t atOnce, later;
  } cases[] = {
      {TriggerEnter, 1, 0, "hero", 1, 1},   {TriggerEnter, 1, 2, "hero", 0, 1}, {TriggerEnter, 0, 0, "hero", 0, 0},
      {TriggerEnter, 5, 0, "foe", 0, 0},    {TriggerExit, -1, 0, "hero", 1, 1}, {TriggerStay, 3, 0, "hero", 3, 3},
      {CollisionEnter, 1, 0, "hero", 0, 0}, {Start, 1, 1, "hero", 0, 1},        {Update, 3, 1, "hero", 0, 3},
  };
  for (auto& row : cases) {
    World::Reset();
    SceneObject::Create()->Add<XoqEventManager>();
    auto listener = SceneObject::Create()->Add<Listener>();
    XoqGameComplexUtil::AddTriggerReciever(listener->object, "LevelEvents");
    World::Advance(0.02f);
    auto volume = SceneObject::Create("volume");
    volume->Add<BoxCollider>()->isTrigger = true;
    auto sender = volume->Add<XoqTriggerEvent>();
    sender->eventName = "LevelEvents";
    sender->triggerOn = row.on;
    sender->action = XoqTriggerActionType::LevelStart;
    sender->count = row.count;
    sender->delay = row.delay;
    auto hero = SceneObject::Create("hero");
    hero->tag = row.tag;
    hero->Add<CharacterController>();
    World::AdvanceFor(0.2f);
    hero->SetPosition({50, 0, 0});
    World::AdvanceFor(0.2f);
    auto sent = [&] { return Split(listener->heard, ' ').size() - 1; };
    EXPECT_EQ(sent(), row.atOnce) << NameOf(row.on) << " " << row.count << " " << row.delay;
    World::AdvanceFor(3);
    EXPECT_EQ(sent(), row.later) << NameOf(row.on) << " " << row.count << " " << row.delay;
  }
}

// A level out of files that stand in the data bundle.
class LevelFiles : public TablesTest {
 protected:
  void Write(const std::string& name, const std::string& text) { files["assets/data/xml/test/" + Lower(name)] = text; }
  Handle<SceneObject> Load(const std::string& parts) {
    Write("info.xml", "<levelManager>" + parts + "</levelManager>");
    auto manager = SceneObject::Create("LevelManager")->Add<XoqComplexLevelManager>();
    manager->LoadXML("/data/xml/Test/info.xml");
    XoqComplexLevelConfig::Instance()->levelManager = manager;
    return manager->object;
  }
  static std::string Part(const std::string& classType, const std::string& name = "") {
    return "<part classType=\"XoqGame.complex." + classType + "\" name=\"" +
           (name.empty() ? "New " + classType : name) + "\"/>";
  }
};

TEST_F(LevelFiles, ItsPartsAreMadeInOrderAndAMistakeInOneSparesTheOthers) {
  Write("points.xml", R"xml(
    <complexRefresh>
      <group name="bad" groupID="x"/>
      <group name="foes" groupID="7">
        <refreshPoint forward="(0,0,-1)">(1, 2, 3)</refreshPoint>
        <refreshPoint localScale="(2,2,2)">(4,5,6)</refreshPoint>
      </group>
    </complexRefresh>)xml");
  Write("triggers.bytes", "no message");
  const std::string parts = Part("XoqEventManager") + Part("XoqNothing") + Part("XoqComplexTrigger", "triggers") +
                            Part("XoqComplexRefresh", "points");
  Console::Recording log;
  auto level = Load(parts);
  std::string names;
  for (auto* part : level->Children()) names += part->name + " ";
  EXPECT_EQ(names, "New XoqEventManager triggers points ");

  auto config = XoqComplexLevelConfig::Instance();
  auto points = config->GetGroupPosByID(7);  // asked for in the frame in which the level is made
  ASSERT_EQ(points.size(), 2u);
  EXPECT_EQ(points[0]->Position(), Vector3(1, 2, 3));
  EXPECT_LT(Vector3::Distance(points[0]->Forward(), Vector3::back), 1e-5f);
  EXPECT_EQ(points[1]->localScale, Vector3(2, 2, 2));
  EXPECT_EQ(points[1]->tag, "RefreshPoint");
  EXPECT_TRUE(config->GetGroupPosByID(8).empty());

  config->levelManager->LoadXML("/data/xml/Test/info.xml");
  EXPECT_EQ(level->ChildCount(), 3u);
}

TEST_F(LevelFiles, TriggersOpenAndCloseAndMarkTheRoad) {
  Data::TriggerData data;
  data.mutable_triggertrans()->set_scalex(1);
  data.mutable_triggertrans()->set_scaley(1);
  data.mutable_triggertrans()->set_scalez(1);
  auto add = [&](const std::string& name, bool active) {
    auto* item = data.add_triggeritems();
    item->set_name(name);
    item->set_active(active);
    item->set_collidertype("BoxCollider");
    item->mutable_itemtrans()->set_posx(static_cast<float>(data.triggeritems_size()));
    return item;
  };
  add("auto2", false);
  add("Auto0", false);
  add("gate", true);
  auto* event = add("door", false)->add_events();
  event->set_eventname("LevelEvents");
  event->set_eventtype(static_cast<int32>(XoqTriggerEventType::Enable));
  event->set_actiontype(static_cast<int32>(XoqTriggerActionType::LevelFinish));
  event->set_count(-1);
  for (auto* param : {"x", "", "y"}) event->add_params(param);
  Write("triggers.bytes", data.SerializeAsString());

  auto level = Load(Part("XoqEventManager") + Part("XoqComplexTrigger", "triggers"));
  auto listener = SceneObject::Create()->Add<Listener>();
  XoqGameComplexUtil::AddTriggerReciever(listener->object, "LevelEvents");
  World::Advance(0.02f);
  auto road = XoqComplexLevelConfig::Instance()->GetPlayerAIRoad();
  ASSERT_EQ(road.size(), 2u);
  EXPECT_EQ(road[0]->name + road[1]->name, "Auto0auto2");

  auto state = [&] {
    std::string open;
    for (auto* trigger : level->Find("triggers")->Children())
      if (trigger->ActiveSelf()) open += trigger->name + " ";
    return open;
  };
  auto tell = [&](XoqTriggerActionType action, const std::vector<std::string>& args) {
    XoqEventManager::SendToLevel("AllTriggersEvents", action, args);
    return state();
  };
  AppGlobal::NetData()->RoleBaseInfo->set_role_job(1003);
  using enum XoqTriggerActionType;
  EXPECT_EQ(state(), "gate ");
  EXPECT_EQ(tell(CheckJobOpenTrigger, {"1006", "door"}), "gate ");
  EXPECT_EQ(tell(CheckEquipOrItemOpenTrigger, {"5", "door", "auto2"}), "auto2 gate ");
  EXPECT_EQ(tell(CheckEquipLevelOpenTrigger, {"5", "1", "auto2"}), "auto2 gate ");
  EXPECT_EQ(tell(CheckJobOpenTrigger, {"1003", "door", "none"}), "auto2 gate door ");
  EXPECT_EQ(tell(CloseTrigger, {"gate", "auto2"}), "door ");
  EXPECT_EQ(tell(OpenOneTrigger, {"gate"}), "gate door ");
  EXPECT_EQ(listener->heard, "LevelFinish(x,y) ");
  XoqComplexLevelConfig::Instance()->RepositionTrigger("gate", {9, 9, 9});
  EXPECT_EQ(level->Find("triggers/gate")->Position(), Vector3(9, 9, 9));
}

}  // namespace
