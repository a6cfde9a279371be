#include "battle/flow/BattleSceneManager.h"

#include "battle/flow/BattleLogicManager.h"

void BattleSceneManager::Update() {
  BattleLogicManager::Instance()->UpdateHurts();
  BattleLogicManager::Instance()->UpdateBattleInfo();
}
