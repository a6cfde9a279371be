#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::StartBattle(int32 bid) { NOT_BUILT; }
void BattleSceneManager::CreateFoe(const std::string& name) { NOT_BUILT; }
void BattleSceneManager::BattleStartEnemyListAdd(int32 battleInfoID) { NOT_BUILT; }
void BattleSceneManager::ResetSceneData(const std::string& levelXMLPath) { NOT_BUILT; }
void BattleSceneManager::InitSceneLevel(const Data::SceneCfg& sfg) { NOT_BUILT; }
void BattleSceneManager::SetHaveBattleEntiy(bool have) { haveBattleEntiy_ = have; }
void BattleSceneManager::SetTreasureNum(int32 count) { treasureNum_ = std::clamp(count, 0, treasureNumMax); }
void BattleSceneManager::AddBattleSceneObj(uint64 sid, Handle<SceneObject> go) { NOT_BUILT; }
void BattleSceneManager::RemoveBattleSceneObj(uint64 sid) { NOT_BUILT; }
