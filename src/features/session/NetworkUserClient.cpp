#include "features/session/NetworkUserClient.h"

void NetworkUserClient::ReqPlayerInfoClient() { NOT_BUILT; }
void NetworkUserClient::TakeRoomSeat() { NOT_BUILT; }
void NetworkUserClient::SendChatMessage(const std::string& message) { NOT_BUILT; }
void NetworkUserClient::Awake() {}
void NetworkUserClient::OnNetworkSpawn() {}
void NetworkUserClient::OnNetworkDespawn() {}
