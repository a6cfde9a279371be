#include "battle/flow/Pauses.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "audio/SoundManager.h"
#include "battle/action/emissions/XoqEmissionGroup.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/ActorMonsterCtrl.h"
#include "battle/skill/EnduranceTimer.h"
#include "core/TimerBehaviour.h"
#include "fx/AnimCtrl.h"
#include "fx/EffectPrefabCtrl.h"
#include "level/traps/SceneTrapCtrl.h"
#include "player/ActorCtrl.h"
#include "player/MotionState.h"
#include "ui/Holds.h"

namespace {

int32 monsterPauses = 0, heroPauses = 0, battlePauses = 0;
bool isFightPaused = false;  // by the battle's pause

// Says whether this is the first who begins or the last who ends.
bool Count(int32& pauses, bool pause) {
  pauses += pause ? 1 : -1;
  return pauses == (pause ? 1 : 0);
}

template <class Fighter>
void PauseAnimations(bool pause) {
  for (auto& entity : BattleLogicManager::Instance()->battleEntities)
    if (auto fighter = Handle<EntityBase>(entity).As<Fighter>(); fighter && fighter->m_ActorCtrl)
      if (auto animation = fighter->m_ActorCtrl->m_AnimCtrl) animation->SetIsPause(pause);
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

bool AreMonstersPaused() { return monsterPauses > 0; }
bool IsBattlePaused() { return battlePauses > 0; }

void PauseMonsters(bool pause) {
  if (!Count(monsterPauses, pause)) return;
  EnduranceTimer::isPause = TimerBehaviour::isPause = EffectPrefabCtrl::isPause = pause;
  XoqEmissionGroup::isPause = SceneTrapCtrl::IsPause = pause;
  PauseAnimations<EntityMonsterNormal>(pause);
}

void PauseFight(bool pause) {
  PauseMonsters(pause);
  if (Count(heroPauses, pause)) PauseAnimations<EntityPlayerMain>(pause);
}

void PauseBattle(bool pause) {
  HoldJoystick(pause);
  if (!Count(battlePauses, pause)) return;
  if (pause) isFightPaused = IsPausable();
  if (isFightPaused) PauseFight(pause);
  SoundManager::PauseAllBGM(pause);
  pause ? SoundManager::SetVolumeZero() : SoundManager::ResetSettingVolume();
  auto hero = AppGlobal::m_MainPlayer;
  if (!pause && hero && hero->CurrentMotionState == MotionState::WALKING) hero->ChangeMotionState(MotionState::IDLE);
}
