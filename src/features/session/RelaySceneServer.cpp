#include "features/session/RelaySceneServer.h"

void RelaySceneServer::ClientLoadMangerServerRpc(uint64 roleId, uint64 clientId) { NOT_BUILT; }
void RelaySceneServer::ClientLoadAllReadyServerRpc(uint64 roleId, uint64 clientId) { NOT_BUILT; }
void RelaySceneServer::MonsterPreloadFinishClientRpc() {}
void RelaySceneServer::ChangeUserProgress(uint64 clientId, NetUserProgress progress) { NOT_BUILT; }
bool RelaySceneServer::CheckNetUserProgress(NetUserProgress progress) const { NOT_BUILT; }
void RelaySceneServer::FadeInServerRpc(int32 num) { NOT_BUILT; }
void RelaySceneServer::FadeInClientRpc(int32 num) { NOT_BUILT; }
void RelaySceneServer::FadeOutServerRpc() { NOT_BUILT; }
void RelaySceneServer::FadeOutClientRpc() { NOT_BUILT; }
void RelaySceneServer::BattleFinishServerRpc(int32 id) { NOT_BUILT; }
void RelaySceneServer::BattleFinishClientRpc(int32 id) { NOT_BUILT; }
void RelaySceneServer::Calls(RelayCalls& calls) {}
