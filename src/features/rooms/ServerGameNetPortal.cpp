#include "features/rooms/ServerGameNetPortal.h"

void ServerGameNetPortal::OnceAllHaveReached(NetUserProgress progress, Action<> then) { NOT_BUILT; }
void ServerGameNetPortal::OnNetworkReady() { NOT_BUILT; }
void ServerGameNetPortal::OnUserDisconnectRequest() { NOT_BUILT; }
void ServerGameNetPortal::OnClientDisconnect(uint64 clientId) { NOT_BUILT; }
void ServerGameNetPortal::Start() { NOT_BUILT; }
