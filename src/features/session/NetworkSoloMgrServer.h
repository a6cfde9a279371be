/*
 * Declares the duels' server-side scene object, with one call about a role.
 */
#pragma once
#include "features/session/RelaySceneClient.h"

class NetworkRoleServer;

// Duels.
class NetworkSoloMgrServer final : public RelaySceneServer {
 public:
  void PVPPlayerDead(Handle<NetworkRoleServer> role, bool isTimeout, bool isLeaving) { NOT_BUILT; }
};
