#include "data/DataManager.h"

#include "features/items/ItemShowVo.h"

Ptr<Data::DataPVPFunction> DataManager::GetPVPFuction(int32 roleId, int32 style, int32 breakState) { NOT_BUILT; }
Ptr<Data::PvpRule> DataManager::GetPVPRuleByRule(const std::string& rule) { NOT_BUILT; }
Map<int32, Rows<Data::PvpRule>> DataManager::GetPVPRuleStartTime() { NOT_BUILT; }
int32 DataManager::GetPVPRuleRandonBuffID(Ptr<Data::PvpRule> rule) { NOT_BUILT; }
int32 DataManager::GetPVPRandomTime(int32 id) { NOT_BUILT; }
int32 DataManager::GetPVPRandomScence(int32 id) { NOT_BUILT; }
std::string DataManager::GetPVPRandomMonsterPos(int32 id) { NOT_BUILT; }
Ptr<Data::PVPRank> DataManager::GetPVPRank(int32 rank, int32 level) { NOT_BUILT; }
Ptr<Data::PVPRank> DataManager::GetPVPCurRank(int32 rank, int32 level) { NOT_BUILT; }
Ptr<Data::PVPRank> DataManager::GetPVPRankByRankId(int32 rankId) { NOT_BUILT; }
Ptr<Data::PVPRank> DataManager::GetPVPNextRank(int32 rank, int32 level) { NOT_BUILT; }
Ptr<Data::PVPRank> DataManager::GetNextRewardList(int32 rank, int32 level) { NOT_BUILT; }
Ptr<Data::RankStage> DataManager::GetRankStageById(int32 id) { NOT_BUILT; }
const Rows<Data::RankStage>& DataManager::GetRankStageAll() { NOT_BUILT; }
Ptr<Data::RankStage> DataManager::GetRankStageByLevel(int32 level, int32 topLevel) { NOT_BUILT; }
Rows<Data::RankStage> DataManager::GetRankStageByLevels(int32 level, int32 topLevel) { NOT_BUILT; }
Ptr<Data::WarriorTrial> DataManager::GetTTOBWarriorDataById(int32 id, int32 difficulty, int32 worldDifficulty) {
  NOT_BUILT;
}
Rows<Data::WarriorTrial> DataManager::GetTTOBWarriorDatasByDiff(int32 difficulty, int32 worldDifficulty) { NOT_BUILT; }
int32 DataManager::GetTTOBLastOrder(int32 difficulty) { NOT_BUILT; }
int32 DataManager::GetTTOBMonsterLevelByOrder(int32 order, int32 difficulty, int32 worldDifficulty) { NOT_BUILT; }
int32 DataManager::GetTTOBWarriorMaxDiff(int32 difficultyMode) { NOT_BUILT; }
Ptr<Data::WarriorTrialRandom> DataManager::GetTTOBLevelConf(int32 id) { NOT_BUILT; }
Ptr<Data::WarriorTrialBuff> DataManager::GetTTOBBuffInfo(int32 id) { NOT_BUILT; }
Ptr<Data::WarriorTrialShop> DataManager::GetTTOBShopInfo(int32 id) { NOT_BUILT; }
Map<int32, Ptr<Data::WarriorTrialBuff>> DataManager::GetTTOBShopBuffs(Ptr<Data::WarriorTrialShop> shop, int32 add) {
  NOT_BUILT;
}
int32 DataManager::GetAllrandomNum(const std::vector<std::pair<int32, int32>>& buffs) { NOT_BUILT; }
std::vector<ItemShowVo> DataManager::GetTTOBCurLevelAwardListByOrder(int32 order, int32 difficulty) { NOT_BUILT; }
Ptr<Data::WarriorTrialBattlearea> DataManager::GetWarriorTrialBattlearea(int32 id) { NOT_BUILT; }
Rows<Data::WarriorTrialBossRandom>& DataManager::GetTTOBBossByDiff(Rows<Data::WarriorTrialBossRandom>& bosses,
                                                                   int32 difficulty, int32 seed) {
  NOT_BUILT;
}
Rows<Data::WarriorTrialBossRandom> DataManager::GetWarriorTrialBossRandom(int32 groupId) { NOT_BUILT; }
Rows<Data::WarriorTrialBossRandom> DataManager::GetWarriorTrialBossRandom(Rows<Data::WarriorTrialBossRandom>& pool,
                                                                          int32& index, int32 count, int32 seed,
                                                                          int32 difficulty) {
  NOT_BUILT;
}
int32 DataManager::GetWarriorTrialBossRandomAllWeight(const Rows<Data::WarriorTrialBossRandom>& bosses) { NOT_BUILT; }
void DataManager::RandomBoss(Rows<Data::WarriorTrialBossRandom>& drawn, int32 seed,
                             const Rows<Data::WarriorTrialBossRandom>& bosses) {
  NOT_BUILT;
}
Ptr<Data::WarriorTrialScore> DataManager::GetWarriorTrialScore(int32 difficulty, int32 worldDifficulty) { NOT_BUILT; }
std::vector<std::tuple<int32, int32, int32>> DataManager::GetWarriorTrialScore() { NOT_BUILT; }
std::tuple<int32, int32, int32> DataManager::GetWarriorTrialScoreLevelRang(int32 worldDifficulty) { NOT_BUILT; }
bool DataManager::IsTTOBCreatRoom(Ptr<Data::WarriorTrialScore> score, int32 roleLevel, int32 roleTopLevel) {
  NOT_BUILT;
}
Ptr<Data::WarriorTrialScoreRank> DataManager::GetWarriorTrialScoreRank(int32 score) { NOT_BUILT; }
Ptr<Data::WarriorTrialRank> DataManager::GetWarriorTrialRank(int32 rank) { NOT_BUILT; }
