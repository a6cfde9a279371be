#include "battle/flow/BattleSceneManager.h"

void BattleSceneManager::CreateM(ImageBirth birth) { NOT_BUILT; }
Routine BattleSceneManager::CreateMonsterLuanru(ImageBirth birth) { NOT_BUILT; }
void BattleSceneManager::CreatImage(Shared<Proto::CS::OtherRoleInfoRes> otherRoleInfoRes, int32 IsSwitch,
                                    float hpPercent) {
  NOT_BUILT;
}
void BattleSceneManager::CreateGuildPlunder(uint64 role_id, Handle<SceneObject> pos) { NOT_BUILT; }
Handle<SceneObject> BattleSceneManager::GetRandomTransformAroundPlayer() { NOT_BUILT; }
