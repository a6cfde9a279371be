#include "battle/flow/BattleSceneManager.h"

#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/XmlFSMData.h"
#include "data/DataManager.h"

void BattleSceneManager::Update() {
  BattleLogicManager::Instance()->UpdateHurts();
  BattleLogicManager::Instance()->UpdateBattleInfo();
  DataManager::Instance()->mXmlFSMData()->mFsmEvents.CheckResetGlobalTimerVal();
}
