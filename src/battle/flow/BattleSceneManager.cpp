#include "battle/flow/BattleSceneManager.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/mind/XmlFSMData.h"
#include "data/DataManager.h"

void BattleSceneManager::OnLevelStart() {
  BattleLogicManager::Instance()->ResumeFighting();
  IsInLevel = true;
}

void BattleSceneManager::Update() {
  BattleLogicManager::Instance()->UpdateHurts();
  BattleLogicManager::Instance()->UpdateBattleInfo();
  DataManager::Instance()->mXmlFSMData()->mFsmEvents.CheckResetGlobalTimerVal();
}

Routine BattleSceneManager::CheckFriendEntryPos() {
  AWAIT(NextFrame());
  BattleLogicManager::Instance()->PosFriendEntry(AppGlobal::m_MainPlayer);
}
