#pragma once
#include "features/session/RelaySceneClient.h"

// Nests, played by a team.
class NetworkTeamBattleClient final : public RelaySceneClient {
 public:
  int32 BattlePlayerCount() const { NOT_BUILT; }                    // members who are still in the fight
  void RemovePlayerFromBattleScene(uint64 clientId) { NOT_BUILT; }  // has left
  void BindNetPlayerEnduranceView() { NOT_SHOWN; }                  // their bars on the combat panel
  std::vector<uint64> AIPlayerRoles() const { NOT_BUILT; }          // role ids of the robots
};
