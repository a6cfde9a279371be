#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::SetMonsterRankRandomEntry(Handle<EntityBase> entity, int32 foeId) { NOT_BUILT; }
void BattleSceneManager::GetMonsterTag(Handle<EntityBase> entity, int32 foeID) { NOT_BUILT; }
void BattleSceneManager::SetPlayerRankRandimEntry(Handle<EntityBase> entity) { NOT_BUILT; }
void BattleSceneManager::RandomTTOBBoss(int32 seed) { NOT_BUILT; }
