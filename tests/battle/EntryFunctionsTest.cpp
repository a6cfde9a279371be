/*
 * Checks what single function affixes do to a fighter and that they undo it. Add builds an affix
 * from a function row written as text, without the tables, and gives it to the hero; a test then
 * reports the trigger, looks at one value, ends the hit and looks again. Affixes that act over
 * time are driven by advancing the world and calling EntryUpdate. The later tests cover damage
 * given back, broken rows, slow motion and the reset after a revival.
 */
#include <google/protobuf/text_format.h>

#include <list>

#include "app/AppGlobal.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/WitchTime.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/TotalHurt.h"
#include "com/com_item.pb.h"
#include "core/TimerBehaviour.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "engine/scene/Time.h"
#include "engine/scene/World.h"
#include "net/NetDataMgr.h"
#include "tests/battle/Battle.h"

namespace {

// The hero has 100 attack and the affixes act on him alone, unless a test brings in somebody else.
class EntryFunctionsTest : public BattleTest {
 protected:
  EntryFunctionsTest() {
    World::Advance(1);  // at time 0 nothing has begun
    hero = MakeHero();
    unit = hero->roleInfo.get();
    affixes = unit->EntryControl();
  }

  // Works until a hit is over, or for as long as it may.
  void Add(const std::string& function, int32 trigger = 1, int32 duration = -1) {
    auto row = MakeShared<Data::Entry>();
    row->set_entry_type(3);
    row->set_trigger_event(trigger);
    row->set_entry_duration(duration);
    // The row is parsed into its final place in the list, because the affix keeps a pointer to it.
    // Text that doesn't parse fails the test and names the function.
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(function, &rows.emplace_back())) << function;
    auto item = MakeShared<EntryItem>(row);
    item->functionEntryData = &rows.back();
    item->entryAttr->set_val(item->FullVal());
    affixes->AddEntry(item, false);
  }

  // A list, since its elements stay where they are when more are added. It stands before hero, so
  // it is destroyed after him and the affixes' pointers to the rows hold until the end.
  std::list<Data::FunctionEntry> rows;
  std::unique_ptr<EntityPlayerMain> hero;
  Ptr<UnitRoleInfo> unit;
  Ptr<EntryControl> affixes;
};

TEST_F(EntryFunctionsTest, TakeBackWhatTheyHaveGiven) {
  // Just the number of friends matters to function 46. Of 5 friends 2 full pairs count, 10 points
  // each: 120.
  BattleLogicManager::Instance()->friendlyEntities.resize(5);
  unit->Kyv2NewCamp = static_cast<Data::Camp>(1);
  const struct {
    const char* function;
    float (*probe)(EntryControl& affixes, UnitRoleInfo& unit);
    float during, otherwise;
  } cases[] = {
      {"function_type: 1 variable_pramax: 50 function_pram: '2'", [](auto& a, auto&) { return 1.0f * a.GetERAdd()[1]; },
       50, 0},
      {"function_type: 1 variable_pramax: 50 function_pram: '3'", [](auto& a, auto&) { return 1.0f * a.GetERAdd()[1]; },
       0, 0},
      {"function_type: 5 variable_pramax: 150 variable_type: 2",
       [](auto& a, auto&) { return a.FinalHurtBonus.percentAdd; }, 0.15f, 0},
      {"function_type: 7 variable_pramax: 3", [](auto& a, auto&) { return 1.0f * static_cast<int32>(a.WeaponElement); },
       3, 1},
      {"function_type: 11", [](auto& a, auto&) { return 1.0f * a.KillTarget; }, 1, 0},
      {"function_type: 19 variable_pramax: 200 variable_type: 2", [](auto&, auto& u) { return u.EntryAtkSpeedScale(); },
       1.2f, 1},
      {"function_type: 25 variable_pramax: 9 function_pram: '2;100'",
       [](auto& a, auto&) { return a.FinalHurtBonus.percentAdd; }, 0.1f, 0},
      {"function_type: 40", [](auto& a, auto&) { return 1.0f * a.GetAbnormalImmune(HurtType::ELECTRIC_TYPE); }, 1, 0},
      {"function_type: 40 variable_pramax: 1",
       [](auto& a, auto&) { return 1.0f * a.GetAbnormalImmune(HurtType::ELECTRIC_TYPE); }, 0, 0},
      // 7.5 % of the attack of 100 to the critical hits
      {"function_type: 41 variable_pramax: 75 variable_type: 2 function_pram: '2;4'",
       [](auto&, auto& u) { return 1.0f * u.Crit(); }, 8, 0},
      {"function_type: 42 variable_pramax: 5 function_pram: '200'",
       [](auto& a, auto&) { return 1.0f * a.exDamageAbnormalState[4]; }, 200, 0},
      // 10 for every 2 of 5 friends
      {"function_type: 46 variable_pramax: 10 function_pram: '2;3;2'", [](auto&, auto& u) { return 1.0f * u.Atk(); },
       120, 100},
      {"function_type: 61 variable_pramax: 100 variable_type: 2 function_pram: '2'",
       [](auto&, auto& u) { return 1.0f * u.Atk(); }, 110, 100},
      {"function_type: 70 variable_pramax: 100 variable_type: 2",
       [](auto&, auto& u) { return 1.0f * u.GetOnceMaxHurt(); }, 100, 0},
  };
  for (auto& [function, probe, during, otherwise] : cases) {
    Add(function);
    // Adding an affix must not change anything yet; the trigger does that.
    EXPECT_FLOAT_EQ(probe(*affixes, *unit), otherwise) << function;
    affixes->OnEnityUseSkill();
    EXPECT_FLOAT_EQ(probe(*affixes, *unit), during) << function;
    affixes->OnHurtEnd();
    // Shares are floats, and adding one and taking it off again needn't come back to the very same
    // number.
    EXPECT_NEAR(probe(*affixes, *unit), otherwise, 1e-6) << function;
    // Otherwise the affixes of earlier cases would answer the next trigger, too.
    affixes->RefreshControl();
  }
}

