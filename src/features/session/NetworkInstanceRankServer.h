#pragma once
#include "engine/scene/Maths.h"
#include "features/session/RelaySceneClient.h"

// Ranked instances played together.
class NetworkInstanceRankServer final : public RelaySceneServer {
 public:
  int32 EntryRandomSeed = 0;  // from which everybody draws the monsters' affixes

  Handle<EntityPlayerMain> GetAliveRole() const { NOT_BUILT; }  // absent: all are dead
  bool GetIsHelp() const { NOT_BUILT; }                         // a member came to help
  void RoomResServerRpc(bool isWon) { NOT_BUILT; }              // the result, for everybody
  void RoleHelpServerRpc(bool isWon) { NOT_BUILT; }
  void RoleContaminateServerRpc(bool isWon) { NOT_BUILT; }
  void CheckLevelFinishServerRpc(bool isLost) { NOT_BUILT; }
  void MultiplayerRoleDeadServerRpc() { NOT_BUILT; }
  void DOAEffShowServerRpc(const std::string& image, Vector3 place, float delay) { NOT_BUILT; }
};
