#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::OnExitBattle() { NOT_BUILT; }
void BattleSceneManager::OnInstanceQuitRes() { NOT_BUILT; }
void BattleSceneManager::OnInstanceTryAgain() { NOT_BUILT; }
void BattleSceneManager::PVEArenaInstanceQuit() { NOT_BUILT; }
void BattleSceneManager::OnLevelStart() { NOT_BUILT; }
void BattleSceneManager::OnLevelEnd() { NOT_BUILT; }
void BattleSceneManager::OnPauseBattle() { NOT_BUILT; }
void BattleSceneManager::OnResumeBattle() { NOT_BUILT; }
void BattleSceneManager::OnCOGModeHeroDie() { NOT_BUILT; }
void BattleSceneManager::OnECPVEResult() { NOT_BUILT; }
