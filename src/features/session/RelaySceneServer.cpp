#include "features/session/RelaySceneServer.h"

#include "features/session/MultiplayManager.h"
#include "features/session/NetworkUserData.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/relay/RelayManager.h"
#include "ui/BlankWhitePanel.h"

using Self = RelaySceneServer;

void RelaySceneServer::Calls(RelayCalls& calls) {
  calls.Add<&Self::ClientLoadMangerServerRpc, &Self::ClientLoadAllReadyServerRpc, &Self::MonsterPreloadFinishClientRpc,
            &Self::FadeInServerRpc, &Self::FadeInClientRpc, &Self::FadeOutServerRpc, &Self::FadeOutClientRpc,
            &Self::BattleFinishServerRpc, &Self::BattleFinishClientRpc>();
}

// ---- How far the members are

void RelaySceneServer::ClientLoadMangerServerRpc(uint64 roleId, uint64 clientId) {
  if (SentToHost<&Self::ClientLoadMangerServerRpc>(roleId, clientId)) return;
  ChangeUserProgress(Sender(), NetUserProgress::LoadModeManger);
}
void RelaySceneServer::ClientLoadAllReadyServerRpc(uint64 roleId, uint64 clientId) {
  if (SentToHost<&Self::ClientLoadAllReadyServerRpc>(roleId, clientId)) return;
  ChangeUserProgress(Sender(), NetUserProgress::LoadingAllReady);
}
void RelaySceneServer::MonsterPreloadFinishClientRpc() { SentToAll<&Self::MonsterPreloadFinishClientRpc>(); }

void RelaySceneServer::ChangeUserProgress(uint64 clientId, NetUserProgress progress) {
  for (auto& member : NetManager()->ConnectedClients()) {
    if (member.id != clientId || !member.player) continue;
    if (auto user = member.player->Get<NetworkUserData>()) user->ProgressStatus.Set(progress);
    return;
  }
  Console::Error("Client " + std::to_string(clientId) + " is no member of the room");
}

bool RelaySceneServer::CheckNetUserProgress(NetUserProgress progress) const {
  return MultiplayManager::Instance()->CheckNetUserProgress(progress);
}

// ---- What the host shows to everybody

void RelaySceneServer::FadeInServerRpc(int32 num) {
  if (!SentToHostByOwner<&Self::FadeInServerRpc>(num)) FadeInClientRpc(num);
}
void RelaySceneServer::FadeInClientRpc(int32 num) {
  if (SentToAll<&Self::FadeInClientRpc>(num)) return;
  BlankWhitePanel::toMusic = num;
  BlankWhitePanel::FadeIn();
}

void RelaySceneServer::FadeOutServerRpc() {
  if (!SentToHostByOwner<&Self::FadeOutServerRpc>()) FadeOutClientRpc();
}
void RelaySceneServer::FadeOutClientRpc() {
  if (!SentToAll<&Self::FadeOutClientRpc>()) BlankWhitePanel::FadeOut();
}

void RelaySceneServer::BattleFinishServerRpc(int32 id) {
  if (!SentToHostByOwner<&Self::BattleFinishServerRpc>(id)) BattleFinishClientRpc(id);
}
void RelaySceneServer::BattleFinishClientRpc(int32 id) {
  if (SentToAll<&Self::BattleFinishClientRpc>(id)) return;
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelBattleFinish, {std::to_string(id)});
}
