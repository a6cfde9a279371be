// Slow motion, in which one hero goes on at full speed.
#include "battle/flow/WitchTime.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/flow/BattleSceneManager.h"
#include "battle/flow/Pauses.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TimerBehaviour.h"
#include "engine/scene/Time.h"
#include "fx/EffectPrefabCtrl.h"

namespace {

constexpr const char* kTimer = "WitchTime";
constexpr float kTick = 0.1f;  // s of real time

void SetRealTime(Handle<EntityBase> entity, bool isReal) {
  if (entity && entity->m_EntityGo) SetRealTime(*entity->m_EntityGo, isReal);
}

void End() {
  TimerBehaviour::Instance()->RemoveTimer(kTimer);
  AppGlobal::SetTimerScale(1);
}

Handle<EntityBase> quick;  // who goes on at full speed

// There is one slow motion at a time: before the next one begins, what the last one has slowed down or sped up goes on
// as usual.
void MakeWayFor(Handle<EntityBase> hero) {
  const auto before = std::exchange(quick, hero);
  if (!TimerBehaviour::Instance()->IsExecuting(kTimer)) return;
  End();
  BattleLogicManager::Instance()->SetAllEnemyAnimScaleTime(1);
  if (!before || before == hero) return;
  before->GetUnitInfo()->Un_deltatime = 0;
  before->GetUnitInfo()->Un_deltatime_Size = 1;
  SetRealTime(before, false);
}

// While a lesson, a talk or a warning stops time, the hero stands, too. What is left of it comes afterwards.
void Tick(Handle<EntityBase> entity) {
  if (!AppGlobal::m_MainPlayer) return End();
  UnitBaseInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  if (Time::timeScale == 0 && hero.Un_deltatime_Size > 0) return SetRealTime(entity, false);
  hero.Un_deltatime -= kTick;
  const bool goesOn = hero.Un_deltatime > 0;
  if (!goesOn) {
    hero.Un_deltatime = 0;
    hero.Un_deltatime_Size = 1;
    End();
  } else {
    AppGlobal::SetTimerScale(hero.Un_deltatime_Size);
  }
  SetRealTime(entity, goesOn);  // with the effects that have come since
}

}  // namespace

void BattleSceneManager::WitchTime(Handle<EntityBase> entity, float scale, float seconds) {
  const auto player = entity.As<EntityPlayerMain>();
  if (!player) return;
  if (HasCompany()) return SlowEnemies(player, scale, seconds);  // time is everybody's
  if (entity != AppGlobal::m_MainPlayer) return;
  MakeWayFor(entity);
  UnitBaseInfo& hero = *AppGlobal::m_MainPlayer->roleInfo;
  hero.Un_deltatime_Size = scale;
  hero.Un_deltatime = seconds;
  AppGlobal::SetTimerScale(scale);
  SetRealTime(entity, true);
  TimerBehaviour::Instance()->StartTimer(
      0, kTick, std::numeric_limits<int32>::max(), [entity] { Tick(entity); }, nullptr, true, kTimer);
}

// ---- Only the enemies are slow

static void TickEnemies(Handle<EntityPlayerMain> hero) {
  if (Time::timeScale == 0) return SetRealTime(hero, false);
  const float left = hero ? hero->roleInfo->Un_deltatime - kTick : 0;
  const bool goesOn = left > 0;
  if (hero) {
    hero->roleInfo->Un_deltatime = goesOn ? left : 0;
    if (!goesOn) hero->roleInfo->Un_deltatime_Size = 1;
  }
  BattleLogicManager::Instance()->SetAllEnemyAnimScaleTime(goesOn ? hero->roleInfo->Un_deltatime_Size : 1);
  SetRealTime(hero, goesOn);
  if (!goesOn) TimerBehaviour::Instance()->RemoveTimer(kTimer);
}

void SlowEnemies(Handle<EntityPlayerMain> hero, float scale, float seconds) {
  MakeWayFor(hero);
  hero->roleInfo->Un_deltatime_Size = scale;
  hero->roleInfo->Un_deltatime = seconds;
  BattleLogicManager::Instance()->SetAllEnemyAnimScaleTime(scale);
  SetRealTime(hero, true);
  TimerBehaviour::Instance()->StartTimer(
      0, kTick, std::numeric_limits<int32>::max(), [hero] { TickEnemies(hero); }, nullptr, true, kTimer);
}
