#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::SetCamereFOV(float fov, bool isDirect) { NOT_SHOWN; }
void BattleSceneManager::ShowHideObject(const std::string& param, Handle<EntityBase> entity, bool show) { NOT_SHOWN; }
void BattleSceneManager::InitHeighChaosLevel() { NOT_SHOWN; }
void BattleSceneManager::AddWaterRipper(Handle<EntityBase> entity) { NOT_SHOWN; }
void BattleSceneManager::ReleaseWaterRipper(Handle<EntityBase> entity) { NOT_SHOWN; }
void BattleSceneManager::EnableGravity(bool isEnable) { NOT_BUILT; }
void BattleSceneManager::AddCurrentStatus(NoGravityStatus status) { NOT_BUILT; }
void BattleSceneManager::RemoveCurrentStatus(NoGravityStatus status) { NOT_BUILT; }
void BattleSceneManager::CheckGravity() { NOT_BUILT; }
