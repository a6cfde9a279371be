/*
 * Checks how buffs start, pile up, run out and are taken away again, as seen in the fighter's
 * attack, his health and the parts counted in BuffDic. The fixture puts the rows into the tables
 * before it makes the hero, and the tests then give him buffs directly or through an affix. Events
 * such as a skill use set off what waits for them. Time passes through calls of
 * EntryDurationUpdate, which also clear away what has ended.
 */
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryControl.h"
#include "battle/flow/BattleLogicManager.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_selection_target.pb.h"
#include "engine/scene/World.h"
#include "tests/battle/Battle.h"

namespace {

// Buffs whose affix raises the attack by 10 as soon as they are there.
class EntryBuffsTest : public BattleTest {
 protected:
  // Durations are in milliseconds, and -1 sets no limit. Buff 1 loses its parts one at a time:
  // with '1;2000' one goes when the 5000 are over and another 2000 later. Its level 2 names
  // attribute row 1 twice, so a single part gives 20. Buff 3 is used up by two uses, not by time.
  EntryBuffsTest() {
    Put<Data::AttributeEntry>("attribute_entry", {"id: 1 level: 1 attribute_type: 2 pram_max: 10 pram_type: 1"});
    Put<Data::BuffEntry>(
        "buff_entry",
        {"id: 1 level: 1 duration_pram: 5000 count: -1 buffcount_max: 3 buff_state: 4 buff_condition: 19 "
         "buff_function: 1 buff_function_pram: '1' buffcount_less: '1;2000' type: 1 type_clear: true",
         "id: 1 level: 2 duration_pram: -1 count: -1 buffcount_max: 3 buff_state: 4 buff_condition: 19 "
         "buff_function: 1 buff_function_pram: '1;1' end_condition: 17",
         "id: 2 level: 1 duration_pram: 5000 count: -1 buffcount_max: 3 buff_state: 4 buff_refresh: 1 type: 2 "
         "type_clear: true end_condition: 17",
         "id: 3 level: 1 duration_pram: -1 count: 2 buffcount_max: 3 buff_condition: 1 buff_function: 3 "
         "buff_function_pram: '1'",
         "id: 4 level: 1 duration_pram: 5000 count: -1 buffcount_max: 3 buff_condition: 1 condition1: 32 "
         "condition1_pram: '1' buff_function: 1 buff_function_pram: '1'"});
    Put<Data::FunctionEntry>("function_entry", {"id: 1 function_type: 34 variable_pramax: 100",
                                                "id: 2 function_type: 54 variable_pramax: 1 function_pram: '1;1'"});
    World::Advance(1);  // at time 0 nothing has begun
    hero = MakeHero();
    affixes = hero->roleInfo->EntryControl();
    affixes->SetEntity(hero.get());
  }
  int32 Gain() { return hero->roleInfo->Atk() - 100; }
  // A buff that has gone counts as 0 parts; at() alone would throw for it.
  int32 Count(int32 buff) { return affixes->BuffDic.contains(buff) ? affixes->BuffDic.at(buff)->buffTotalCount : 0; }
  // Each call stands for a tenth of a second, so 4.9 s are 49 calls. The world's clock stands
  // still meanwhile.
  void Wait(float seconds) {
    for (int32 tick = ToInt(seconds * 10); tick > 0; tick--) affixes->EntryDurationUpdate();
  }

