// A battle of the first level, from its first wave to its end.
#include "app/EventHandlerManager.h"
#include "battle/action/AutoMoveCtrl.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/ChestInfo.h"
#include "battle/flow/SceneDropingManager.h"
#include "battle/skill/SoulManager.h"
#include "com/com_drop_item.pb.h"
#include "core/MsgConst.h"
#include "core/TagManager.h"
#include "core/TimerBehaviour.h"
#include "core/common/SceneSearch.h"
#include "cs/cs_instance.pb.h"
#include "data/DataManager.h"
#include "data/data_entry.pb.h"
#include "data/data_foe.pb.h"
#include "data/data_instance_rank.pb.h"
#include "data/data_scene_cfg.pb.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "level/XoqComplexLevelConfig.h"
#include "level/XoqComplexLevelManager.h"
#include "level/XoqLevelLogicInterface.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "player/auto/PlayerAIeditor.h"
#include "player/input/InputManager.h"
#include "tests/StarterContent.h"
#include "tests/battle/Battle.h"
#include "xml_data/data_XoqEmissionData.pb.h"

namespace {

// Starts each test in level 10101 with the stage Running, a hero as main player and the first
// battle under way. The rows come from StarterContent, not from BattleTest, so the ids here are
// others than kRat and kBoss.
class BattleFlowTest : public StarterContent, protected Fighters {
 protected:
  // The order counts: the base brings the content that MakeHero reads, and the hero, the camera
  // and the level manager are in place before the battle is started.
  void SetUp() override {
    StarterContent::SetUp();
    EventHandlerManager::Instance()->InitHandlers();
    Store()->SetInstEnterId(1011);
    AppGlobal::nLevelID = 10101;
    hero = MakeHero();
    AppGlobal::m_MainPlayer = hero.get();
    SceneObject::Create("camera")->Add<Camera>()->object->tag = "MainCamera";
    auto level = SceneObject::Create("LevelManager")->Add<XoqComplexLevelManager>();
    level->LoadXML("/data/xml/SceneDatas/Shore01/info.xml");
    XoqComplexLevelConfig::Instance()->levelManager = level;
    battle = BattleSceneManager::Instance();
    battle->GoTo(LevelStage::Running);
    World::AdvanceFor(0.1f);
    // The row is dereferenced at once, so nLevelID has to name a level that the tables contain.
    battle->InitSceneLevel(*DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID));
    battle->StartBattle(1);
  }
  // The fixture destroys the hero only after this, so the manager is cleared while he still
  // exists, and the global doesn't outlive him.
  void TearDown() override {
    BattleLogicManager::Instance()->Clear();
    AppGlobal::m_MainPlayer = nullptr;
  }

  // Picks the normal monsters out of all fighters, which leaves out the hero. The result is a
  // copy, so a caller may kill monsters while looping over it although each death changes
  // battleEntities.
  static std::vector<Handle<EntityMonsterNormal>> Monsters() {
    std::vector<Handle<EntityMonsterNormal>> monsters;
    for (auto& entity : BattleLogicManager::Instance()->battleEntities)
      if (auto monster = Handle<EntityBase>(entity).As<EntityMonsterNormal>()) monsters.push_back(monster);
    return monsters;
  }

  std::unique_ptr<EntityPlayerMain> hero;
  Handle<BattleSceneManager> battle;
};

// Three monsters belong to this battle, but only two stand at a time. The death of the first makes
// room for the third, which is still missing after 0.5 s and there after 2 s.
TEST_F(BattleFlowTest, GroupsAreFilledUpUntilAllAreDead) {
  // Static, so that the listener needs no capture and refers to nothing that ends with the test.
  // It is reset below because it keeps its value if the test runs again.
  static int32 ended;
  ended = 0;
  MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_FinishBattle, [](const Message<MsgConst>&) { ended++; });
  World::AdvanceFor(1);
  ASSERT_EQ(Monsters().size(), 2u);
  EXPECT_TRUE(battle->HaveBattleEntiy());
  Monsters()[0]->logicDie();
  World::AdvanceFor(0.5f);
  EXPECT_EQ(Monsters().size(), 1u);
  World::AdvanceFor(1.5f);
  ASSERT_EQ(Monsters().size(), 2u);  // the last one has come
  // The checks stand before each death, so they show that the battle goes on with one monster left
  // and that only the last death ends it.
  for (auto& monster : Monsters()) {
    EXPECT_EQ(ended, 0);
    EXPECT_FALSE(battle->IsBattleFinish);
    monster->logicDie();
  }
  // No time passes in between: the message is sent and the flag set within the last logicDie.
  EXPECT_EQ(ended, 1);
  EXPECT_TRUE(battle->IsBattleFinish);
  EXPECT_FALSE(battle->HaveBattleEntiy());
  EXPECT_EQ(battle->DieMonster().Or(2005), 3);
}

