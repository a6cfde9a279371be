/*
 * Checks how the battle manager sorts fighters by camp and what it does with them afterwards:
 * choosing targets, killing, pausing, passing on messages, giving affixes and timing bosses. The
 * fixture makes monsters that write down what they are told, sets camp and place, and only then
 * registers them. The manager is a shared instance, while the monsters belong to the fixture and
 * the heroes to the single tests. Several tests describe the outcome as a string with one
 * character for each monster, in the order in which they were added.
 */
#include "battle/flow/BattleLogicManager.h"

#include "battle/action/FSMMessage.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/skill/ElementResist.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "data/data_entry.pb.h"
#include "data/data_instance_Entry.pb.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "fx/EffectPrefabCtrl.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Stands in for a normal monster but only notes the state it is told to run; nothing is passed on
// to the base class.
class Listener : public EntityMonsterNormal {
 public:
  std::string heard;
  void SendEvent(StateEventType event, const Args& args) override {
    // Appends instead of assigning, so a message that arrives twice would read "runrun" and be
    // noticed.
    if (event == StateEventType::FSM_EVENT_ACTION_SEND_STATE) heard += *args.at(0).As<std::string>();
  }
};

class BattleLogicTest : public BattleTest {
 protected:
  // The heroes are local to the tests and gone by now, so the global must not go on pointing to
  // one.
  ~BattleLogicTest() override { AppGlobal::m_MainPlayer = nullptr; }

  // Camp and place are set before AddEntity, because the manager sorts by the camp it finds at
  // that moment. The returned pointer stays good when the vector grows, as only the owning
  // pointers move.
  Listener* Add(Data::Camp camp, float z = 0, int32 kind = kRat) {
    auto* monster = monsters.emplace_back(MakeMonster<Listener>(kind)).get();
    monster->monsterInfo->Kyv2NewCamp = camp;
    monster->m_EntityGo->SetPosition({0, 0, z});
    battle->AddEntity(monster);
    return monster;
  }
  // Looks each monster up by its FightObjId, so these ids have to differ for the string to mean
  // anything.
  std::string Alive() const {
    std::string alive;
    for (auto& monster : monsters) alive += battle->GetEntityByUID(monster->monsterInfo->FightObjId) ? 'x' : '.';
    return alive;
  }

  const Ptr<BattleLogicManager> battle = BattleLogicManager::Instance();
  std::vector<std::unique_ptr<Listener>> monsters;
};

TEST_F(BattleLogicTest, EverybodyHasTheirPlace) {
  Put<Data::MonsterProperty>("monster_property",
                             {"id: 7 feature: 1 role_res_id: 7", "id: 9 feature: 1 role_res_id: 7 area_monster: 1"});
  auto hero = MakeHero();
  // Targets are chosen from the hero's side: as he stands with the enemies here, the friendly and
  // the neutral monster are his targets and the enemy isn't.
  hero->roleInfo->Kyv2NewCamp = Data::CampENERMY;  // a side in a duel
  AppGlobal::m_MainPlayer = hero.get();
  auto* friendly = Add(Data::CampFRIENDLY);
  auto* enemy = Add(Data::CampENERMY);
  auto* neutral = Add(Data::CampNEUTRAL);
  // The area monster is filed with the neutral ones, which makes two of them, but it is no target.
  Add(Data::CampNEUTRAL, 0, 9);
  EXPECT_EQ(battle->LockTargetList(), (BattleLogicManager::Entities{friendly, neutral}));
  EXPECT_EQ(battle->enimyEntities, BattleLogicManager::Entities{enemy});
  EXPECT_EQ(battle->netualEntities.size(), 2u);
  // Takes away the mark that MakeMonster has set. The other monsters keep theirs, which is why
  // CheckFightEntiy still says yes.
  neutral->mGlobalStrValue.clear();
  EXPECT_FALSE(battle->HaveMonsterInFight());  // the first one decides
  EXPECT_TRUE(battle->CheckFightEntiy());

  // The monster was filed as an enemy. Removing it has to clear that list too, although its camp
  // now names another one.
  enemy->monsterInfo->Kyv2NewCamp = Data::CampNEUTRAL;  // changes sides
  for (auto& monster : monsters) battle->RemoveEntity(monster.get());
  EXPECT_TRUE(battle->LockTargetList().empty() && battle->battleEntities.empty() && !battle->HaveMonsterAlive());
}

TEST_F(BattleLogicTest, MonstersDieTogetherOrOneByOne) {
  for (uint64 id = 1; id <= 4; id++) Add(Data::CampENERMY, 0, id == 3 ? kBoss : kRat)->monsterInfo->FightObjId = id;
  // Kills one of the kind, and the latest: of the rats 1, 2 and 4 it is number 4, while the boss
  // at 3 is passed over.
  battle->KillMonster(kRat);
  EXPECT_EQ(Alive(), "xxx.");
  battle->AllDie();
  EXPECT_EQ(Alive(), "....");
}

