#pragma once
#include "core/Singletons.h"

class NetworkUserData;

// The way into rooms of the relay service, and out of them.
class GameNetPortal final : public MonoSingleton<GameNetPortal> {
 public:
  Map<uint64, Handle<NetworkUserData>> ConnectPlayerDic;  // members by their client
  uint64 LocalClientId() const { return localClientId_; }
  std::string PingText;
  std::string RoomName, RoomPassword;  // of the room
  int32 RoomPlayMode = 0;
  void StopConnection(bool isLost) { NOT_SHOWN; }  // leaves the room

 private:
  uint64 localClientId_ = 0;
};
