#pragma once
#include "features/session/RelaySceneClient.h"

// The trial of the brave, played together.
class NetworkTTOBMgrServer final : public RelaySceneServer {
 public:
  void BattleStartServerRpc(int32 battle, int32 seed) { NOT_BUILT; }  // from which everybody draws the bosses
  void TTOB_ShowStoreDoorsServerRpc(int32 num) { NOT_BUILT; }
  void TTOBHostDieServerRpc() { NOT_BUILT; }        // ends for everybody
  void TTOBSyncBackWorldServerRpc() { NOT_BUILT; }  // everybody leaves

  // A role's affixes of bought buffs, on every member's copy of its hero.
  void TTOBSyncBuffServerRpc(uint64 role, int32 entry, int32 value) { NOT_BUILT; }
  void TTOBRemoveBuffServerRpc(uint64 role) { NOT_BUILT; }
};
