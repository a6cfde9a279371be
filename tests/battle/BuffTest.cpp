/*
 * Checks the life of a buff: it starts once enough value has been gathered, acts at its interval,
 * and takes back what it did when its time, its skill or its owner ends. The rows in the
 * constructor set the numbers, Pass moves the world on by single frames, and the tests read the
 * effects from the unit. AreaTest adds a hero, a second monster and places on the ground that hand
 * out buffs to those who stand near.
 */
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/Pauses.h"
#include "battle/skill/buffs/BuffAreaCtrl.h"
#include "battle/skill/buffs/BuffAreaItem.h"
#include "battle/skill/buffs/BuffController.h"
#include "data/DataManager.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_buffer.pb.h"
#include "data/data_monster_mechanism_buff.pb.h"
#include "data/data_selection_target.pb.h"
#include "engine/scene/World.h"
#include "tests/battle/Battle.h"

namespace {

class BuffTest : public BattleTest {
 protected:
  BuffTest() {
    // hurt_type and value are lists that run side by side: in the first row 1 goes with 30, 9 with
    // 0 and 17 with 7. In the tests 1 slows by percent, 5 speeds up, 9 makes invincible, 16
    // freezes, 17 adds steel and 33 gives a shield. Times are in milliseconds, so 3000 is 3 s.
    Put<Data::Buffer>("buffer",
                      {"id: 1 level: 1 buff_value_need: 10 hurt_type: '1;9;17' value: '30;0;7' duration: 3000 "
                       "interval: 1000 count: 3",
                       "id: 1 level: 2 buff_value_need: 20 hurt_type: '1' value: '50' duration: 1000 count: 1",
                       "id: 2 level: 1 buff_value_need: 1 hurt_type: '5' value: '20' duration: -2",
                       "id: 3 level: 1 buff_value_need: 1 hurt_type: '15;5' value: '1;20' duration: 1000",
                       "id: 4 level: 1 buff_value_need: 1 hurt_type: '33' value: '15' duration: -1",
                       "id: 6 level: 1 buff_value_need: 1 hurt_type: '1;9;16' value: '30;0;0' duration: 1000",
                       "id: 7 level: 1 buff_value_need: 1 hurt_type: '16;1;9' value: '0;20;0' duration: 3000",
                       "id: 5 level: 1 buff_value_need: 100 buff_type: 0 duration: 1000 EffNum: 1"});
    Put<Data::MonsterMechanismBuff>(
        "monster_mechanism_buff", {"monster_BuffID: 4 counter_BuffType: 2 monster_buff_cd: 2000 buff_effectcount: 2"});
    // Made after the rows are in, since its info is read from the tables.
    monster = MakeMonster();
    monster->m_ActorCtrl->buffController->SetEntity(monster.get());
    // Only borrowed: it belongs to the monster and is gone with it.
    unit = monster->monsterInfo.get();
  }
  // So many frames, of so many seconds.
  void Pass(int frames, float seconds) {
    for (int i = 0; i < frames; i++) World::Advance(seconds);
  }

