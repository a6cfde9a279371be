#pragma once
#include <string>
#include <vector>

#include "net/relay/RelayBehaviour.h"

class NetworkUserClient;
class NetworkUserData;
enum class ConnectStatus : int32;

enum class TTOBOtherPlayerState : int32 { loadingScene, wait, finish, start };

// What a member and the host of a room say to each other.
class NetworkUserServer final : public RelayBehaviour {
 public:
  static Handle<NetworkUserServer> Local();  // this member's

  Handle<NetworkUserData> UserData;
  Handle<NetworkUserClient> UserClient;
  void SyncUserInfoComplete();  // host: everybody has been told of this member, who takes his seat
  void TakeRoomSeatClientRpc();

  // ---- Starting a mode
  void StartPVPGameServerRpc();
  void StartPVPGameClientRpc();
  void StartTTOBGameServerRpc();
  void SyncStartInstanceRankServerRpc(int32 instanceId, int32 diff, int32 rank);
  void SyncStartInstanceRankClientRpc(int32 instanceId, int32 diff, int32 rank);
  void HostLacksSealClientRpc();  // he can't start yet
  void SyncEnterInstanceRankClientRpc(int32 instanceId, int32 diff, int32 rank);
  void SyncInstanceRankTypeServerRpc(int32 type);  // an InstanceRankType: why he comes into a running fight
  void SyncStartTeamBattleServerRpc(int32 instanceId, int32 mNestId);
  void SyncStartTeamBattleClientRpc(int32 instanceId, int32 mNestId);
  void SendLoadSceneDoneServerRpc();

  // ---- The trial's lobby
  void SetTTOBLoadCompleteServerRpc(bool v);
  void SetTTOBLoadCompleteClientRpc(bool v);
  void SetOtherPlayerStateServerRpc(TTOBOtherPlayerState state);
  void SetOtherPlayerStateClientRpc(TTOBOtherPlayerState state);
  void TTOBOutRoomServerRpc();
  void TTOBOutRoomClientRpc(bool isServer);
  void RemoveRoomerServerRpc(uint64 ClientId);
  void RemoveRoomerClientRpc(uint64 ClientId);

  void SendChatMessageServerRpc(const std::string& message);

  // ---- To this member alone, of the connection itself
  void ConnectResultClientRpc(ConnectStatus status);
  void SetDisconnectReasonClientRpc(ConnectStatus status);

  void OnNetworkSpawn() override;
  void Calls(RelayCalls& calls) override;

 private:
  bool IsOfHost() const;
  void SetUsdataIsHelp(int32 instanceId, int32 diff, int32 rank, bool isIntrusion);
  void addInstanceRankNewPlayerMessage(const NetworkUserData& user, int32 type);
  static void LoadNetworkModeManager();

  bool hasJoinedFight_ = false;  // host
};
