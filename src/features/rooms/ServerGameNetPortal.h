#pragma once
#include "engine/scene/Component.h"
#include "lang/Action.h"

class GameNetPortal;
enum class NetUserProgress : int32;

// What only the host of a room does with its connections.
class ServerGameNetPortal final : public Component {
 public:
  Action<uint64> ClientDisconnectEvent;  // when a member has gone; who waits for all members sets it

  // Host: goes on once every member has come this far. That is looked at now and whenever one leaves; who waits calls
  // again at each report.
  void OnceAllHaveReached(NetUserProgress progress, Action<> then);

  void OnNetworkReady();
  void OnUserDisconnectRequest();
  void OnClientDisconnect(uint64 clientId);

  void Start() override;

 private:
  Handle<GameNetPortal> m_Portal;
};