TEST_F(BattleLogicTest, APauseHoldsFightersAndTimers) {
  auto* monster = Add(Data::CampENERMY);
  auto hero = MakeHero();
  battle->AddEntity(hero.get());
  // Reads the timers, the monster and the hero, in this order.
  auto paused = [&] {
    return std::tuple(TimerBehaviour::isPause, monster->m_ActorCtrl->m_AnimCtrl->IsPause(),
                      hero->m_ActorCtrl->m_AnimCtrl->IsPause());
  };
  battle->PauseMonster();
  EXPECT_EQ(paused(), std::tuple(true, true, false));
  battle->PauseFighting();
  EXPECT_EQ(paused(), std::tuple(true, true, true));
  // Pauses aren't counted: a single resume lifts both of the pauses above.
  battle->ResumeFighting();
  EXPECT_EQ(paused(), std::tuple(false, false, false));

  battle->PauseMonster();
  // The flags are static, so without this the next world would begin with its timers and effects
  // standing still.
  battle->Clear();  // to the next world
  EXPECT_FALSE(TimerBehaviour::isPause || EffectPrefabCtrl::isPause);
}

TEST_F(BattleLogicTest, FightersAreSolidAgainInTheNextWorld) {
  // Makes a bare body that can be moved and run into; the layer alone decides whom it collides
  // with.
  auto body = [](int32 layer, float z) {
    auto object = SceneObject::Create();
    object->layer = layer;
    object->SetPosition({0, 0, z});
    return object->Add<CharacterController>();
  };
  auto hero = body(TagManager::heroLayer, 0);
  body(TagManager::MonsterLayer, 3);
  // This holds for the two layers as a whole, not for these two bodies, so it would reach into the
  // next world as well.
  Physics::IgnoreLayerCollision(TagManager::heroLayer, TagManager::MonsterLayer);  // a move that nobody ends
  // Move tells whether something was in the way. The hero goes from 0 to 6 through the monster at
  // 3, and after Clear the same way back is blocked.
  EXPECT_FALSE(hero->Move({0, 0, 6}));
  battle->Clear();
  EXPECT_TRUE(hero->Move({0, 0, -6}));
}

TEST_F(BattleLogicTest, ElementLoadsGoByCamp) {
  auto* enemy = Add(Data::CampENERMY);
  auto fire = enemy->monsterInfo->erEntity()->FireResist();
  // Camp 4 is refused and changes nothing. Camp 1 is accepted but doesn't concern this enemy,
  // while 2 and 0 both empty its load.
  for (auto [camp, left] : {std::pair(4, 50), {1, 50}, {2, 0}, {0, 0}}) {
    // Filled again for each case, because a cleaned load would make the next one pass by itself.
    fire->SetERValue(50);
    EXPECT_EQ(battle->CleanEPR(camp, 0), camp != 4);
    EXPECT_EQ(fire->CurER(), static_cast<float>(left));
  }
}

// Friend and enemy are meant as seen by the sender, who doesn't count as their own friend. The
// reach is 4 and includes its edge, so the monsters at 4 and -4 hear the message and the one at 6
// doesn't.
TEST_F(BattleLogicTest, MessagesReachWhomTheyAreMeantFor) {
  auto* sender = Add(Data::CampENERMY);
  Add(Data::CampENERMY, 2);
  Add(Data::CampFRIENDLY, 4);
  Add(Data::CampFRIENDLY, -4);
  Add(Data::CampFRIENDLY, 6);
  const struct {
    FSMMessageType type;
    FSMMessageTarget target;
    const char* heard;
  } cases[] = {
      {FSMMessageType::ALL, FSMMessageTarget::ALL, "xxxx."},
      {FSMMessageType::ALL, FSMMessageTarget::ENERMY, "..xx."},
      {FSMMessageType::ALL, FSMMessageTarget::FRIENDLY, ".x..."},
      {FSMMessageType::ALL, FSMMessageTarget::SELF, "x...."},
      {FSMMessageType::NEAREAST, FSMMessageTarget::ENERMY, "...x."},  // the later of two
      {FSMMessageType::NEAREAST, FSMMessageTarget::SELF, "....."},
  };
  // Wipes what was heard before, sends once and returns who heard it.
  auto send = [&](Handle<EntityBase> from, FSMMessageType type, FSMMessageTarget target) {
    for (auto& monster : monsters) monster->heard.clear();
    battle->SendStateEvent("run", Vector3::zero, from, 4, type, target, FSMExcuteType::MESSAGE, "", "");
    std::string heard;
    for (auto& monster : monsters) heard += monster->heard == "run" ? 'x' : '.';
    return heard;
  };
  for (auto& [type, target, heard] : cases) EXPECT_EQ(send(sender, type, target), heard);
  // Without a sender there is no place to measure from, so even the monster at 6 gets it.
  EXPECT_EQ(send(nullptr, FSMMessageType::ALL, FSMMessageTarget::ALL), "xxxxx");
}

