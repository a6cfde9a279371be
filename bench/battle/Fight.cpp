/*
 * Times one frame of battle bookkeeping: pending hurts, battle info and an update of each
 * monster's attack. Setup enters a hero and 20 monsters into the shared battle manager and starts
 * one attack for each monster. The loop then updates those same attacks again and again, without
 * advancing the world.
 */
#include <benchmark/benchmark.h>

#include "app/AppGlobal.h"
#include "battle/action/AttackEventData.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "bench/Allocations.h"
#include "data/data_monster_property.pb.h"

namespace {

constexpr size_t kMonsters = 20;

// What the battle does in every frame of a full fight in which all attack, and all miss. Around 0.1 ms.
void AttacksInAFrame(benchmark::State& state) {
  auto battle = BattleLogicManager::Instance();
  Data::MonsterProperty property;
  EntityPlayerMain hero;
  // Both vectors get their full size at once, so no element moves while the battle works with
  // references to it.
  std::vector<std::unique_ptr<EntityMonsterNormal>> monsters(kMonsters);
  std::vector<ActionAttackAreaEventData> attacks(kMonsters);
  // Gives a fighter an object and two hit areas, body and head, then lists it in the battle by
  // address. The fighter must therefore stay where it is until the battle is cleared.
  auto enter = [&](EntityBase& fighter, float x) {
    fighter.m_EntityGo = SceneObject::Create("fighter");
    fighter.m_EntityGo->SetPosition({x, 0, 0});
    for (const char* part : {"body", "head"})
      fighter.GetHitAreaDatas.push_back(
          {&fighter, SceneObject::Create(part, fighter.m_EntityGo), Vector3::up, 0.5f, part});
    battle->battleEntities.push_back(&fighter);
  };
  enter(hero, 0);
  AppGlobal::m_MainPlayer = &hero;
  for (size_t i = 0; i < kMonsters; i++) {
    monsters[i] = std::make_unique<EntityMonsterNormal>();
    monsters[i]->monsterInfo->monsterProperty = &property;
    monsters[i]->monsterInfo->Kyv2NewCamp = static_cast<Data::Camp>(2);
    // The monsters stand in a row at x = 5, 10 and so on up to 100, with the hero at 0.
    enter(*monsters[i], static_cast<float>(i + 1) * 5);
  }
  for (size_t i = 0; i < kMonsters; i++) {
    attacks[i].entity = monsters[i].get();
    attacks[i].points = {{Vector3::forward, {}, AreaType::Sphere, Vector3::one, 1},
                         {Vector3::forward, {}, AreaType::Cube, Vector3::one, 0}};
    battle->StartAttack(monsters[i].get(), attacks[i]);
  }

  const int64 before = allocations;
  for (auto _ : state) {
    battle->UpdateHurts();
    battle->UpdateBattleInfo();
    for (auto& attack : attacks) battle->UpdateAttack(attack);
  }
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
  // The manager and m_MainPlayer outlive this function, while the fighters they point to are its
  // locals. Both are emptied before those are destroyed, as the library may call the function
  // again with more iterations.
  battle->Clear();
  AppGlobal::m_MainPlayer = nullptr;
}
BENCHMARK(AttacksInAFrame);

}  // namespace

BENCHMARK_MAIN();
