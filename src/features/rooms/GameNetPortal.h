#pragma once
#include <string>

#include "Forward.h"
#include "core/Singletons.h"
#include "lang/Boxed.h"

class ClientGameNetPortal;
class NetworkUserData;
class RelayManager;
class ServerGameNetPortal;
enum class MultiplayerType : int32;
struct CustomRoomProperty;
struct RelayRoom;

// The way into rooms of the relay service, and out of them.
class GameNetPortal final : public MonoSingleton<GameNetPortal> {
 public:
  static inline bool isException = true;  // the next end of the connection wasn't wanted

  std::string PlayerName;                                 // of the host, in its own records
  Map<uint64, Handle<NetworkUserData>> ConnectPlayerDic;  // members by their client
  std::string RoomName, RoomPassword;                     // of the room that this client is in, or goes to
  int32 RoomPlayMode = 0;                                 // a MultiplayerType
  bool isPhotobomb = false;
  std::string PingText;
  Handle<ClientGameNetPortal> m_ClientPortal;
  Handle<ServerGameNetPortal> m_ServerPortal;

  Handle<RelayManager> NetManager() const { return m_NetworkManager; }
  uint64 LocalClientId() const;
  Handle<NetworkUserData> LocalUser() const;  // this member; absent until he is there
  static Handle<NetworkUserData> Host();      // of the room that this client is in, likewise

  void StartHostRelayTransport(const CustomRoomProperty& room);
  // A room that is only known by its name, or one that is the current one already.
  void StartClientRelayTransport(const std::string& nickName, const std::string& roomName, bool inBattle);
  void StartClientRelayTransport(const CustomRoomProperty& room, bool inBattle);
  void StartLobbyRelayTransport(const std::string& nickName, Action<const Map<std::string, RelayRoom>&> callback);
  void LookForInvitation(Action<const Map<std::string, RelayRoom>&> callback);  // the player waits, but not for ever
  void SetRelayRoomCustomProperties(const CustomRoomProperty& room);            // host only
  void TryPassword(Shared<CustomRoomProperty> room, Handle<InputField> password, Action<> fits);  // in the lobby
  void JoinRoom(Shared<CustomRoomProperty> room);                                                 // of the lobby
  void StopConnection(bool isException);                                                          // in any role
  void RequestDisconnect();

  void SetRoomNameAndPassword(const std::string& roomName, const std::string& password, MultiplayerType playMode);
  void StartRelayConnectNetWaitting(float delay);  // s
  void RoomSingleInviteMsg(Shared<Proto::CS::RoomSingleInviteRes> invitation);
  static std::string GetPlayMode(MultiplayerType mode);  // its name
  static std::string Invitation(const std::string& inviter, int32 mode);
  static std::string OwnId();    // the own role's: this client's nickname
  static std::string Version();  // rooms of others are neither seen nor entered

  void Awake() override;

 private:
  static constexpr float kConnectTime = 10;  // s

  void Prepare();
  void StartClient(const std::string& roomName, const std::string& password, bool inBattle);
  void ConnectRelayFailed();
  void ClientNetworkReadyWrapper(uint64 clientId);
  void OnNetworkReady();
  void JoinAsWaiting(const CustomRoomProperty& room);
  void OpenRoomScreenCallback();
  void OnRoomSingleInviteAcceptCallbaak(const Args& invitation);
  void CheckRoomProperty(const Map<std::string, RelayRoom>& rooms);

  Handle<RelayManager> m_NetworkManager;
  std::string invitedTo_, invitedWith_;  // a room that is looked for in the lobby, and its password
};