  std::unique_ptr<EntityMonsterNormal> monster;
  UnitBaseInfo* unit;
};

TEST_F(BuffTest, ActsAtItsIntervalAndIsUndone) {
  unit->AddBuffValue(1, 10, false);
  Pass(2, 0.1f);
  EXPECT_FLOAT_EQ(unit->MoveSpeedScale, -0.3f);
  EXPECT_TRUE(unit->BuffInvincible);
  EXPECT_EQ(unit->steelAddBuff, 7);
  {
    const Held<PauseFight> page(true);
    // Five seconds are more than the whole buff lasts, so it would be over if the pause didn't
    // stop its time.
    Pass(50, 0.1f);
    EXPECT_EQ(unit->steelAddBuff, 7);
  }
  const Held<EndFight> result(true);  // a hero who runs to his loot isn't slowed for ever
  // With the 0.2 s from before this makes 2.7 s. The buff has acted at the start, after 1 s and
  // after 2 s: 3 * 7 = 21.
  Pass(25, 0.1f);
  EXPECT_EQ(unit->steelAddBuff, 21);  // three times
  Pass(6, 0.1f);
  EXPECT_EQ(unit->MoveSpeedScale, 0);
  EXPECT_FALSE(unit->BuffInvincible);
  // All three additions are taken back, not just the last.
  EXPECT_EQ(unit->steelAddBuff, 0);
  Pass(30, 0.1f);
  EXPECT_EQ(unit->MoveSpeedScale, 0);  // it doesn't come again by itself
}

// Buff 6 lasts 1 s and buff 7 lasts 3 s, and both freeze and make invincible. The end of the first
// must not clear what the second still needs; only its own slowing by 30 percent goes.
TEST_F(BuffTest, WhatTwoDoLastsAsLongAsOneOfThem) {
  unit->AddBuffValue(6, 1, false);
  unit->AddBuffValue(7, 1, false);
  Pass(20, 0.1f);
  EXPECT_TRUE(unit->BuffInvincible);
  EXPECT_TRUE(monster->isFrozen);
  EXPECT_FLOAT_EQ(unit->MoveSpeedScale, -0.2f);
  Pass(15, 0.1f);
  EXPECT_FALSE(unit->BuffInvincible);
  EXPECT_FALSE(monster->isFrozen);
  EXPECT_EQ(unit->MoveSpeedScale, 0);
}

TEST_F(BuffTest, AHigherLevelTakesItsPlaceAndExtraTimeCounts) {
  unit->AddBuffValue(1, 10, false);
  // Level 2 lasts 1000 ms by its row. The extra is 500 ms and half of the duration: 1000 + 500 +
  // 500 = 2000.
  monster->m_ActorCtrl->buffController->SetBuffEntryTime(1, {500, 0.5f});  // before it has begun
  Pass(4, 0.1f);
  // The second 10 makes 20, which is what level 2 needs. It replaces level 1 instead of joining
  // it: the speed is down by 0.5, not 0.8, and the invincibility, which only level 1 has, is gone.
  unit->AddBuffValue(1, 10, false);
  Pass(2, 0.1f);
  EXPECT_FLOAT_EQ(unit->MoveSpeedScale, -0.5f);
  EXPECT_FALSE(unit->BuffInvincible);
  Pass(17, 0.1f);
  EXPECT_FLOAT_EQ(unit->MoveSpeedScale, -0.5f);
  Pass(4, 0.1f);
  EXPECT_EQ(unit->MoveSpeedScale, 0);  // after 2 s
}

TEST_F(BuffTest, EndsWithTheSkillOrTheFighter) {
  auto buffs = monster->m_ActorCtrl->buffController;
  unit->AddBuffValue(2, 1, false);
  Pass(2, 1);
  // The number has to match the duration in the row, which is -2, so this call leaves the buff
  // alone.
  buffs->FinishBuff(-3);
  EXPECT_FLOAT_EQ(unit->MoveSpeedScale, 0.2f);
  buffs->FinishBuff(-2);
  EXPECT_EQ(unit->MoveSpeedScale, 0);

  unit->AddBuffValue(2, 1, false);
  Pass(2, 0.1f);
  // Set directly, without a real death; the buff notices it in the next frame and undoes itself.
  unit->IsDie = true;
  Pass(1, 0.1f);
  EXPECT_EQ(unit->MoveSpeedScale, 0);
  EXPECT_EQ(unit->dieDebuff->id(), 2);  // it may fall in another way than usual
}

TEST_F(BuffTest, ABadPartEndsOnlyThatTime) {
  unit->AddBuffValue(3, 1, false);
  Pass(2, 0.1f);
  // The row also has a part that speeds up by 20 percent. Nothing of it may remain when the part
  // before it fails.
  EXPECT_EQ(unit->MoveSpeedScale, 0);
  Pass(12, 0.1f);
  EXPECT_FALSE(unit->currentbuffs.Or(3));
}

TEST_F(BuffTest, AShieldBreaksAndComesAgain) {
  unit->AddBuffValue(4, 1, true);
  // The shield must not get lost when the pause falls between the giving and the first frame.
  PauseFight(true);  // just as it is given
  Pass(2, 0.1f);
  PauseFight(false);
  Pass(2, 0.1f);
  // Reckoned in whole numbers: 15 percent of 1000 are 150.
  const int32 shield = unit->HpMax() * 15 / 100;
  EXPECT_EQ(unit->ShieldHp, shield);
  // Stands for hits that have used up the shield.
  unit->ShieldHp = 0;
  Pass(1, 0.1f);
  EXPECT_EQ(unit->ShieldHp, 0);
  EXPECT_FALSE(unit->currentbuffs.Or(4));
  // 2.5 s are longer than the 2000 ms that the mechanism row sets as the wait. Its count of 2
  // includes the first shield, so there is no third one later.
  Pass(25, 0.1f);
  EXPECT_EQ(unit->ShieldHp, shield);
  unit->ShieldHp = 0;
  Pass(30, 0.1f);
  EXPECT_EQ(unit->ShieldHp, 0);  // that was the last
}

// ---- Around a place

class AreaTest : public BuffTest {
 protected:
  AreaTest() {
    Put<Data::BuffEntry>("buff_entry", {"id: 9 level: 1 duration_pram: 900 interval: 500 buff_selection: 1 count: -1"});
    Put<Data::SelectionTarget>("selection_target", {"id: 1 target_selection: 2 selection_area: 5"});
    hero = MakeHero();
    hero->roleInfo->Kyv2NewCamp = Data::Camp(1);
    far = MakeMonster();
    // Both enemies are alike except for their place, so a difference between them can only come
    // from the distance.
    for (auto* enemy : {monster.get(), far.get()}) {
      enemy->monsterInfo->Kyv2NewCamp = Data::Camp(2);
      enemy->GetHitAreaDatas = {{enemy, enemy->m_EntityGo, {}, 0.5f, "body"}};
    }
    monster->m_EntityGo->SetPosition({1, 0, 0});
    far->m_EntityGo->SetPosition({9, 0, 0});
    // Written straight into the list instead of through AddEntity, so nothing removes them again
    // but the destructor.
    BattleLogicManager::Instance()->battleEntities = {hero.get(), monster.get(), far.get()};
  }
  // Runs before the fighters of this class and of BuffTest are destroyed, so the shared manager
  // isn't left with any of them.
  ~AreaTest() override { BattleLogicManager::Instance()->battleEntities.clear(); }
  std::unique_ptr<EntityPlayerMain> hero;
  std::unique_ptr<EntityMonsterNormal> far;
};

// The radius is 2, so the monster at 1 is reached and the one at 9 isn't. Each trigger gives 40 of
// the 100 that buff 5 needs: two make 80 after 1.5 s, and the third reaches 120.
TEST_F(AreaTest, GivesItsBuffToTheChosenWhoStandInIt) {
  BuffAreaItemData data;
  data.areaName = "mire";
  data.duration = 3;
  data.triggerInterval = 1;
  data.triggerTimes = 5;
  data.raidu = 2;
  data.buffID = 5;
  data.buffValue = 40;
  hero->roleInfo->AddBufferAreaDic(data, hero.get());
  Pass(15, 0.1f);
  EXPECT_FALSE(unit->currentbuffs.Or(5));  // 80 of 100
  Pass(10, 0.1f);
  EXPECT_TRUE(unit->currentbuffs.Or(5));
  EXPECT_TRUE(monster->m_ActorCtrl->buffController->enemy == Handle<EntityBase>(hero.get()));
  EXPECT_FALSE(far->monsterInfo->currentbuffs.Or(5));
  Pass(10, 0.1f);
  // After 3.5 s the area is gone by its duration of 3 s, though five triggers were allowed.
  EXPECT_FALSE(Scenes::Find("mire"));
}

// The row gives an interval of 500 ms and a duration of 900 ms. Nothing has happened after 0.4 s,
// the buff is there after 0.6 s, and after 1.2 s the aura is over.
TEST_F(AreaTest, AurasWorkAtOnceAndForTheirTime) {
  auto place = SceneObject::Create("aura");
  BuffAreaCtrl::Open(DataManager::Instance()->GetbuffEntryByIdAndLevel(9, 1), hero.get(), place, 0, 0);
  Pass(4, 0.1f);
  EXPECT_TRUE(unit->EntryControl()->BuffDic.empty());
  Pass(2, 0.1f);
  EXPECT_TRUE(unit->EntryControl()->BuffDic.contains(9));
  EXPECT_FALSE(far->monsterInfo->EntryControl()->BuffDic.contains(9));
  EXPECT_TRUE(place);
  Pass(6, 0.1f);
  // The aura takes the object it was opened on with it, so a caller must not count on keeping that
  // object.
  EXPECT_FALSE(place);
}

}  // namespace
