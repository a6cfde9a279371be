#pragma once
#include <string>
#include <vector>

#include "net/relay/RelayBehaviour.h"

class NetworkUserData;
class NetworkUserServer;

// What every client does about a member of the room.
class NetworkUserClient final : public RelayBehaviour {
 public:
  static void ReqPlayerInfoClient();  // keeps the role records of all members
  void sendPlayerInfo();              // the host's, as he is now
  void TakeRoomSeat();                // once everybody knows him
  void SendChatMessage(const std::string& message);
  static void TellLostTrial(bool isHostHere);  // and go home

  void Awake() override;
  void OnNetworkSpawn() override;
  void OnNetworkDespawn() override;

 private:
  // ---- Coming
  void ListenNetVariable();
  void EnterTrial();
  bool OtherRoleInfoInit(const std::string& bytes);
  void OnRoleInfoChanged();
  void OnReadyChanged();
  void OnSelectLevelChanged();
  void OnDisconnectTypeChanged();
  void OnChatMessageUpdateChanged();
  void GetAIPlayersInfo(bool tellsNew);

  // ---- Going
  void OtherHasGone();
  void TellWhy(const std::vector<std::string>& name);
  void SelfHasGone();
  void LeaveRoomBehind();
  void onPvpDropLine();

  Handle<NetworkUserData> UserData;
  Handle<NetworkUserServer> UserServer;
  bool isSelf_ = false, isHostHere_ = false;  // still known when the connection has gone
};
