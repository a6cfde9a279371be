/*
 * Launches emission groups in a small battle and watches what flies, hits, follows and disappears.
 * Each test first defines its emissions and groups as in-memory data files, then starts a group by
 * name and lets time pass in short steps. What happened is read from the scene, where emissions
 * and groups appear as objects under their own names, and from the target's hit counter. The
 * timings are chosen so that each check falls clearly between two events.
 */
#include "battle/action/ActionEventHandler.h"
#include "battle/action/XoqActionEventManager.h"
#include "battle/action/emissions/EmissionManager.h"
#include "battle/action/emissions/XoqEmission.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Pauses.h"
#include "data/data_buffer.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_soundCfg.pb.h"
#include "engine/audio/AudioEvents.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"
#include "xml_data/data_XoqEmissionGroupData.pb.h"

namespace {

class Target final : public EntityMonsterNormal {
 public:
  int32 hits = 0;
  // Counts the hit and does not call the base class, so the normal handling of a hit stays out of
  // these tests.
  void BeHittedByEmission(Handle<EntityBase>, Handle<XoqEmission>) override { hits++; }
};

class EmissionTest : public BattleTest {
 protected:
  EmissionTest() {
    hero = MakeHero();
    hero->GetHitAreaDatas = {{hero.get(), hero->m_EntityGo, {}, 0.5f, "body"}};  // what he throws begins in it
    target = MakeMonster<Target>();
    target->m_EntityGo->SetPosition({0, 0, 5});
    target->GetHitAreaDatas = {{target.get(), target->m_EntityGo, {}, 0.5f, "body"}};
    BattleLogicManager::Instance()->AddEntity(hero.get());
    BattleLogicManager::Instance()->AddEntity(target.get());
    XoqActionEventManager::ActionEventHandler = SceneObject::Create("handler")->Add<ActionEventHandler>();
  }
  // The manager was given plain pointers to the two fighters. This body runs before the members
  // are destroyed, so it lets go of them while they still exist.
  ~EmissionTest() override { BattleLogicManager::Instance()->Clear(); }

  // Stores each message under its own name and writes the info.xml that lists them. The list
  // begins with a name that has no file, so the loader has to get past such an entry. A failed
  // ASSERT leaves only this function; the test itself goes on.
  template <class Message>
  void Define(const std::string& kind, std::initializer_list<const char*> texts) {
    // The whole folder is lowered, so "emissionGroup" becomes "emissiongroup", but the record
    // names added later keep their case.
    const std::string folder = Lower("assets/data/xml/emissions/" + kind + "/");
    std::string list = "<info><e>missing</e>";
    for (auto* text : texts) {
      Message message;
      ASSERT_TRUE(google::protobuf::TextFormat::ParseFromString(text, &message)) << text;
      files[folder + message.name() + ".bytes"] = message.SerializeAsString();
      list += "<e>" + message.name() + "</e>";
    }
    files[folder + "info.xml"] = list + "</info>";
  }
  void Launch(const std::string& group) {
    EmissionManager::Instance()->PlayEmissionGroup(hero.get(), target.get(), group, "");
  }
  // Moves the world in steps of 0.02 s, and may run up to a step over the time asked for. Checks
  // right on the edge of an event would therefore be unreliable.
  static void Wait(float seconds) {
    for (float time = 0; time < seconds; time += 0.02f) World::Advance(0.02f);
  }

