#include "data/DataManager.h"

Shared<Data::InstanceDiffpram> DataManager::GetInstanceDiffparm(int32 topLevel, int32 instanceLevel, int32 difficulty,
                                                                int32 rank) {
  NOT_BUILT;
}
bool DataManager::isInstRankLevel(int32 levelId) { NOT_BUILT; }
Ptr<Data::InstanceRank> DataManager::GetInstRankByIdByDiffByRank(int32 levelId, int32 difficulty, int32 rank) {
  NOT_BUILT;
}
int32 DataManager::GetInstBattleLevelByIdByDiff(int32 levelId, int32 difficulty, int32 rank) { NOT_BUILT; }
int32 DataManager::getInstanceRankSeed(int32 level, int32 difficulty, int32 rank) { NOT_BUILT; }
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(int32 levelId, int32 difficulty, int32 rank,
                                                                    int32 seed) {
  NOT_BUILT;
}
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(Ptr<Data::InstanceRank> row, int32 seed) {
  NOT_BUILT;
}
Shared<InstanceRankMonsterInfo> DataManager::GetInstRankMonsterInfo(Ptr<Data::WarriorTrialBossRandom> row,
                                                                    Ptr<Data::WarriorTrial> trial, int32 seed) {
  NOT_BUILT;
}
Shared<InstanceRankMonsterInfo> DataManager::GetMultiplayerNestEntry(Ptr<Data::MultiplayerBoss> row, int32 type,
                                                                     int32 seed) {
  NOT_BUILT;
}
void DataManager::InitDicRank() { NOT_BUILT; }
