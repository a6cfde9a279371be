#include "features/rooms/ServerGameNetPortal.h"

#include "audio/RelayVoiceNetwork.h"
#include "features/session/MultiplayManager.h"
#include "net/relay/RelayManager.h"

void ServerGameNetPortal::Awake() {
  Get<RelayManager>()->OnClientDisconnected.Add(On<&ServerGameNetPortal::OnClientDisconnect>(this));
}

void ServerGameNetPortal::OnClientDisconnect(uint64 clientId) {
  if (!Get<RelayManager>()->IsHost()) return;
  RelayVoiceNetwork::Instance()->RemoveStateChanged();
  ClientDisconnectEvent(clientId);
}

void ServerGameNetPortal::OnceAllHaveReached(NetUserProgress progress, Action<> then) {
  if (MultiplayManager::Instance()->CheckNetUserProgress(progress)) {
    ClientDisconnectEvent = nullptr;
    return then();
  }
  ClientDisconnectEvent = {this, [=, this](uint64) { OnceAllHaveReached(progress, then); }};
}
