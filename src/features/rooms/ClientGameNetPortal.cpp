#include "features/rooms/ClientGameNetPortal.h"

void ClientGameNetPortal::OnNetworkReady() { NOT_BUILT; }
void ClientGameNetPortal::OnUserDisconnectRequest() { NOT_BUILT; }
void ClientGameNetPortal::OnConnectFinished(ConnectStatus status) { NOT_BUILT; }
void ClientGameNetPortal::OnDisconnectOrTimeout(uint64 clientId) { NOT_BUILT; }
void ClientGameNetPortal::Start() { NOT_BUILT; }
