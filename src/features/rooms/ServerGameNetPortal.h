#pragma once
#include "engine/scene/Component.h"
#include "lang/Action.h"

enum class NetUserProgress : int32;

// What only the host of a room does about those who leave it.
class ServerGameNetPortal final : public Component {
 public:
  Action<uint64> ClientDisconnectEvent;  // set by who waits for all members

  // Goes on once every member has come this far. That is looked at now and whenever one leaves; who waits calls again
  // at each report.
  void OnceAllHaveReached(NetUserProgress progress, Action<> then);

  void OnClientDisconnect(uint64 clientId);

  void Awake() override;
};
