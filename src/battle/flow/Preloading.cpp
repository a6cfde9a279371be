// Monsters whose models are loaded before the first battle. They wait unseen until one of their kind is to come.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/flow/BattleSceneManager.h"
#include "features/session/NetworkMonsterServer.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"

void BattleSceneManager::SetMonstersPreloaded() {
  isMonsterPreloading_ = false;
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Monster_Preload_Finish, {});
}

// In a relay room nobody waits: the host makes them for everybody.
void BattleSceneManager::PreloadEntityMonsters(const std::vector<int32>& monstersID, Action<> preloadFinish) {
  auto finish = [this, preloadFinish] {
    SetMonstersPreloaded();
    preloadFinish();
  };
  if (AppGlobal::isInPvp && AppGlobal::isServer())
    for (int32 id : monstersID) NetworkMonsterServer::Make({.monsterId = id});
  if (AppGlobal::isInPvp || monstersID.empty()) return finish();
  auto pending = std::make_shared<size_t>(monstersID.size());
  for (int32 id : monstersID) {
    auto monster = AppGlobal::ActiveGameWrold->Make<EntityMonsterNormal>();
    monster->Preload();
    monster->mInitCB = {this, [pending, finish](Handle<SceneObject>, Handle<Object>) {
                          if (--*pending == 0) finish();
                        }};
    monster->CreateActualModel(id);
  }
}
