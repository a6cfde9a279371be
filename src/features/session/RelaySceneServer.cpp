/*
 * Holds the calls that all modes of a battle between members share. Each remote call first asks a
 * SentTo function and ends there if it returns true, so the rest of the body is the receiving
 * side's work. Members' progress reports go to the server portal together with the step to run
 * next. Fades and the end of a battle come in pairs, where the server half runs on the host and
 * hands over to the client half.
 */
#include "features/session/RelaySceneServer.h"

#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/flow/Heroes.h"
#include "features/rooms/GameNetPortal.h"
#include "features/rooms/ServerGameNetPortal.h"
#include "features/session/MemberHeroes.h"
#include "features/session/NetworkUserData.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"
#include "net/relay/RelayManager.h"
#include "ui/BlankWhitePanel.h"

using Self = RelaySceneServer;

void RelaySceneServer::Calls(RelayCalls& calls) {
  // The virtual calls are listed by the base's method pointer, and through it an override runs as
  // well. An override has to send itself on under this same pointer.
  calls.Add<&Self::ClientLoadMangerServerRpc, &Self::ClientLoadAllReadyServerRpc, &Self::MonsterPreloadFinishClientRpc,
            &Self::FadeInServerRpc, &Self::FadeInClientRpc, &Self::FadeOutServerRpc, &Self::FadeOutClientRpc,
            &Self::BattleFinishServerRpc, &Self::BattleFinishClientRpc>();
}

// ---- How far the members are

void RelaySceneServer::ClientLoadMangerServerRpc() {
  if (SentToHostByAnybody<&Self::ClientLoadMangerServerRpc>()) return;
  GameNetPortal::Instance()->m_ServerPortal->MemberReaches(Sender(), NetUserProgress::LoadModeManger,
                                                           On<&Self::SpawnHeroes>(this));
}
void RelaySceneServer::ClientLoadAllReadyServerRpc() {
  if (SentToHostByAnybody<&Self::ClientLoadAllReadyServerRpc>()) return;
  GameNetPortal::Instance()->m_ServerPortal->MemberReaches(Sender(), NetUserProgress::LoadingAllReady,
                                                           On<&Self::Begin>(this));
}
void RelaySceneServer::SpawnHeroes() { MemberHeroes::SpawnAll(); }
void RelaySceneServer::MonsterPreloadFinishClientRpc() { SentToAll<&Self::MonsterPreloadFinishClientRpc>(); }

bool RelaySceneServer::OwnPlayerLeaves() {
  // A member's reason is replaced only while it still reads Dropped, so one that was set earlier
  // stays. The host's is overwritten whatever it was.
  if (auto self = GameNetPortal::Instance()->LocalUser();
      self && (IsHost() || self->DisconnectType == Leaving::Dropped))
    self->DisconnectType.Set(IsHost() ? Leaving::HostGaveUp : Leaving::GaveUp);
  return false;
}

// Makes sense only while a member's call is being handled, since Sender() names whoever made it.
bool RelaySceneServer::IsSendersHeroDead() const { return Heroes::IsFallen(MemberHeroes::Of(Sender())); }

// ---- What the host shows to everybody

void RelaySceneServer::FadeInServerRpc(int32 num) {
  if (!SentToHost<&Self::FadeInServerRpc>(num)) FadeInClientRpc(num);
}
void RelaySceneServer::FadeInClientRpc(int32 num) {
  if (SentToAll<&Self::FadeInClientRpc>(num)) return;
  // Set before the fade begins, so that the panel finds the number there.
  BlankWhitePanel::toMusic = num;
  BlankWhitePanel::FadeIn();
}

void RelaySceneServer::FadeOutServerRpc() {
  if (!SentToHost<&Self::FadeOutServerRpc>()) FadeOutClientRpc();
}
void RelaySceneServer::FadeOutClientRpc() {
  if (!SentToAll<&Self::FadeOutClientRpc>()) BlankWhitePanel::FadeOut();
}

void RelaySceneServer::BattleFinishServerRpc(int32 id) {
  if (!SentToHost<&Self::BattleFinishServerRpc>(id)) BattleFinishClientRpc(id);
}
void RelaySceneServer::BattleFinishClientRpc(int32 id) {
  if (SentToAll<&Self::BattleFinishClientRpc>(id)) return;
  XoqEventManager::SendToLevel("LevelEvents", XoqTriggerActionType::LevelBattleFinish, {std::to_string(id)});
}
