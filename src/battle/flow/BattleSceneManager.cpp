#include "battle/flow/BattleSceneManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/XmlFSMData.h"
#include "data/DataManager.h"

void BattleSceneManager::Start() {
  PauseGame = false;
  IsHeroCameraEnable = true;
}

void BattleSceneManager::OnDestroy() { AppGlobal::IsCheckFightingArea = false; }

void BattleSceneManager::ClearData() {
  BehaviorSingleton::ClearData();
  IsHeroCameraEnable = true;
  dieMonster_.clear();
  foeDic.clear();
  enemyList.clear();
}

void BattleSceneManager::Update() {
  BattleLogicManager::Instance()->UpdateHurts();
  BattleLogicManager::Instance()->UpdateBattleInfo();
  DataManager::Instance()->mXmlFSMData()->mFsmEvents.CheckResetGlobalTimerVal();
}

bool BattleSceneManager::CheckFightEntiy() { return BattleLogicManager::Instance()->CheckFightEntiy(); }

Routine BattleSceneManager::CheckFriendEntryPos() {
  AWAIT(NextFrame());
  BattleLogicManager::Instance()->PosFriendEntry(AppGlobal::m_MainPlayer);
}