  std::unique_ptr<EntityPlayerMain> hero;
  std::unique_ptr<Target> target;
};

TEST_F(EmissionTest, FliesHitsAndIsFollowed) {
  Define<Data::XoqEmissionData>(
      "emission", {"name: 'ball' startSpeed: 10 existTime: 3 hurtMaxCount: -1 attackArea { radius: 0.5 } "
                   "disappear { type: ATTACK_ENERMY } nextEmissionID: 'spark' emiResID: 12",
                   "name: 'spark' existTime: 0.5 appearType: CURRENT hurtMaxCount: -1 SinglehurtMaxCount: 2 "
                   "SinglehurtInterval: 0.2 attackArea { radius: 2 }"});
  Define<Data::XoqEmissionGroupData>("emissionGroup",
                                     {"name: 'throw' datalist { emissionName: 'ball' startTime: 0.1 }"});
  // Only 'ball' has an effect, and the unknown group adds nothing.
  EXPECT_EQ(EmissionManager::Instance()->GetEmissionGroupEffects({"throw", "none"}), std::vector<int32>{12});

  Launch("throw");
  // The ball starts at 0.1 s and flies 10 a second, so it is about 2 away by now. It touches the
  // target when the centres are 0.5 + 0.5 apart, near z = 4 and 0.5 s.
  Wait(0.3f);
  auto ball = Scenes::Find("ball");
  ASSERT_TRUE(ball);
  EXPECT_GT(ball->Position().z, 1);
  EXPECT_EQ(target->hits, 0);
  const Held<EndFight> result(true);  // what is in the air then doesn't hang there
  Wait(0.3f);
  EXPECT_EQ(target->hits, 2);  // by both
  // The ball and its group are gone, while the spark that followed lives on without them.
  EXPECT_FALSE(Scenes::Find("ball"));
  EXPECT_FALSE(Scenes::Find("throw"));
  EXPECT_TRUE(Scenes::Find("spark"));
  Wait(0.7f);
  // The spark may hit the same target twice, 0.2 s apart. Its second hit makes three, and its 0.5
  // s then run out.
  EXPECT_EQ(target->hits, 3);
  EXPECT_FALSE(Scenes::Find("spark"));
}

TEST_F(EmissionTest, HomesAndComesBack) {
  Define<Data::XoqEmissionData>(
      "emission", {"name: 'wisp' startSpeed: 10 existTime: 5 hurtMaxCount: -1 attackArea { radius: 1.5 } "
                   "flyingSpeed { isTracking: true trackingRate: 10 } back_toAttack: true backTriggerType: BackByHit"});
  Define<Data::XoqEmissionGroupData>("emissionGroup", {"name: 'call' datalist { emissionName: 'wisp' }"});
  // Puts the target off to the side, 7.1 from the hero. At 10 a second the wisp comes within
  // reach, 1.5 + 0.5, after roughly half a second.
  target->m_EntityGo->SetPosition({5, 0, 5});
  Launch("call");
  Wait(0.8f);
  EXPECT_EQ(target->hits, 1);
  auto wisp = Scenes::Find("wisp");
  ASSERT_TRUE(wisp);
  Wait(1.2f);
  // Its existTime of 5 s is far from over; the wisp is gone because it has come back. The handle
  // turns false once its object is destroyed.
  EXPECT_FALSE(wisp);
}

// What a spirit lets fall on a foe falls before a hero who is alone, too.
TEST_F(EmissionTest, FallsBeforeNobody) {
  // With no target, the place is taken 10 ahead of the hero; the other fighter at z = 5 isn't
  // used. The anvil starts 6 up, points straight down and falls 5 a second, so y is about 1 after
  // one second.
  Define<Data::XoqEmissionData>(
      "emission", {"name: 'anvil' existTime: 2 startSpeed: 5 appearType: ENERMY deltaPosY: 6 deltaForwardX: 90"});
  Define<Data::XoqEmissionGroupData>("emissionGroup", {"name: 'falls' datalist { emissionName: 'anvil' }"});
  EmissionManager::Instance()->PlayEmissionGroup(hero.get(), nullptr, "falls", "");
  Wait(1);
  const auto anvil = Scenes::Find("anvil");
  ASSERT_TRUE(anvil);
  EXPECT_NEAR(anvil->Position().z, 10, 0.1f);
  EXPECT_NEAR(anvil->Position().y, 1, 0.5f);
}

// Those of stories fly and end alike, but touch no fighter.
TEST_F(EmissionTest, HarmsNobodyInStories) {
  // The target stands 5 from the start, within the star's radius of 5, so a fighting emission
  // would hit it. The star starts at 0.1 s and the dust 0.2 s later, so both are there at 0.4 s
  // and both are over by 0.9 s.
  Define<Data::XoqEmissionData>("emission",
                                {"name: 'star' startSpeed: 10 existTime: 0.5 hurtMaxCount: -1 "
                                 "attackArea { radius: 5 } flyingSpeed { isTracking: true trackingRate: 10 }"
                                 "otherEmissions { startTime: 0.2 emissionID: 'dust' }",
                                 "name: 'dust' existTime: 0.2 appearType: CURRENT"});
  Define<Data::XoqEmissionGroupData>("emissionGroup",
                                     {"name: 'wish' datalist { emissionName: 'star' startTime: 0.1 }"});
  auto from = SceneObject::Create("from"), to = SceneObject::Create("to");
  to->SetPosition({5, 0, 5});
  EmissionManager::Instance()->PlayPlotEmissionGroup(from, to, "wish", "");
  Wait(0.4f);
  auto star = Scenes::Find("star");
  ASSERT_TRUE(star);
  // The star has turned towards the object at x = 5.
  EXPECT_GT(star->Position().x, 0.5f);
  EXPECT_TRUE(Scenes::Find("dust"));
  Wait(0.5f);
  EXPECT_FALSE(star || Scenes::Find("dust") || Scenes::Find("wish"));
  EXPECT_EQ(target->hits, 0);
}

TEST_F(EmissionTest, GoesWithItsAffix) {
  Define<Data::XoqEmissionData>("emission", {"name: 'blade' existTime: 1000"});
  Define<Data::XoqEmissionGroupData>("emissionGroup", {"name: 'guard' datalist { emissionName: 'blade' }"});
  // The entry's parameter 2 names this row, and this row names the group to launch.
  Put<Data::FunctionEntry>("function_entry", {"id: 2 function_type: 17 function_pram: 'guard,1'"});
  Put<Data::Entry>("entry", {"id: 2 trigger_event: 1 entry_type: 3 entry_pram: 2"});
  auto affixes = hero->roleInfo->EntryControl();
  affixes->SetEntity(hero.get());
  // The first round waits a single step, so RefreshControl has to call off a launch that is still
  // to come. The second has to remove a blade that would otherwise stay for 1000 s.
  for (float seconds : {0.02f, 0.5f}) {  // before it is launched, and after
    affixes->AddEntry(2, false);
    affixes->OnEnityUseSkill();
    Wait(seconds);
    EXPECT_EQ(static_cast<bool>(Scenes::Find("blade")), seconds > 0.1f);
    affixes->RefreshControl();
    Wait(0.5f);
    EXPECT_FALSE(Scenes::Find("blade"));
  }
}

TEST_F(EmissionTest, IsHeardWhereItStrikes) {
  AudioEvents::Add({.path = "event:/bang", .length = 2000});
  // Ties the name used by the emission to the path of the audio event.
  Put<Data::SoundCfg>("soundCfg", {"id: 2 name: 'bang' audio_event: 'event:/bang'"});
  Define<Data::XoqEmissionData>("emission", {"name: 'ball' startSpeed: 10 existTime: 0.5 "
                                             "disappear { type: ATTACK_EXITTIME soundName: 'bang' soundDelay: 0.2 }"});
  Define<Data::XoqEmissionGroupData>("emissionGroup", {"name: 'throw' datalist { emissionName: 'ball' }"});
  Launch("throw");
  // The ball ends after 0.5 s near z = 5 and the sound follows 0.2 s later, when the ball no
  // longer exists. It must still be placed where the ball ended and not at the hero.
  Wait(1);
  EXPECT_FALSE(Scenes::Find("ball"));
  auto bang = AudioEvents::Playing("event:/bang");
  ASSERT_EQ(bang.size(), 1u);
  EXPECT_TRUE(bang[0]->isPlaced);
  EXPECT_GT(bang[0]->position.z, 4);
}

TEST_F(EmissionTest, EachRingCarriesItsOwnBuffArea) {
  Put<Data::Buffer>("buffer", {"id: 1 level: 1 buff_type: 1"});
  hero->roleInfo->Kyv2NewCamp = Data::CampFRIENDLY;
  Define<Data::XoqEmissionData>(
      "emission", {"name: 'ring' startSpeed: 1 existTime: 2 hurtMaxCount: -1 AddBuffArea: true "
                   "BuffAreaItemData { areaName: 'heal' duration: 9 triggerTimes: 9 triggerInterval: 1 buffID: 1 }"});
  Define<Data::XoqEmissionGroupData>("emissionGroup", {"name: 'cast' datalist { emissionName: 'ring' }"});
  Launch("cast");
  Wait(1);
  auto first = Scenes::Find("ring");
  // Renamed so that the next search for "ring" finds the second one. The two buff areas share a
  // name too, so removing one by name alone could take the wrong one.
  first->name = "first";
  Launch("cast");
  Wait(0.1f);
  auto second = Scenes::Find("ring");
  ASSERT_TRUE(second);
  EXPECT_TRUE(first->Find("XoqEmission_heal"));
  EXPECT_TRUE(second->Find("XoqEmission_heal"));
  Wait(1.2f);
  // The first ring's 2 s are over and its area went with it, although the area's own duration is
  // 9. The second ring has lived only 1.3 s.
  EXPECT_FALSE(first);
  EXPECT_TRUE(second->Find("XoqEmission_heal"));
}

}  // namespace
