/*
 * Counts who wants which kind of pause, and acts only when the first one begins or the last one
 * ends. Pauses of the player alone go through CheckIfAlone to PauseBattle, which passes on to
 * PauseFight where the state allows it; ApplyPauses then puts the sum of all counters into effect.
 * The counters are shared by the whole program, so each call with true needs exactly one with
 * false.
 */
#include "battle/flow/Pauses.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/EnduranceTimer.h"
#include "core/TimerBehaviour.h"
#include "features/rooms/GameNetPortal.h"
#include "fx/EffectPrefabCtrl.h"
#include "player/MotionState.h"
#include "ui/Holds.h"

namespace {

int32 monsterPauses = 0, heroPauses = 0, battlePauses = 0, ownPauses = 0, ownStops = 0, ends = 0;
bool isFightPaused = false;  // by the battle's pause

// Says whether this is the first who begins or the last who ends.
bool Count(int32& pauses, bool pause) {
  pauses += pause ? 1 : -1;
  return pauses == (pause ? 1 : 0);
}

// Everything is resumed first and then paused anew, so that heroes move again when their pause
// ends but that of the monsters lasts. The flags are cleared after the pause, or it would stop
// timers and effects after the result.
void ApplyPauses() {
  auto fight = BattleLogicManager::Instance();
  fight->ResumeFighting();
  if (heroPauses > 0)
    fight->PauseFighting();
  else if (monsterPauses + ends > 0)
    fight->PauseMonster();
  if (ends > 0) EnduranceTimer::isPause = TimerBehaviour::isPause = EffectPrefabCtrl::isPause = false;
  ApplyTimerScale();
}

// States in which a pause stops the fight itself.
bool IsPausable() {
  switch (GameAppStateManager::GetCurrentWorldState()) {
    case GameAppState::BattlePVE:
    case GameAppState::BattlePVP:
    case GameAppState::BattleGVG:
    case GameAppState::BattleCOGOffline: return true;
    default: return false;
  }
}

}  // namespace

bool AreMonstersPaused() { return monsterPauses + heroPauses + ends > 0; }
bool AreStatesPaused() { return ends == 0 && AreMonstersPaused(); }
bool IsBattlePaused() { return battlePauses > 0; }

void PauseMonsters(bool pause) {
  if (Count(monsterPauses, pause)) ApplyPauses();
}

void PauseFight(bool pause) {
  if (Count(heroPauses, pause)) ApplyPauses();
}

void EndFight(bool ended) {
  if (Count(ends, ended)) ApplyPauses();
}

void PauseBattle(bool pause) {
  HoldJoystick(pause);
  if (!Count(battlePauses, pause)) return;
  // Remembered until the pause ends, because the state may have changed by then and the count in
  // PauseFight would no longer balance.
  if (pause) isFightPaused = IsPausable();
  if (isFightPaused) PauseFight(pause);
  SoundManager::PauseAllBGM(pause);
  pause ? SoundManager::SetVolumeZero() : SoundManager::ResetSettingVolume();
  auto hero = AppGlobal::m_MainPlayer;
  if (!pause && hero && hero->CurrentMotionState == MotionState::WALKING) hero->ChangeMotionState(MotionState::IDLE);
}

// ---- Alone, or with others

// A duel without the other is over, and the way home takes time.
bool HasCompany() {
  return GameAppStateManager::IsIn(GameAppState::BattlePVP) ||
         (AppGlobal::isInPvp && GameNetPortal::Instance()->ConnectPlayerDic.size() > 1);
}

void CheckIfAlone() {
  static bool isPaused = false, isStopped = false;
  const bool isAlone = !HasCompany() || AppGlobal::IsPlayerLoading;  // a friend who was called comes later
  const bool pause = isAlone && ownPauses > 0, stop = isAlone && ownStops > 0;
  // Only a change is passed on. If company arrives while ownPauses is 2, PauseBattle(false) is
  // called once, and true again when the others have gone.
  if (std::exchange(isPaused, pause) != pause) PauseBattle(pause);
  if (std::exchange(isStopped, stop) != stop) StopTime(stop);
}

void PauseBattleAlone(bool pause) {
  ownPauses += pause ? 1 : -1;
  CheckIfAlone();
}
void StopTimeAlone(bool stop) {
  ownStops += stop ? 1 : -1;
  CheckIfAlone();
}
void PauseAlone(bool pause) {
  PauseBattleAlone(pause);
  StopTimeAlone(pause);
}