TEST_F(BattleFlowTest, NobodyComesWhereSomebodyStands) {
  auto floor = SceneObject::Create("floor")->Add<BoxCollider>();
  floor->object->layer = TagManager::FloorLayer;
  // The box is one unit high, so with its centre at -0.5 its upper side lies at 0.
  floor->object->SetPosition({0, -0.5f, 0});
  floor->size = {100, 1, 100};
  World::AdvanceFor(1);
  battle->CreateTrialRoomFoe(DataManager::Instance()->GetFoeByMonsterID(2005)->id());  // at the places of the first wave
  World::AdvanceFor(1);
  const auto monsters = Monsters();
  // Two from the first wave and two from the trial room, though both groups have the same places.
  ASSERT_EQ(monsters.size(), 4u);
  // Compares each pair once and nobody with themselves: six distances for four monsters.
  for (size_t i = 0; i < monsters.size(); i++)
    for (size_t k = 0; k < i; k++) EXPECT_GT(Vector3::Distance(monsters[i]->GetPos(), monsters[k]->GetPos()), 1);
}

TEST_F(BattleFlowTest, ABossIsTimedEvenIfHisHelpersOutliveHim) {
  // Kills whoever is there every 2 s until the battle is over, so it also gets through battles
  // whose monsters come in several groups.
  auto win = [this] {
    while (!battle->IsBattleFinish) {
      World::AdvanceFor(2);
      // A failure leaves only this lambda, not the test. It also keeps the loop from running for
      // ever when nobody comes any more.
      ASSERT_FALSE(Monsters().empty());
      for (auto& monster : Monsters()) monster->logicDie();  // the boss has come first
    }
  };
  win();
  AppGlobal::nLevelID = 10103;
  battle->InitSceneLevel(*DataManager::Instance()->GetLevelCfg(AppGlobal::nLevelID));
  // The clock is started by hand before the battle begins. The boss then dies ahead of his
  // helpers, so his time has to be kept although the last death isn't his.
  BattleLogicManager::Instance()->StartBossBattle();
  battle->StartBattle(3);
  win();
  EXPECT_GT(BattleLogicManager::Instance()->BossFightTime(), 0);
}

// Walks through the stages in order and looks at what each holds: nothing at Ending, the hero at
// Decided, only the foes once the result is shown, the hero again at Left, and nothing when the
// next level is Running.
TEST_F(BattleFlowTest, ALevelEndsOnceAndHoldsTheFightUntilItIsLeft) {
  // Gathers the three separate switches into one value, so that each comparison also shows that
  // the switches not named are off.
  struct Holds {
    bool hero = false, foes = false, timers = false;
    bool operator==(const Holds&) const = default;
  };
  // The joystick flag says what is allowed, the other two say what is paused, hence the one
  // negation.
  auto holds = [] { return Holds{!InputManager::JoyStickEnable, AreMonstersPaused(), TimerBehaviour::isPause}; };
  EXPECT_TRUE(battle->GoTo(LevelStage::Ending));
  hero->HurtPercent(1);
  EXPECT_FALSE(hero->roleInfo->IsDie) << "who has won";
  EXPECT_EQ(holds(), (Holds{}));
  EXPECT_TRUE(battle->GoTo(LevelStage::Decided));
  EXPECT_EQ(holds(), (Holds{.hero = true}));
  EXPECT_TRUE(battle->GoTo(LevelStage::Result));
  // Stages don't go back: GoTo refuses and returns false.
  EXPECT_FALSE(battle->GoTo(LevelStage::Decided));
  battle->OnResultShown();
  { const Held<PauseFight> question(true); }
  // The pause taken in the block above ended with its scope. It must neither leave the timers
  // stopped nor set free the foes that the result holds.
  EXPECT_EQ(holds(), (Holds{.foes = true})) << "the result's own timers go on, whatever lies over it";
  EXPECT_TRUE(battle->GoTo(LevelStage::Left));
  // A late call must not give back the joystick, since the level has already been left.
  battle->OnLevelEnd();  // its page comes late
  EXPECT_TRUE(holds().hero);
  battle->GoTo(LevelStage::Running);
  EXPECT_EQ(holds(), (Holds{}));
}

TEST_F(BattleFlowTest, SummonedAlliesStandOnTheHerosSide) {
  auto logic = BattleLogicManager::Instance();
  battle->EntryCreateFoe(1, hero->m_EntityGo, Data::CampFRIENDLY, hero.get(),
                         MakeShared<EntryItem>(MakeShared<Data::Entry>()), 0, false);
  World::AdvanceFor(2);
  EXPECT_EQ(logic->friendlyEntities.size(), 2u);
  // Allies are fighters like others, so this makes sure that none of them got into the list the
  // hero picks his targets from.
  for (auto& ally : logic->friendlyEntities)
    EXPECT_EQ(std::ranges::count(logic->LockTargetList(), ally), 0) << "the hero aims at it";

  // A new item, so that erasing it below calls off only the second summoning. The count then stays
  // at 2 instead of rising to 4.
  auto item = MakeShared<EntryItem>(MakeShared<Data::Entry>());
  battle->EntryCreateFoe(1, hero->m_EntityGo, Data::CampFRIENDLY, hero.get(), item, 0, false);
  hero->roleInfo->EntryControl()->summoneds.erase(item);  // the affix ends before they have a place
  World::AdvanceFor(2);
  EXPECT_EQ(logic->friendlyEntities.size(), 2u);
}

