#include <benchmark/benchmark.h>

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/unit/CalculationFormula.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "bench/Allocations.h"
#include "com/com_role.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_skill_hurt.pb.h"

namespace {

void Formula(benchmark::State& state) {
  const HurtAttack attack{.baseVal = 300, .level = 10, .crit = 50, .critDamage = 1500, .bonus = {0, 100, 50}};
  const HurtDefence defence{.defense = 100, .reduction = {0, 20, 20}};
  for (auto _ : state) benchmark::DoNotOptimize(CalculationFormula::CalculationHurt(attack, defence));
}
BENCHMARK(Formula);

// From the row of the attack to the monster's health. Under 2 µs.
void HitOnMonster(benchmark::State& state) {
  DataManager::DataAssetBundle = [](const std::string&) { return std::string(34, '\0'); };  // every table is empty
  Data::MonsterProperty property;
  property.set_monster_type(1);
  property.set_can_buff(true);
  Data::SkillHurt row;
  row.set_id(1);
  row.set_hurt_base(Proto::CS::EWT_Damage);
  row.set_skill_ratio(140);
  row.set_skill_ratio_type(1);
  row.set_element_resist_record(5);
  row.set_buff_add("1001,5|2002,3");

  EntityPlayerMain hero;
  EntityMonsterNormal monster;
  auto& unit = *monster.monsterInfo;
  hero.roleInfo->owner = &hero;
  hero.roleInfo->unitType = UnitType::Player;
  hero.roleInfo->RoleNetInfo().mutable_base_layer()->set_attack(300);
  unit.owner = &monster;
  unit.unitType = UnitType::Monster;
  unit.monsterProperty = &property;
  unit.RoleNetInfo().mutable_base_layer()->set_hp(1 << 30);
  unit.SetHp(unit.HpMax());

  const int64 before = allocations;
  try {
    for (auto _ : state) unit.handleBeHurt(&hero, &row, 0);
  } catch (const std::exception& failure) { state.SkipWithError(failure.what()); }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(HitOnMonster);

}  // namespace

BENCHMARK_MAIN();
