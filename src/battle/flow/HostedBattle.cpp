// A battle that becomes one of a relay room while it runs.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "content/ResourceManager.h"
#include "features/session/NetworkInstanceRankServer.h"
#include "features/session/NetworkMonsterServer.h"

namespace {

Handle<SceneObject> NetworkTemplate(const char* name) {
  return ResourceManager::Instance()->Load(name).As<SceneObject>();
}

void GiveNetObject(Handle<EntityMonsterNormal> monster) {
  const auto place = monster->GetTransform();
  const auto object = NetworkTemplate("NetworkMonster")->Copy(place->Position(), place->Rotation());
  if (auto relay = object->Get<NetworkMonsterServer>()) {
    const UnitMonsterInfo& info = *monster->monsterInfo;
    monster->m_NetworkMonsterServer = relay;
    relay->SetEntityPlayer(monster);
    relay->EntityMonsterShowCount = 1;
    relay->SetEntityId({info.refreshGroup, info.property_id, 1, info.BloodEnable, info.fourattribute,
                        static_cast<int32>(monster->monsterCreateType), monster->SacrificeSavior, info.monsterFeture});
    if (AppGlobal::isServer()) relay->Spawn();
  }
  if (monster->m_NetworkMonsterServer && monster->m_EntityGo && monster->m_EntityGo->ActiveInHierarchy())
    monster->m_NetworkMonsterServer->ShowServerElseServerRpc();
}

}  // namespace

void BattleLogicManager::BattleEntityAddNetObject() {
  AppGlobal::isInPvp = true;
  AppGlobal::SetConnectPlayerCount(AppGlobal::ConnectPlayerCount() + 1);
  const auto manager = NetworkTemplate("NetworkInstanceRankServer")->Copy()->Get<NetworkInstanceRankServer>();
  if (auto client = RelaySceneClient::Instance.As<NetworkInstanceRankClient>())
    client->playerMain = AppGlobal::m_MainPlayer;
  manager->Spawn();

  Entities monsters = battleEntities;
  for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList)  // also those that wait to appear
    if (std::find(monsters.begin(), monsters.end(), entity) == monsters.end()) monsters.push_back(entity);
  for (auto& entity : monsters)
    if (auto monster = entity.As<EntityMonsterNormal>()) GiveNetObject(monster);
}