  std::unique_ptr<EntityPlayerMain> hero;
  Ptr<EntryControl> affixes;
};

TEST_F(EntryBuffsTest, PileUpAndFallAwayPartByPart) {
  // The fourth add meets the buffcount_max of 3, so neither the parts nor the attack grow.
  for (int32 parts : {1, 2, 3, 3}) {
    affixes->AddBuff(1, 1, nullptr);
    EXPECT_EQ(Count(1), parts);
    EXPECT_EQ(Gain(), 10 * parts);
  }
  EXPECT_TRUE(hero->roleInfo->CheckRoleBuffState(4));
  Wait(4.9f);
  EXPECT_EQ(Count(1), 3);
  Wait(0.1f);
  EXPECT_EQ(Count(1), 2);
  Wait(2);
  EXPECT_EQ(Count(1), 1);
  EXPECT_EQ(Gain(), 10);
  affixes->AddBuff(1, 1, nullptr);  // its time begins anew
  Wait(4.9f);
  EXPECT_EQ(Count(1), 2);
  // 4.9 and 2.1 make 7 s since the last add: one part goes at 5 s, the other at 7 s.
  Wait(2.1f);
  EXPECT_EQ(Count(1), 0);
  EXPECT_EQ(Gain(), 0);
  EXPECT_FALSE(hero->roleInfo->CheckRoleBuffState(4));
}

TEST_F(EntryBuffsTest, AnotherLevelReplacesAndATriggerEnds) {
  affixes->AddBuff(1, 1, nullptr);
  affixes->AddBuff(1, 1, nullptr);
  affixes->AddBuff(2, 1, nullptr);
  affixes->AddBuff(2, 1, nullptr);  // doesn't pile up
  affixes->AddBuff(1, 2, nullptr);
  EXPECT_EQ(Count(1), 1);
  EXPECT_EQ(Count(2), 1);
  EXPECT_EQ(Gain(), 20);
  // Both buffs name end condition 17, yet just buff 2, whose time is limited, goes. One tick is
  // far from its 5000 ms, so it is the dodge that ends it.
  affixes->OnUseDoge();
  Wait(0.1f);
  EXPECT_EQ(Count(1), 1);  // its time is not limited
  EXPECT_EQ(Count(2), 0);
  EXPECT_TRUE(hero->roleInfo->CheckRoleBuffState(4));
}

TEST_F(EntryBuffsTest, GoWithTheirUsesOrWhenDispelled) {
  affixes->AddBuff(3, 1, nullptr);
  hero->roleInfo->SetHp(100);
  for (int use = 0; use < 3; use++) {
    affixes->OnEnityUseSkill();
    Wait(0.1f);
  }
  // Two uses heal 100 each, and the third finds nothing left to spend.
  EXPECT_EQ(hero->roleInfo->Hp(), 300);
  EXPECT_EQ(Count(3), 0);

  for (int32 buff : {1, 2, 3}) affixes->AddBuff(buff, 1, nullptr);
  affixes->DispelBuffByType(BuffType::DeBuff);
  EXPECT_EQ(Count(1) + Count(2) + Count(3), 2);
  affixes->CleanBuff();
  EXPECT_TRUE(affixes->BuffDic.empty());
  EXPECT_EQ(Gain(), 0);
}

TEST_F(EntryBuffsTest, AffixesGiveThemToOthers) {
  Put<Data::SelectionTarget>("selection_target", {"id: 1 target_selection: 2 selection_area: 5"});
  Put<Data::Entry>("entry", {"id: 1 trigger_event: 1 entry_type: 3 entry_pram: 2"});
  auto foe = MakeHero(), friendOfHis = MakeHero();
  for (auto* fighter : {&hero, &foe, &friendOfHis}) {
    (*fighter)->roleInfo->Kyv2NewCamp = static_cast<Data::Camp>(fighter == &foe ? 2 : 1);
    BattleLogicManager::Instance()->battleEntities.push_back(fighter->get());
  }
  affixes->AddEntry(1, false);
  affixes->OnEnityUseSkill();
  // Each use hands over one more part. The giver and his friend stand in the same list of fighters
  // but are of the other camp, so they get none.
  affixes->OnEnityUseSkill();
  EXPECT_TRUE(affixes->BuffDic.empty() && friendOfHis->roleInfo->EntryControl()->BuffDic.empty());
  auto& buff = *foe->roleInfo->EntryControl()->BuffDic.at(1);
  EXPECT_EQ(buff.buffTotalCount, 2);
  EXPECT_EQ(buff.from, Handle<EntityBase>(hero.get()));
}

TEST_F(EntryBuffsTest, WhatCostsTheLastPartEndsWithIt) {
  affixes->AddBuff(4, 1, nullptr);
  // The use that raises the attack also costs the single part. No tick follows, so the 10 points
  // must be taken back within this call.
  affixes->OnEnityUseSkill();
  EXPECT_EQ(Count(4), 0);
  EXPECT_EQ(Gain(), 0);
}

}  // namespace