TEST_F(BattleLogicTest, AlliesStayNearThePlayer) {
  auto hero = MakeHero();
  AppGlobal::m_MainPlayer = hero.get();
  // Lies between the hero at 0 and the ally at -4. That one is near enough but cut off, so it is
  // fetched as well.
  auto wall = SceneObject::Create("wall");
  wall->layer = TagManager::AirWallLayer;
  wall->SetPosition({0, 0, -2});
  wall->Add<BoxCollider>();
  // Pairs of where an ally stands and where it should be afterwards. 5 is still near enough, 6 is
  // too far and is brought to 1, and -0.5 is on the hero's side of the wall.
  const std::vector<std::pair<float, float>> places = {{4, 4}, {5, 5}, {6, 1}, {-4, 1}, {-0.5f, -0.5f}};
  for (auto& [from, to] : places) Add(Data::CampFRIENDLY, from);
  auto scene = BattleSceneManager::Instance();
  scene->StartRoutine(scene->CheckFriendEntryPos());
  World::Advance(0.02f);
  for (size_t i = 0; i < places.size(); i++) EXPECT_EQ(monsters[i]->GetPos().z, places[i].second) << places[i].first;
}

TEST_F(BattleLogicTest, AttacksGoByTheNamesOfAnimations) {
  // No entity is given, so the name alone has to decide.
  for (auto [name, isAttack] : {std::pair("Skill01", true), {"s_attack2", true}, {"mood01", true}, {"walk", false}})
    EXPECT_EQ(BattleLogicManager::IsInAttack(nullptr, name), isAttack) << name;
}

TEST_F(BattleLogicTest, InstancesGiveAffixesByCamp) {
  Put<Data::Entry>("entry", {"id: 101 entry_name: 'a'", "id: 102 entry_name: 'b'", "id: 7 entry_name: 'c'"});
  // The x can't be read and is skipped, without losing the 102 behind it.
  Put<Data::InstanceEntry>("instance_entry", {"id: 1 EntryGroup_Enemy: '101;x;102' EntryGroup_All: '7'",
                                              "id: 2 EntryGroup_Friend: '102' EntryGroup_Player: '7'"});
  auto affixesOf = [&](EntityBase* entity) { return entity->GetUnitInfo()->EntryControl()->GetEntryName(9); };
  // There is no row 3; it is passed over and row 2 still counts. An enemy gets a and b from its
  // group and c from the group for all. A friend gets c from row 1 and b from row 2.
  battle->InitNowInstEntity({1, 3, 2});
  EXPECT_EQ(affixesOf(Add(Data::CampENERMY)), "a b c ");
  EXPECT_EQ(affixesOf(Add(Data::CampFRIENDLY)), "c b ");
  EXPECT_EQ(affixesOf(Add(Data::CampNONE)), "");
  auto hero = MakeHero();
  battle->AddEntity(hero.get());
  // Once from the group for all and once from the one for players: the same affix may come twice.
  EXPECT_EQ(affixesOf(hero.get()), "c c ");
  battle->InitNowInstEntity({});
  EXPECT_EQ(affixesOf(Add(Data::CampENERMY)), "");
}

TEST_F(BattleLogicTest, BossFightsAreTimedWithoutTheirCutscenes) {
  auto hero = MakeHero();
  AppGlobal::m_MainPlayer = hero.get();
  // Without any monster the bar is full, and nothing is divided by zero.
  EXPECT_EQ(battle->BossHpPercent(), 1);
  Add(Data::CampENERMY);
  Add(Data::CampENERMY)->monsterInfo->SetHp(500);
  // One has all of its 1000 health and one has 500, which makes 1500 of 2000.
  EXPECT_EQ(battle->BossHpPercent(), 0.75f);
  Time::time = 100;
  battle->StartBossBattle();
  EXPECT_EQ(battle->StartBossPlayerHp(), 1000);
  Time::time = 130;
  // Takes the cutscene out of the time: 130 - 100 - 10 = 20.
  battle->BossTimeDel(10);
  EXPECT_EQ(battle->BossTime(), 20);
  battle->BossFightEnd();
  Time::time = 200;
  // Only the first end counts; otherwise the time would have grown to 90.
  battle->BossFightEnd();
  EXPECT_EQ(battle->BossFightTime(), 20);
}

}  // namespace
