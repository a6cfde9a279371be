#include "features/session/NetworkMonsterServer.h"

#include "content/ResourceManager.h"
#include "features/session/SummonedMonster.h"

void NetworkMonsterServer::Summon(const SummonedMonster& monster) {
  auto object = ResourceManager::Instance()->Load("NetworkMonster").As<SceneObject>()->Copy();
  auto relay = object->Get<NetworkMonsterServer>();
  if (!relay) return;
  relay->SetEntryId(monster);
  relay->Spawn(monster.cliendId);
}
