#include "data/DataManager.h"

Ptr<Data::MultiplayerBoss> DataManager::GetMultiplayerBossByLevelId(int32 levelId) { NOT_BUILT; }
Ptr<Data::MultiplayerNest> DataManager::GetMultiplayerNestByInstId(int32 nestId) { NOT_BUILT; }
Ptr<Data::MultiplayerNest> DataManager::GetMultiplayerNestByModeDiff(int32 mode, int32 difficulty, int32 hardMode) {
  NOT_BUILT;
}
int32 DataManager::GetMultiplayerNestIdByModeDiff(int32 mode, int32 difficulty, int32 hardMode) { NOT_BUILT; }
Ptr<Data::MultiplayerNest> DataManager::GetMultiplayNestByMaxDiff(int32 mode, int32 hardMode) { NOT_BUILT; }
std::vector<int32> DataManager::GetMultiplayNestDiffList(int32 mode, int32 hardMode) { NOT_BUILT; }
Rows<Data::MultiplayerNest> DataManager::GetMultiplayNestByMode(int32 mode, int32 hardMode) { NOT_BUILT; }
std::vector<int32> DataManager::GetAllTeamBattleType() { NOT_BUILT; }
std::string DataManager::GetNestBossTagModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType) { NOT_BUILT; }
std::string DataManager::GetNestPlayerTagModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType) { NOT_BUILT; }
int32 DataManager::GetNestFeatureModeByType(Ptr<Data::MultiplayerBoss> boss, int32 nestType) { NOT_BUILT; }
int32 DataManager::GetMultiplayNestMaxNumByDiff(int32 difficulty) { NOT_BUILT; }
int32 DataManager::GetMultiplayNestRecommondFightForceByDiff(int32 difficulty) { NOT_BUILT; }
int32 DataManager::GetMultiplayNestRewardMaxCount(TeamBattleInstType type) { NOT_BUILT; }
Ptr<Data::Score> DataManager::GetScoreData(int32 type, int32 monsterLevel) { NOT_BUILT; }
Ptr<Data::EndlessCloister> DataManager::GetFloorInfo(int32 floor, EndlessType type) { NOT_BUILT; }
int32 DataManager::GetFloorCount(EndlessType type) { NOT_BUILT; }
bool DataManager::IsFloorHasMesteryRoom(int32 floor) { NOT_BUILT; }
bool DataManager::IsCurrentFloorHasMesteryRoom() { NOT_BUILT; }
Ptr<Data::GreedMonsterScore> DataManager::GetGreedMonsterScoreByMonsterId(int32 monsterId) { NOT_BUILT; }
int32 DataManager::GetGreedScoreByMonsterId(int32 monsterId) { NOT_BUILT; }
Ptr<Data::GreedBorderAward> DataManager::GetGreedBorderAwardByLevelId(int32 levelId) { NOT_BUILT; }
int32 DataManager::GetGreedBorderInst() { NOT_BUILT; }
Ptr<Data::Abyss> DataManager::GetAbyssBydifficlut(int32 difficulty) { NOT_BUILT; }
Ptr<Data::AbyssMonsterGroup> DataManager::GetAbyssMonsterGroupByid(int32 id) { NOT_BUILT; }
Ptr<Data::CampInfo> DataManager::GetCampInfoByCamp(int32 camp) { NOT_BUILT; }
const Rows<Data::CampInfo>& DataManager::GetBaseCampInfoList() { NOT_BUILT; }
std::string DataManager::GetCampNameByCamp(int32 camp) { NOT_BUILT; }
Ptr<Data::CampAddtion> DataManager::GetCampAddtionBycampid(int32 camp) { NOT_BUILT; }
Ptr<Data::CampLevel> DataManager::GetCampLevelByCamp(int32 camp, int32 level) { NOT_BUILT; }
const Rows<Data::CampLevel>& DataManager::GetCampLevelList() { NOT_BUILT; }
Ptr<Data::WorldbossActivity> DataManager::GetWorldBossActivityByID(int32 id) { NOT_BUILT; }
Ptr<Data::WorldbossProperty> DataManager::GetWorldBossPropertyByLevel(int32 monsterLevel) { NOT_BUILT; }
Ptr<Data::ShipDamageStreng> DataManager::GetWorldBossShipDamageStrengByLevel(int32 level) { NOT_BUILT; }
int32 DataManager::GetWorldBossShipDamageStrengMaxLV() { NOT_BUILT; }
Ptr<Data::DefBoss> DataManager::GetDefBossInfoByLevelId(int32 levelId) { NOT_BUILT; }
Ptr<Data::Chaos> DataManager::GetChaosByID(int32 id) { NOT_BUILT; }
Ptr<Data::PlayerShip> DataManager::GetPlayerShip(int32 id, int32 level) { NOT_BUILT; }
Ptr<Data::ShipWeapon> DataManager::GetShipWeapon(int32 id, int32 level) { NOT_BUILT; }
Rows<Data::TombbellController> DataManager::GetTombbellController(int32 instanceId, int32 difficulty) { NOT_BUILT; }
Ptr<Data::TombbellController> DataManager::GetTombbellController(int32 instanceId, int32 difficulty,
                                                                 const std::string& prefabName) {
  NOT_BUILT;
}
std::string DataManager::GetInstanceGlobalValue(InstanceRankGlobalType type, const std::string& otherwise) {
  NOT_BUILT;
}
int32 DataManager::GetLOLTime() { NOT_BUILT; }
void DataManager::CalcMesteryRoomCount() { NOT_BUILT; }
