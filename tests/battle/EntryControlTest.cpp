/*
 * Checks when affixes begin and stop working: their triggers, conditions, durations and removal.
 * The tests put rows into the entry table, call Fight to make the hero, add affixes by id and then
 * report events to his EntryControl. What is at work is read from the attack, which is 100 without
 * affixes. Time is the world's here, so a test advances the world first and then lets
 * EntryDurationUpdate look at it.
 */
#include "battle/entries/EntryControl.h"

#include "app/AppGlobal.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/TotalHurt.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_selection_target.pb.h"
#include "engine/scene/World.h"
#include "tests/battle/Battle.h"

namespace {

// Affixes that raise the attack; each has its own amount, so the attack says which are at work.
class EntryControlTest : public BattleTest {
 protected:
  // The first two rows add 1 and 10 points, so a gain of 11 means that both work once. The third
  // is a share in thousandths: 100 gives a tenth of the attack.
  EntryControlTest() {
    Put<Data::AttributeEntry>("attribute_entry", {"id: 1 level: 1 attribute_type: 2 pram_max: 1 pram_type: 1",
                                                  "id: 2 level: 1 attribute_type: 2 pram_max: 10 pram_type: 1",
                                                  "id: 3 level: 1 attribute_type: 2 pram_max: 100 pram_type: 2"});
  }
  // Called by each test after its rows are in the tables, and before it uses hero or affixes,
  // which are empty until then.
  void Fight() {
    World::Advance(1);  // at time 0 nothing has begun
    hero = MakeHero();
    affixes = hero->roleInfo->EntryControl();
  }
  int32 Gain() { return hero->roleInfo->Atk() - 100; }

