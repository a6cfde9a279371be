/*
 * Times the affix callbacks of one hit between two players, from taking the damage to the end of
 * the hurt on both sides. Setup fills both entry controls with shared test rows first. The
 * allocation count is read only after that, so the counter holds what the loop allocates, averaged
 * over its iterations.
 */
#include <benchmark/benchmark.h>

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/unit/TotalHurt.h"
#include "battle/unit/UnitRoleInfo.h"
#include "bench/Allocations.h"
#include "data/DataManager.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"

namespace {

// What a hit asks of the affixes on both sides, of which each trigger has so many.
void Hit(benchmark::State& state) {
  DataManager::DataAssetBundle = [](const std::string&) { return std::string(34, '\0'); };  // every table is empty
  // Declared before the fighters, so that it outlives them: their items are given its address.
  Data::AttributeEntry attribute;
  attribute.set_attribute_type(2);
  attribute.set_pram_type(1);
  EntityPlayerMain attacker, defender;
  for (auto* fighter : {&attacker, &defender}) {
    fighter->roleInfo->owner = fighter;
    auto affixes = fighter->roleInfo->EntryControl();
    affixes->SetEntity(fighter);
    // With an argument of 3 each fighter gets 4 * 3 = 12 entries. With 0 the inner loop adds none,
    // which leaves the bare cost of the four calls.
    for (int32 trigger : {5, 6, 15, 22})
      for (int64 i = 0; i < state.range(0); i++) {
        auto row = MakeShared<Data::Entry>();
        row->set_trigger_event(trigger);
        row->set_entry_type(1);
        row->set_entry_duration(-1);
        auto item = MakeShared<EntryItem>(row);
        item->attributeEntryData = &attribute;
        affixes->AddEntry(item, false);
      }
  }
  TotalHurt damage;
  damage.ValAdd(100, HurtType::FIRE_TYPE);
  const int64 before = allocations;
  for (auto _ : state) {
    defender.roleInfo->EntryControl()->OnEnityBeDamage(&attacker, damage);
    attacker.roleInfo->EntryControl()->OnHitSomeone(&defender, 1);
    attacker.roleInfo->EntryControl()->OnHurtEnd();
    defender.roleInfo->EntryControl()->OnHurtEnd();
  }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(Hit)->Arg(0)->Arg(3);

}  // namespace

BENCHMARK_MAIN();
