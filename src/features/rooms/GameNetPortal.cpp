#include "features/rooms/GameNetPortal.h"

uint64 GameNetPortal::LocalClientId() const { return 0; }
Handle<NetworkUserData> GameNetPortal::LocalUser() const { return ConnectPlayerDic.Or(LocalClientId()); }
void GameNetPortal::StartHostRelayTransport(const CustomRoomProperty& room) { NOT_BUILT; }
void GameNetPortal::StartClientRelayTransport(const std::string& nickName, const std::string& roomName, bool inBattle) {
  NOT_BUILT;
}
void GameNetPortal::StartClientRelayTransport(const CustomRoomProperty& room, bool inBattle) { NOT_BUILT; }
void GameNetPortal::StartLobbyRelayTransport(const std::string& nickName,
                                             Action<const Map<std::string, RelayRoom>&> callback) {
  NOT_BUILT;
}
void GameNetPortal::SetRelayRoomCustomProperties(const CustomRoomProperty& room) { NOT_BUILT; }
void GameNetPortal::JoinRoom(Shared<CustomRoomProperty> room) { NOT_BUILT; }
void GameNetPortal::StopConnection(bool isException) { NOT_SHOWN; }
void GameNetPortal::RequestDisconnect() { NOT_BUILT; }
void GameNetPortal::SetRoomNameAndPassword(const std::string& roomName, const std::string& password,
                                           MultiplayerType playMode) {
  NOT_BUILT;
}
void GameNetPortal::StartRelayConnectNetWaitting(float delay) { NOT_BUILT; }
void GameNetPortal::RoomSingleInviteMsg(Shared<Proto::CS::RoomSingleInviteRes> invitation) { NOT_BUILT; }
std::string GameNetPortal::GetPlayMode(MultiplayerType mode) { NOT_BUILT; }
void GameNetPortal::Awake() { MonoSingleton::Awake(); }
void GameNetPortal::Start() {}
void GameNetPortal::OnDestroy() {}