TEST_F(BattleFlowTest, ChestsStandInTheLevel) {
  auto store = Store();
  AppGlobal::nLevelID = 10102;
  store->WeakMonsterDrop = MakeShared<Proto::CS::InstanceDropList>();
  store->InstanceCollectionDropList = {MakeShared<Proto::CS::InstanceCollectionDrop>()};
  store->InstanceCollectionDropList[0]->set_id(1);
  // The counter is static and would bring along what an earlier test has counted.
  SceneDropingManager::treasureInInstance = 0;
  SceneDropingManager::Instance()->InitDropping();
  World::AdvanceFor(0.5f);
  auto chest = CommonUtil::Find("Chest1");
  ASSERT_TRUE(chest && chest->ActiveInHierarchy());
  EXPECT_EQ(SceneDropingManager::treasureInInstance, 1);
  chest->Get<ChestInfo>()->OpenChestReq();
  // The answer comes twice, but the chest may count only once, as TreasureNum shows at the end.
  for (int answers = 0; answers < 2; answers++) chest->Get<ChestInfo>()->OpenChest(CNetRecvMsg());
  World::AdvanceFor(1);
  // The chest is switched off, not destroyed, so the handle can still be asked.
  EXPECT_FALSE(chest->ActiveSelf());
  EXPECT_EQ(battle->TreasureNum(), 1);
}

TEST_F(BattleFlowTest, ARankedInstanceGivesItsFirstRewardOnce) {
  Data::InstanceRank row;
  // Pieces are parted by semicolons, each an id and a count around a dollar sign. The middle one
  // has no count and is skipped, which leaves 11 three times and 13 once.
  row.set_first_drop("11$3;12;13$1");
  battle->instanceRank = &row;
  SceneDropingManager::Items items;
  SceneDropingManager::RankFirstDrop(items);
  // The second call has to add nothing, otherwise four items would be in the list.
  SceneDropingManager::RankFirstDrop(items);
  ASSERT_EQ(items.size(), 2u);  // one can't be read
  EXPECT_EQ(items[0]->data_id(), 11);
  EXPECT_EQ(items[0]->item_count(), 3);
}

// The next one listens to the joystick again.
TEST_F(BattleFlowTest, AStoryEndsWithItsLevel) {
  // The flag is static, so without a reset it would stay on after the level is gone.
  XoqComplexLevelConfig::Instance()->levelLogicInterface->StartMovie(false);
  EXPECT_TRUE(PlayerAIeditor::isInMovieStory);
  // From here on the handle battle is empty; TearDown gets by without it.
  DestroyNow(battle->object);
  EXPECT_FALSE(PlayerAIeditor::isInMovieStory);
}

// The expected shares fit dividing what is left by the monsters still to come, rounded up: 10 by 4
// gives 3, 7 by 3 gives 3, 4 by 2 gives 2 and the last gets 2. Nothing is lost to rounding.
TEST_F(BattleFlowTest, SoulsAreSharedOut) {
  auto souls = SoulManager::Instance();
  souls->soulDataList.assign(10, {SoulType::HP_SOUL, 5});
  souls->battleMonsterMount = 4;
  auto monster = MakeMonster(2005);
  std::vector<size_t> shares;
  // One monster stands in for all four. The sizes are no running totals, so each call replaces the
  // list that the monster had before.
  for (int i = 0; i < 4; i++) {
    souls->CreateMonsterSoul(monster.get());
    shares.push_back(monster->monsterInfo->soulDataList.size());
  }
  EXPECT_EQ(shares, (std::vector<size_t>{3, 3, 2, 2}));
}

TEST(DropsTest, EverythingThatTheServerGaveIsHandedOut) {
  Proto::CS::InstanceDropList list;
  auto add = [&](int32 id, int32 count, bool isEquip) {
    auto* item = list.add_drop_list();
    item->set_data_id(id);
    item->set_item_count(count);
    item->set_is_equip(isEquip);
  };
  add(1, 8, false);
  add(2, 2, true);
  SceneDropingManager::Share share{3, SceneDropingManager::ComputeDrop(3, list)};
  EXPECT_EQ(share.pieces.size(), 5u);  // 3, 3 and 2 coins, and each piece of equipment for itself
  // Adds up by id, so it doesn't matter which share a piece lands in, only that the sum is what
  // the server gave.
  Map<int32, int32> counts;
  // Asks six times although the share is made for three. The further calls must hand out nothing
  // twice.
  for (int i = 0; i < 6; i++)
    if (auto items = SceneDropingManager::TakeShare(share))
      for (auto& item : *items) counts[item->data_id()] += item->item_count();
  EXPECT_EQ(counts[1], 8);
  EXPECT_EQ(counts[2], 2);
  EXPECT_FALSE(SceneDropingManager::TakeShare(share));
}

}  // namespace
