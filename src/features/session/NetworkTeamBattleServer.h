#pragma once
#include "features/session/RelaySceneClient.h"

// Nests, played by a team.
class NetworkTeamBattleServer final : public RelaySceneServer {
 public:
  int32 EntryRandomSeed = 0;  // from which everybody draws the monsters' affixes

  void SendMidwayQuitGameClientRpc() { NOT_BUILT; }  // the host has left
  void BattleSuccessServerRpc(int32 instance) { NOT_BUILT; }
  void MultiplayerRoleDeadServerRpc() { NOT_BUILT; }
};
