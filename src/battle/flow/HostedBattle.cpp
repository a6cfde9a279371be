// A battle that becomes one of a relay room while it runs.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/unit/UnitMonsterInfo.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkInstanceRankClient.h"
#include "features/session/NetworkInstanceRankServer.h"
#include "features/session/NetworkMonsterServer.h"
#include "net/relay/RelayManager.h"

namespace {

Handle<SceneObject> NetworkObject(const char* name) { return GameNetPortal::Instance()->NetManager()->Make(name); }

void GiveNetObject(Handle<EntityMonsterNormal> monster) {
  const auto place = monster->GetTransform();
  const auto object = NetworkObject("NetworkMonster");
  object->SetPosition(place->Position());
  object->SetRotation(place->Rotation());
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
  const auto manager = NetworkObject("NetworkInstanceRankServer");
  if (auto client = manager->Get<NetworkInstanceRankClient>()) client->playerMain = AppGlobal::m_MainPlayer;
  manager->Get<RelayObject>()->Spawn(RelayManager::kHost);

  Entities monsters = battleEntities;
  for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList)  // also those that wait to appear
    if (std::find(monsters.begin(), monsters.end(), entity) == monsters.end()) monsters.push_back(entity);
  for (auto& entity : monsters)
    if (auto monster = entity.As<EntityMonsterNormal>()) GiveNetObject(monster);
}
