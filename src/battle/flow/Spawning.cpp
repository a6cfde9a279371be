#include "battle/flow/BattleSceneManager.h"

Routine BattleSceneManager::CreateMonster(MonsterOrder order) { NOT_BUILT; }
Routine BattleSceneManager::_CreateMonster(MonsterBirth birth) { NOT_BUILT; }
void BattleSceneManager::LoadMonsterSuccess(const MonsterBirth& birth, Handle<EntityMonsterNormal> monster) {
  NOT_BUILT;
}
void BattleSceneManager::LoadNetMonsterSuccess(const MonsterBirth& birth, Handle<EntityMonsterNormal> monster) {
  NOT_BUILT;
}
void BattleSceneManager::CreateFoe2(int32 type, int32 foeid, Handle<EntityBase> entity) { NOT_BUILT; }
void BattleSceneManager::CreateTrialRoomFoe(int32 foeid) { NOT_BUILT; }
void BattleSceneManager::CreatePVPMonsterByMonsteID(int32 monsterID, int32 refreshGroupID, float delay) { NOT_BUILT; }
void BattleSceneManager::AbyssGraveCreateFoe(int32 foeid, Handle<SceneObject> place, Data::Camp camp,
                                             int32 Monster_Level, int32 SacrificeSavior) {
  NOT_BUILT;
}
void BattleSceneManager::ChaosGraveCreateFoe(int32 foeId, Handle<SceneObject> place, Data::Camp camp,
                                             int32 instanLevel) {
  NOT_BUILT;
}
void BattleSceneManager::CreateFoeTgEmission(int32 foeid, int32 monsterNum, int32 maxCount, Handle<EntityBase> entity,
                                             Handle<SceneObject> emissionPos, Data::Camp camp) {
  NOT_BUILT;
}
void BattleSceneManager::CheckNestPlayEmission(Handle<EntityMonsterNormal> monster) { NOT_BUILT; }
Routine BattleSceneManager::CheckHasEntity(Vector3 pos) { NOT_BUILT; }
