/*
 * Carries the start, the deaths and the end of a team battle between the host and the members as
 * remote calls. Each such call begins with a guard: where it is made, the guard sends it off and
 * the method returns; where it arrives, the guard lets it pass and the rest runs. Deaths and wins
 * go to the host first, which then tells all, and what follows on each machine is left to
 * NetworkTeamBattleClient.
 */
#include "features/session/modes/NetworkTeamBattleServer.h"

#include <algorithm>

#include "battle/flow/BattleSceneManager.h"
#include "cs/cs_login.pb.h"
#include "engine/scene/Time.h"
#include "features/rooms/GameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/MultiplayManager.h"
#include "features/session/NetworkMonsterServer.h"
#include "features/session/NetworkUserData.h"
#include "features/session/modes/NetworkTeamBattleClient.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/relay/RelayManager.h"

using Self = NetworkTeamBattleServer;

void Self::Calls(RelayCalls& calls) {
  RelaySceneServer::Calls(calls);
  // MonsterPreloadFinishClientRpc is not in this list, since it sends itself under the base
  // class's name.
  calls.Add<&Self::TeamBattleStartClientRpc, &Self::MultiplayerRoleDeadServerRpc, &Self::MultiplayerRoleDeadClientRpc,
            &Self::BattleSuccessServerRpc, &Self::BattleSuccessClientRpc, &Self::BattleFailedClientRpc,
            &Self::SendMidwayQuitGameClientRpc>();
}

// ---- The way into the battle: all have this object, then all heroes, then it begins.

void Self::SpawnHeroes() {
  EntryRandomSeed.Set(static_cast<int32>(Time::time * 1000) + 1);
  MemberHeroes::SpawnAll();
  auto rooms = MultiplayManager::Instance();
  if (!rooms->IsUseAI) return;
  // Robots get only the seats left over: with 4 seats, 3 members and 5 robots on the list, one is
  // made. The cap on members keeps the unsigned subtraction below from wrapping round when more
  // are connected than there are seats.
  const size_t seats = static_cast<size_t>(rooms->RoomProperty->MaxRoomNum),
               members = std::min(NetManager()->ConnectedClients().size(), seats);
  const auto robots = rooms->AIRoleInfoList;
  for (size_t i = 0; i < std::min(seats - members, robots.size()); i++) NetworkMonsterServer::MakeRobot(robots[i]);
}

void Self::TeamBattleStartClientRpc() {
  if (SentToAll<&Self::TeamBattleStartClientRpc>()) return;
  Get<NetworkTeamBattleClient>()->StartBattle();
}

void Self::MonsterPreloadFinishClientRpc() {
  // The host stops here even when the call arrives, so only the other members clear the flag and
  // tell their level.
  if (SentToAll<&RelaySceneServer::MonsterPreloadFinishClientRpc>() || IsHost()) return;
  BattleSceneManager::SetIsMonsterPreloading(false);
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::Level_Monster_Preload_Finish, {});
}

// ---- Its end

bool Self::OwnHeroFell() {
  MultiplayerRoleDeadServerRpc();
  return true;
}
void Self::MultiplayerRoleDeadServerRpc() {
  if (SentToHostByAnybody<&Self::MultiplayerRoleDeadServerRpc>()) return;
  // The host checks the death itself, and takes the id from the sender, not from an argument, so a
  // member can report no hero but his own.
  if (!IsSendersHeroDead()) return Refuse("to take a living hero out of the fight");
  MultiplayerRoleDeadClientRpc(Sender());
}
void Self::MultiplayerRoleDeadClientRpc(uint64 clientId) {
  if (SentToAll<&Self::MultiplayerRoleDeadClientRpc>(clientId)) return;
  Get<NetworkTeamBattleClient>()->RemovePlayerFromBattleScene(clientId);
}

bool Self::OwnSideWon() {
  // Members do nothing here but wait for the host's word, so the win is announced once and with
  // the host's battle time for all.
  if (IsHost()) BattleSuccessServerRpc(Store()->InstEnterId());
  return true;
}
void Self::BattleSuccessServerRpc(int32 instanceId) {
  if (SentToHost<&Self::BattleSuccessServerRpc>(instanceId)) return;
  BattleSuccessClientRpc(instanceId, Get<NetworkTeamBattleClient>()->BattleSeconds());
}
void Self::BattleSuccessClientRpc(int32 instanceId, int32 battleTime) {
  if (SentToAll<&Self::BattleSuccessClientRpc>(instanceId, battleTime)) return;
  Get<NetworkTeamBattleClient>()->FinishBattle(true, instanceId, battleTime);
}
void Self::BattleFailedClientRpc(int32 battleTime) {
  if (SentToAll<&Self::BattleFailedClientRpc>(battleTime)) return;
  Get<NetworkTeamBattleClient>()->FinishBattle(false, 0, battleTime);
}

bool Self::OwnPlayerLeaves() {
  BattleSceneManager::Instance()->GoTo(LevelStage::Left);
  RelaySceneServer::OwnPlayerLeaves();
  // A host who leaves ends the battle for everybody; a member who leaves ends only his own.
  IsHost() ? SendMidwayQuitGameClientRpc() : Get<NetworkTeamBattleClient>()->Quit();
  return true;
}
void Self::SendMidwayQuitGameClientRpc() {
  if (SentToAll<&Self::SendMidwayQuitGameClientRpc>()) return;
  Get<NetworkTeamBattleClient>()->QuitMidway();
}
