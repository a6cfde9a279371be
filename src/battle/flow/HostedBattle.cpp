// A battle that becomes one of a relay room while it runs.
#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityMonsterNormal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/BattleLogicManager.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/modes/NetworkInstanceRankClient.h"
#include "features/session/modes/NetworkInstanceRankServer.h"
#include "net/relay/RelayManager.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

// Turns the running fight into a hosted one: the room object is created and spawned first, then
// the panel shows what a room needs, and last the monsters are shared.
void BattleLogicManager::BattleEntityAddNetObject() {
  AppGlobal::isInPvp = true;
  AppGlobal::SetConnectPlayerCount(AppGlobal::ConnectPlayerCount() + 1);
  const auto manager = GameNetPortal::Instance()->NetManager()->Make("NetworkInstanceRankServer");
  // Set before Spawn, so that the client part already knows its hero when the object enters the
  // network.
  if (auto client = manager->Get<NetworkInstanceRankClient>()) client->playerMain = AppGlobal::m_MainPlayer;
  manager->Get<RelayObject>()->Spawn(RelayManager::kHost);

  if (auto panel = GameUIRoots::Get<FightUICommonPanel>()) {
    panel->ShowStyleButtons();
    panel->ShowWays();
  }

  // A copy, because the waiting entities are added to it and battleEntities must stay as it is.
  Entities monsters = battleEntities;
  for (auto& entity : AppGlobal::ActiveGameWrold->m_EntityList) {  // also those that wait to appear
    if (!entity || Has(monsters, entity)) continue;
    const bool isSeen = entity->m_EntityGo && entity->m_EntityGo->ActiveInHierarchy();  // then it is beaten, or ridden
    if (!isSeen) monsters.push_back(entity);
  }
  // Whatever isn't an EntityMonsterNormal, heroes among them, drops out at this cast.
  for (auto& entity : monsters)
    if (auto monster = entity.As<EntityMonsterNormal>()) NetworkMonsterServer::Share(monster);
}
