#pragma once
#include "net/relay/RelayBehaviour.h"

class NetworkUserData;
class NetworkUserServer;

// What every client does about a member of the room.
class NetworkUserClient final : public RelayBehaviour {
 public:
  void ReqPlayerInfoClient();  // keeps the role records of all members
  void TakeRoomSeat();         // once everybody knows him
  void SendChatMessage(const std::string& message);

  void Awake() override;
  void OnNetworkSpawn() override;
  void OnNetworkDespawn() override;

 private:
  Handle<NetworkUserData> UserData;
  Handle<NetworkUserServer> UserServer;
};
