/*
 * Times a hit at three depths: the damage formula alone, a player's hit on a monster, and a hit on
 * the hero with effects and sound. The last two build their fighters by hand, feed DataManager
 * from Tables and then call BeHitted in a loop. Every tenth hit the world advances with the clock
 * stopped, so leftovers of the hits don't pile up. A run that throws or does no damage is reported
 * as an error instead of a time.
 */
#include <benchmark/benchmark.h>

#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/buffs/BuffController.h"
#include "battle/unit/CalculationFormula.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "battle/unit/UnitRoleInfo.h"
#include "bench/Allocations.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/data_monster_property.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "engine/scene/World.h"
#include "fx/materials/MaterialChangeCtrl.h"
#include "net/NetDataMgr.h"
#include "player/ActorCtrl.h"
#include "player/moves/RootMotioinHandler.h"

namespace {

// All tables are empty but for one row: ratings of 100 percent for any level.
std::optional<std::string> Tables(const std::string& asset) {
  if (asset.find("/battle_rating.") == std::string::npos) return std::string(34, '\0');
  // The length 9 is given because the text holds a zero byte, at which a string made from a plain
  // literal would end.
  return std::string(33, '\0') + std::string("\1\0\6\x10\x64\x18\x64\x20\x64", 9);
}

void Formula(benchmark::State& state) {
  const HurtAttack attack{.baseVal = 300, .level = 10, .crit = 50, .critDamage = 1500, .bonus = {0, 100, 50}};
  const HurtDefence defence{.defense = 100, .reduction = {0, 20, 20}};
  // The result isn't needed. It is handed to DoNotOptimize so that the compiler can't drop the
  // call.
  for (auto _ : state) benchmark::DoNotOptimize(CalculationFormula::CalculationHurt(attack, defence));
}
BENCHMARK(Formula);

// From the row of the attack to the monster's health, with buffs and a shield that breaks. Under 2 µs.
void HitOnMonster(benchmark::State& state) {
  DataManager::DataAssetBundle = Tables;
  // Messages that nobody listens to end in this empty handler.
  MessageDispatcher<MsgConst>::SetMessageNotHandled([](const Message<MsgConst>&) {});
  Data::MonsterProperty property;
  property.set_monster_type(1);
  property.set_can_buff(true);
  Data::SkillHurt row;
  row.set_id(1);
  row.set_hurt_base(Proto::CS::EWT_Damage);
  row.set_skill_ratio(140);
  row.set_skill_ratio_type(static_cast<int32>(HurtType::FIRE_TYPE));
  row.set_element_resist_record(5);
  row.set_buff_add("1001,5|2002,3");

  EntityPlayerMain hero;
  EntityMonsterNormal monster;
  auto& unit = *monster.monsterInfo;
  // The unit is linked to its fighter by hand, for the monster below as well as here.
  hero.roleInfo->owner = &hero;
  hero.roleInfo->unitType = UnitType::Player;
  hero.roleInfo->RoleNetInfo().mutable_base_layer()->set_attack(300);
  monster.m_EntityGo = SceneObject::Create("monster");
  // The components are added and linked one by one, since no model is loaded that would bring
  // them. The controller comes first because the other two are added through it.
  monster.m_ActorCtrl = monster.m_EntityGo->Add<ActorMonsterCtrl>();
  monster.m_ActorCtrl->buffController = monster.m_ActorCtrl->Add<BuffController>();
  monster.m_ActorCtrl->materialChangeCtrl = monster.m_ActorCtrl->Add<MaterialChangeCtrl>();
  unit.owner = &monster;
  unit.unitType = UnitType::Monster;
  unit.monsterProperty = &property;
  // About 1.07 billion health, set before HpMax is read, so that the monster lasts for a long run.
  // At 1000 a hit it would take over a million hits.
  unit.RoleNetInfo().mutable_base_layer()->set_hp(1 << 30);
  unit.SetHp(unit.HpMax());
  unit.Kyv2NewCamp = static_cast<Data::Camp>(2);
  monster.mGlobalStrValue[EntityAIBase::Fight] = "2";

  const int64 before = allocations;
  try {
    for (int32 hits = 1; auto _ : state) {
      // Set anew before every hit. Otherwise just the first iterations would meet a shield, and
      // the rest would time a shorter path.
      unit.SetShieldCountAndValue(10, ELEMENT_RESIST_TYPE::FIRE);
      monster.BeHitted(&hero, &row, Vector3::zero, false, 0, false);
      // Nine of ten hits end here. Stopping and starting the clock has a cost of its own, so it is
      // done once in ten hits: with hits at 10 the remainder is 0 and the world advances.
      if (hits++ % 10) continue;
      state.PauseTiming();
      // Only the clock is paused. What this frame allocates still goes into the allocations
      // counter.
      World::Advance(0.02f);  // timers of the hits leave with the frame
      state.ResumeTiming();
    }
  } catch (const std::exception& failure) { state.SkipWithError(failure.what()); }
  // A hit that is turned away early would look very fast. This makes such a run fail rather than
  // report a good time.
  if (unit.realHurt < 1) state.SkipWithError("the hits do no damage");
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(HitOnMonster);

// The whole road of a monster's blow, to the number on the screen.
void HitOnHero(benchmark::State& state) {
  DataManager::DataAssetBundle = Tables;
  MessageDispatcher<MsgConst>::SetMessageNotHandled([](const Message<MsgConst>&) {});
  Data::SkillHurt row;
  row.set_id(1);
  row.set_hurt_base(Proto::CS::EWT_Damage);
  row.set_skill_ratio(140);
  row.set_skill_ratio_type(1);
  row.set_effect_name("hit01_eff,hit02_eff");
  row.set_sound_name("hit01");

  EntityPlayerMain hero;
  hero.m_EntityGo = SceneObject::Create("hero");
  hero.m_ActorCtrl = hero.m_EntityGo->Add<ActorCtrl>();
  hero.m_ActorCtrl->mRootMotionCtrl = hero.m_ActorCtrl->Add<RootMotioinHandler>();
  hero.m_ActorCtrl->materialChangeCtrl = hero.m_ActorCtrl->Add<MaterialChangeCtrl>();
  // A reference to the hero's own info, so realHurt, read after the loop, tells what the BeHitted
  // calls did to the hero.
  UnitRoleInfo& unit = *hero.roleInfo;
  unit.PvpReduction = 100;
  unit.owner = &hero;
  unit.unitType = UnitType::Player;
  // As with the monster, the base layer is filled before HpMax is read, and with enough health for
  // a long run.
  unit.RoleNetInfo().mutable_base_layer()->set_hp(1 << 30);
  unit.SetHp(unit.HpMax());

  EntityPlayerMain other;  // a monster's would also be weighed by the instance's level
  other.m_EntityGo = SceneObject::Create("other");
  other.roleInfo->owner = &other;
  other.roleInfo->unitType = UnitType::Player;
  other.roleInfo->Kyv2NewCamp = static_cast<Data::Camp>(2);
  other.roleInfo->RoleNetInfo().mutable_base_layer()->set_attack(300);

  const int64 before = allocations;
  try {
    for (int32 hits = 1; auto _ : state) {
      hero.BeHitted(&other, &row, Vector3::zero, true, 0, false);
      // The same rhythm as for the monster: hits 10, 20, 30 and so on are followed by an untimed
      // frame.
      if (hits++ % 10) continue;
      state.PauseTiming();
      World::Advance(0.02f);  // timers of the hits leave with the frame
      state.ResumeTiming();
    }
  } catch (const std::exception& failure) { state.SkipWithError(failure.what()); }
  if (unit.realHurt < 1) state.SkipWithError("the hits do no damage");
  state.counters["allocations"] =
      benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(HitOnHero);

}  // namespace

BENCHMARK_MAIN();
