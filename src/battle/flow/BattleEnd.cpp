#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::FinishBattleWithSendEvent(Handle<EntityMonsterNormal> killed, int32 groupId) { NOT_BUILT; }
void BattleSceneManager::FinishBattle() { NOT_BUILT; }

void BattleSceneManager::CheckFriendState() { NOT_BUILT; }
void BattleSceneManager::SetHandbookDrop(const Proto::Com::InstanceDropItem& item) { NOT_BUILT; }