// Friends may have gone meanwhile.
TEST_F(EntryFunctionsTest, TakeBackWhatTheyGaveThen) {
  auto& friends = BattleLogicManager::Instance()->friendlyEntities;
  friends.resize(5);
  unit->Kyv2NewCamp = static_cast<Data::Camp>(1);
  Add("function_type: 46 variable_pramax: 10 function_pram: '2;3;2'");
  affixes->OnEnityUseSkill();
  EXPECT_EQ(unit->Atk(), 120);
  // One friend makes no pair. An affix that worked out its bonus again at the end would take back
  // 0 and leave the attack at 120, so it has to go by what it gave.
  friends.resize(1);
  affixes->OnHurtEnd();
  EXPECT_EQ(unit->Atk(), 100);
}

TEST_F(EntryFunctionsTest, AWeaponBurnsOnWhenItsIceIsOver) {
  // 3 runs for a minute, and 2 comes on top of it until the hit is over.
  Add("function_type: 7 variable_pramax: 3", 1, 60000);
  affixes->OnEnityUseSkill();
  Add("function_type: 7 variable_pramax: 2");
  affixes->OnEnityUseSkill();
  EXPECT_EQ(affixes->WeaponElement, HurtType(2));
  // The weapon goes back to 3, which is still running, and not to the element it had before both.
  affixes->OnHurtEnd();
  EXPECT_EQ(affixes->WeaponElement, HurtType(3));
}

TEST_F(EntryFunctionsTest, OneStrokeWorksWithEveryTrigger) {
  unit->SetHp(100);
  Add("function_type: 34 variable_pramax: 50");
  Add("function_type: 34 variable_pramax: 100 variable_type: 2");
  // One trigger heals 50 plus a share of 100. The share is the same at 100 and at 250 health, so
  // it isn't taken from the present health.
  affixes->OnEnityUseSkill();
  EXPECT_EQ(unit->Hp(), 250);
  // An effect that is done at once isn't held as being at work, so the second trigger heals again
  // instead of being passed over.
  affixes->OnEnityUseSkill();
  EXPECT_EQ(unit->Hp(), 400);
}

TEST_F(EntryFunctionsTest, HealAndHurtEverySoManySeconds) {
  unit->SetHp(100);
  // A duration of 0 sets no end here; the affix goes on for all of the rounds below.
  Add("function_type: 29 variable_pramax: 10 function_pram: '2'", 1, 0);
  affixes->OnEnityUseSkill();
  std::vector<int32> health;
  // Health is noted at 0, 1.1, 2.2, 3.3 and 4.4 s. The first 10 points come with the trigger and
  // the next at 2 and 4 s, which gives 110, 110, 120, 120, 130.
  for (int second = 0; second < 5; second++) {
    health.push_back(unit->Hp());
    World::AdvanceFor(1.1f, 0.1f);
    affixes->EntryUpdate();
  }
  EXPECT_EQ(health, (std::vector{110, 110, 120, 120, 130}));
  affixes->RefreshControl();

  Add("function_type: 25 variable_pramax: 100 function_pram: '1;100'", 1, 0);
  affixes->OnEnityUseSkill();
  for (int second = 0; second < 3; second++) {
    World::AdvanceFor(1.1f, 0.1f);
    affixes->EntryUpdate();
  }
  // This loss stops at 1 point of health and doesn't kill.
  EXPECT_EQ(unit->Hp(), 1);
}