  std::unique_ptr<EntityPlayerMain> hero;
  Ptr<EntryControl> affixes;
};

TEST_F(EntryControlTest, WorkFromTheirTriggerToTheirEnd) {
  Put<Data::Entry>("entry", {"id: 1 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: 3000",
                             "id: 2 trigger_event: 1 entry_type: 1 entry_pram: 2 entry_duration: -1"});
  Fight();
  affixes->AddEntry(1, false);
  affixes->AddEntry(2, false);
  affixes->AddEntry(3, false);  // there is none
  EXPECT_EQ(Gain(), 0);
  affixes->OnEnityUseSkill();
  // A second trigger while the affixes are at work must not add them again; the gain would be 22.
  affixes->OnEnityUseSkill();
  EXPECT_EQ(Gain(), 11);
  // A duration of -1 lasts until the hit is over, so affix 2 ends here while affix 1 runs on for
  // its 3000 ms.
  affixes->OnHurtEnd();
  EXPECT_EQ(Gain(), 1);
  World::AdvanceFor(2.9f);
  affixes->EntryDurationUpdate();
  EXPECT_EQ(Gain(), 1);
  // 2.9 and 0.2 make 3.1 s since the trigger, just past the limit. The margins on both sides keep
  // rounding in the sum of steps from deciding the result.
  World::AdvanceFor(0.2f);
  affixes->EntryDurationUpdate();
  EXPECT_EQ(Gain(), 0);

  affixes->OnEnityUseSkill();
  // Taking away affix 1 while both work takes its one point along and leaves the 10 of the other.
  affixes->RemoveEntry(1);
  EXPECT_EQ(Gain(), 10);
  // This drops the affixes themselves, not just their effect, so the next trigger finds none.
  affixes->RefreshControl();
  EXPECT_EQ(Gain(), 0);
  affixes->OnEnityUseSkill();
  EXPECT_EQ(Gain(), 0);
}

TEST_F(EntryControlTest, SharesAreTakenBackToThePoint) {
  Put<Data::Entry>("entry", {"id: 1 trigger_event: 1 entry_type: 1 entry_pram: 3 entry_duration: -1"});
  Fight();
  // With 905 from the equipment the attack is 1005, and a tenth of that isn't whole.
  hero->roleInfo->RoleNetInfo().mutable_equip_layer()->set_attack(905);
  const int32 before = hero->roleInfo->Atk();
  affixes->AddEntry(1, false);
  affixes->OnEnityUseSkill();
  EXPECT_EQ(hero->roleInfo->Atk() - before, 101);  // of 100.5
  // The gain was rounded up. Taking back 100, or a share of the raised 1106, would leave the
  // attack off by some points.
  affixes->OnHurtEnd();
  EXPECT_EQ(hero->roleInfo->Atk(), before);
}

TEST_F(EntryControlTest, ConditionsHoldTogetherOrOneByOne) {
  // 3: less than 30 % health, 18: more than 50 %, 1: chance, 27: so many times, 26: ms between.
  Put<Data::Entry>(
      "entry",
      {"id: 1 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 3 condition1_pram: '30'",
       "id: 2 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 3 condition1_pram: '30' "
       "condition2: 18 condition2_pram: '50'",
       "id: 3 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 3 condition1_pram: '30' "
       "condition2: 18 condition2_pram: '50' choice: 1",
       "id: 4 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 choice: 1",
       "id: 5 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 18 condition1_pram: '50' "
       "condition2: 1 condition2_pram: '0' choice: 1",
       "id: 6 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 1 condition1_pram: '100' "
       "choice: 1",
       "id: 7 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 27 condition1_pram: '1'",
       "id: 8 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 26 condition1_pram: '2000'",
       "id: 9 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 31 condition1_pram: '5'",
       "id: 10 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 5"});
  Fight();
  const struct {
    int32 affix;
    // Without a choice all conditions must hold; with choice 1 one is enough, as affix 3 shows at
    // 20 and 60 %. Chance stands apart from that: 0 % stops affix 5 although its health condition
    // holds at 60 %, and 100 % lets affix 6 work with no other condition. Affix 4 has none that
    // could hold, so it never works. Affix 9 fails at 0 and 2.5 s and works from 5 s on.
    const char* works;  // at 20, 40, 60 and 60 % health, 2.5 s apart
  } cases[] = {{1, "x..."}, {2, "...."}, {3, "x.xx"}, {4, "...."}, {5, "...."},
               {6, "xxxx"}, {7, "x..."}, {8, "xxxx"}, {9, "..xx"}, {10, "...."}};
  for (auto& [affix, works] : cases) {
    // Without this the affix of the case before would still answer the trigger and blur the
    // pattern.
    affixes->RefreshControl();
    affixes->AddEntry(affix, false);
    std::string worked;
    for (int32 hp : {200, 400, 600, 600}) {
      hero->roleInfo->SetHp(hp);
      affixes->OnEnityUseSkill();
      worked += Gain() > 0 ? 'x' : '.';
      // Ends the effect, so that the next round shows whether the affix starts anew and not that
      // it is still at work.
      affixes->OnHurtEnd();
      World::AdvanceFor(2.5f, 0.1f);
    }
    EXPECT_EQ(worked, works) << affix;
  }
}

TEST_F(EntryControlTest, LookAtWhoIsAround) {
  // At least two enemies within 5 m.
  Put<Data::SelectionTarget>("selection_target", {"id: 1 target_selection: 2 selection_area: 5"});
  Put<Data::Entry>("entry", {"id: 1 trigger_event: 1 entry_type: 1 entry_pram: 1 entry_duration: -1 condition1: 29 "
                             "condition1_pram: '3;2;1'",
                             "id: 2 trigger_event: 1 entry_type: 1 entry_pram: 2 entry_duration: -1 condition1: 29 "
                             "condition1_pram: '3;2'"});
  Fight();
  auto near = MakeHero(), far = MakeHero(), ally = MakeHero();
  // Camps and the list of fighters are what the search for enemies goes by, so the hero is entered
  // as well. The ally stands as near as the first enemy; if he counted, two would be reached too
  // early.
  for (auto* fighter : {&hero, &near, &far, &ally}) {
    (*fighter)->roleInfo->Kyv2NewCamp = static_cast<Data::Camp>(fighter == &near || fighter == &far ? 2 : 1);
    BattleLogicManager::Instance()->battleEntities.push_back(fighter->get());
  }
  far->m_EntityGo->SetPosition({9, 0, 0});
  affixes->AddEntry(1, false);
  affixes->AddEntry(2, false);  // malformed
  affixes->OnEnityUseSkill();
  EXPECT_EQ(Gain(), 0);
  // Now both enemies are within 5 m. The gain is 1 and not 11, so the affix whose parameter lacks
  // its third part stays out of it.
  far->m_EntityGo->SetPosition({4, 0, 0});
  affixes->OnEnityUseSkill();
  EXPECT_EQ(Gain(), 1);
}

TEST_F(EntryControlTest, BothSidesOfAHitHearOfIt) {
  // 5 and 22 on the attacker, 6 and 15 on the other; the damage must have fire in it.
  Put<Data::Entry>("entry", {"id: 1 trigger_event: 5 entry_type: 1 entry_pram: 1 entry_duration: -1",
                             "id: 2 trigger_event: 6 entry_type: 1 entry_pram: 1 entry_duration: -1",
                             "id: 3 trigger_event: 22 trigger_pram: '3' entry_type: 1 entry_pram: 2 entry_duration: -1",
                             "id: 4 trigger_event: 15 trigger_pram: '3' entry_type: 1 entry_pram: 2 "
                             "entry_duration: -1"});
  Fight();
  auto other = MakeHero();
  auto others = other->roleInfo->EntryControl();
  // Both fighters carry all four affixes, so an event that reached the wrong side would show as a
  // wrong gain.
  for (int32 affix : {1, 2, 3, 4}) {
    affixes->AddEntry(affix, false);
    others->AddEntry(affix, false);
  }
  auto gains = [&] { return std::pair(Gain(), other->roleInfo->Atk() - 100); };
  // Reported to the attacker alone, yet the one who is hit hears of it too: affix 1 starts here
  // and affix 2 over there.
  affixes->OnHitSomeone(other.get(), 0);
  EXPECT_EQ(gains(), std::pair(1, 1));
  TotalHurt damage;
  damage.ValAdd(50, HurtType::ICE_TYPE);
  // The way round is the opposite: the one who is hurt gets the call, and the attacker learns of
  // it through him. Ice alone sets off neither of the affixes that wait for fire.
  others->OnEnityBeDamage(hero.get(), damage);
  EXPECT_EQ(gains(), std::pair(1, 1));
  // The ice is still in the sum; one point of fire beside 50 of ice is enough.
  damage.ValAdd(1, HurtType::FIRE_TYPE);
  others->OnEnityBeDamage(hero.get(), damage);
  EXPECT_EQ(gains(), std::pair(11, 11));
}

TEST_F(EntryControlTest, SumsOfOneAndOfAll) {
  Fight();
  // Key 0 holds what counts for all skills. Skill 1 gets 500 from there, skill 2 its own 20 as
  // well, while asking for 0 itself gives nothing.
  affixes->SkillCdLess[0] = {500, 0};
  affixes->SkillCdLess[2] = {20, 0.5f};
  EXPECT_EQ(affixes->GetSkillCDLess(0).fixAdd, 0);
  EXPECT_EQ(affixes->GetSkillCDLess(1).fixAdd, 500);
  EXPECT_EQ(affixes->GetSkillCDLess(2).fixAdd, 520);
  affixes->setSkillCdMin(1, 800);
  // The lower of two limits stays, so a later 1200 doesn't replace 800.
  affixes->setSkillCdMin(1, 1200);
  EXPECT_EQ(affixes->GetSkillCdMin(1), 800);
  // Levels differ from cooldowns: the 2 for all are added to the 1 of skill 7, but skill 8, which
  // has no level of its own, gets 0.
  affixes->ExSkillLevelDic = {{0, 2}, {7, 1}};
  EXPECT_EQ(affixes->GetExSkillLevel(7), 3);
  EXPECT_EQ(affixes->GetExSkillLevel(8), 0);
}

}  // namespace
