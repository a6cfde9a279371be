#pragma once
#include "engine/scene/Component.h"

class GameNetPortal;

enum class ConnectStatus : int32 {
  Undefined,
  Success,
  ServerFull,
  LoggedInAgain,
  UserRequestedDisconnect,
  GenericDisconnect
};

// Why the last connection ended.
class DisconnectReason {
 public:
  ConnectStatus Reason = ConnectStatus::Undefined;
  void SetDisconnectReason(ConnectStatus reason) { Reason = reason; }
  void Clear() { Reason = ConnectStatus::Undefined; }
  bool HasTransitionReason() const { return Reason != ConnectStatus::Undefined; }
};

// Takes this client out of the room when its host is lost.
class ClientGameNetPortal final : public Component {
 public:
  ::DisconnectReason DisconnectReason;

  void OnNetworkReady();
  void OnUserDisconnectRequest();
  void OnConnectFinished(ConnectStatus status);
  void OnDisconnectReasonReceived(ConnectStatus status) { DisconnectReason.SetDisconnectReason(status); }
  void OnDisconnectOrTimeout(uint64 clientId);
  void LeaveSilentHost();  // as if the line were lost

  void Awake() override;
  void Update() override;

 private:
  Handle<GameNetPortal> m_Portal;
  double loadsSince_ = 0;
};