TEST_F(EntryFunctionsTest, DamageComesBackAndFeedsTheAttacker) {
  // Writes down the damage that comes back instead of suffering it.
  struct Attacker : EntityPlayerMain {
    int32 taken = 0;
    void BeHittedByEntry(Handle<EntityBase>, int32 damage, int32) override { taken += damage; }
  } attacker;
  // He isn't made by MakeHero, so his owner is set by hand.
  attacker.roleInfo->owner = &attacker;
  Add("function_type: 13 variable_pramax: 500 variable_type: 2", 15);
  TotalHurt damage;
  damage.ValAdd(81, HurtType::FIRE_TYPE);
  affixes->OnEnityBeDamage(&attacker, damage);
  // 500 thousandths of 81 are 40.5, which arrive as 40.
  EXPECT_EQ(attacker.taken, 40);

  unit->SetHp(100);
  Add("function_type: 47 variable_pramax: 500", 22);
  // Now the hero is the one who strikes. The attacker's control gets the call and tells the hero's
  // affix, which heals half of the damage, 40 points.
  attacker.roleInfo->EntryControl()->OnEnityBeDamage(hero.get(), damage);
  EXPECT_EQ(unit->Hp(), 140);
}

// A broken affix is logged; the others and the hit go on.
TEST_F(EntryFunctionsTest, ABrokenOneHarmsNobody) {
  // Added first, so that its failure comes before the working affix has had its turn.
  Add("function_type: 23 function_pram: '7'");  // there is no such row
  Add("function_type: 28 variable_pramax: 2");
  affixes->OnEnityUseSkill();
  EXPECT_EQ(affixes->AddComber, 2);
}

TEST_F(EntryFunctionsTest, SlowMotionLastsInRealTime) {
  AppGlobal::m_MainPlayer = hero.get();
  Add("function_type: 57 function_pram: '0.2;1'");
  affixes->OnEnityUseSkill();
  EXPECT_FLOAT_EQ(Time::timeScale, 0.2f);
  World::AdvanceFor(0.9f, 0.02f);
  EXPECT_FLOAT_EQ(Time::timeScale, 0.2f);
  // 1.4 s have passed, more than the 1 s asked for. Counted in slowed time, that second would have
  // taken 5 s at a scale of 0.2.
  World::AdvanceFor(0.5f, 0.02f);
  EXPECT_FLOAT_EQ(Time::timeScale, 1);
  EXPECT_FALSE(TimerBehaviour::Instance()->IsExecuting("WitchTime"));

  affixes->OnEnityUseSkill();
  // Slowing the enemies puts the world back to full speed at once; the two kinds don't work side
  // by side.
  SlowEnemies(hero.get(), 0.5f, 1);  // takes its place
  EXPECT_FLOAT_EQ(Time::timeScale, 1);

  const auto other = MakeHero();  // dodges in time, too
  SlowEnemies(other.get(), 0.5f, 1);
  EXPECT_EQ(hero->roleInfo->Un_deltatime, 0);

  affixes->OnEnityUseSkill();
  // Well before its second is over the slow motion must end by itself, or the world would stay
  // slow for good.
  AppGlobal::m_MainPlayer = nullptr;  // nobody is left who could end it
  World::AdvanceFor(0.2f, 0.02f);
  EXPECT_FLOAT_EQ(Time::timeScale, 1);
}

// After a revival they begin anew, and nothing of before is left.
TEST_F(EntryFunctionsTest, AResetTakesEverythingBack) {
  Put<Data::FunctionEntry>("function_entry", {"id: 2 function_type: 64 variable_type: 2 variable_pramax: 200"});
  Put<Data::AttributeEntry>("attribute_entry", {"id: 1 level: 1 attribute_type: 2 pram_max: 10 pram_type: 1"});
  Put<Data::Entry>("entry", {"id: 1 entry_type: 1 entry_pram: 1", "id: 2 entry_type: 3 entry_pram: 2"});
  // The reset builds the affixes up again for this fighter, so he has to be known before the first
  // one.
  affixes->SetEntity(hero.get());
  auto healing = MakeShared<Proto::Com::EntryAttr>();
  healing->set_entry_id(2);
  healing->set_val(200);
  // This affix comes from the role's own list, the next one is handed to the control directly. The
  // reset has to bring back both kinds.
  Store()->RoleEntryList.push_back(healing);
  affixes->AddEntryTTOB(MakeShared<EntryItem>(DataManager::Instance()->GetEntryById(1), 10), false);
  // Anything left over would add up with each round: 0.4 and 120 after the second, for instance.
  for (int32 revivals = 0; revivals < 3; revivals++) {
    unit->ResetData();
    affixes->EntryUpdate();
    EXPECT_FLOAT_EQ(affixes->GetHpRecAdd.percentAdd, 0.2f);
    EXPECT_EQ(unit->Atk(), 110);
  }
  // Takes off the affix that was handed over directly, and with it the 10 points.
  affixes->RemoveEntryByEntryItem();
  EXPECT_EQ(unit->Atk(), 100);
}

}  // namespace
