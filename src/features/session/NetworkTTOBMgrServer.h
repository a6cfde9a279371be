#pragma once
#include "features/session/RelaySceneClient.h"

// The trial of the brave, played together.
class NetworkTTOBMgrServer final : public RelaySceneServer {
 public:
  void BattleStartServerRpc(int32 battle, int32 seed) { NOT_BUILT; }  // from which everybody draws the bosses
  void TTOB_ShowStoreDoorsServerRpc(int32 num) { NOT_BUILT; }
};
