#include "features/session/NetworkUserServer.h"

Handle<NetworkUserServer> NetworkUserServer::Local() { NOT_BUILT; }
void NetworkUserServer::SyncUserInfoCompleteServerRpc(uint64 client) { NOT_BUILT; }
void NetworkUserServer::TakeRoomSeatClientRpc() { NOT_BUILT; }
void NetworkUserServer::StartPVPGameServerRpc() { NOT_BUILT; }
void NetworkUserServer::StartPVPGameClientRpc() { NOT_BUILT; }
void NetworkUserServer::StartTTOBGameServerRpc() { NOT_BUILT; }
void NetworkUserServer::SyncStartInstanceRankServerRpc(int32 instanceId, int32 diff, int32 rank) { NOT_BUILT; }
void NetworkUserServer::SyncStartInstanceRankClientRpc(int32 instanceId, int32 diff, int32 rank) { NOT_BUILT; }
void NetworkUserServer::SyncEnterInstanceRankClientRpc(int32 instanceId, int32 diff, int32 rank) { NOT_BUILT; }
void NetworkUserServer::SyncInstanceRankTypeServerRpc(uint64 clientId, int32 type, const std::string& name) {
  NOT_BUILT;
}
void NetworkUserServer::SyncStartTeamBattleServerRpc(int32 instanceId, int32 mNestId) { NOT_BUILT; }
void NetworkUserServer::SyncStartTeamBattleClientRpc(int32 instanceId, int32 mNestId) { NOT_BUILT; }
void NetworkUserServer::SendLoadSceneDoneServerRpc(const std::string& mgrName) { NOT_BUILT; }
void NetworkUserServer::SetTTOBLoadCompleteServerRpc(bool v) { NOT_BUILT; }
void NetworkUserServer::SetTTOBLoadCompleteClientRpc(bool v) { NOT_BUILT; }
void NetworkUserServer::SetOtherPlayerStateServerRpc(TTOBOtherPlayerState state) { NOT_BUILT; }
void NetworkUserServer::SetOtherPlayerStateClientRpc(TTOBOtherPlayerState state) { NOT_BUILT; }
void NetworkUserServer::TTOBOutRoomServerRpc(bool isServer) { NOT_BUILT; }
void NetworkUserServer::TTOBOutRoomClientRpc(bool isServer) { NOT_BUILT; }
void NetworkUserServer::RemoveRoomerServerRpc(uint64 ClientId) { NOT_BUILT; }
void NetworkUserServer::RemoveRoomerClientRpc(uint64 ClientId) { NOT_BUILT; }
void NetworkUserServer::SendChatMessageServerRpc(uint64 clientId, const std::string& message) { NOT_BUILT; }
void NetworkUserServer::Awake() {}
void NetworkUserServer::OnNetworkSpawn() {}
void NetworkUserServer::Calls(RelayCalls& calls) {}
