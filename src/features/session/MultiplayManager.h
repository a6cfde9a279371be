#pragma once
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"
#include "features/rooms/CustomRoomProperty.h"

struct CustomRoomProperty;

enum class MultiplayerType : int32 { None, PVP, TeamBattle, BossRush = 4, InstanceRank = 8 };

// The multiplayer room that this client is in.
class MultiplayManager {
 public:
  static Ptr<MultiplayManager> Instance() { return Singleton<MultiplayManager>::Instance(); }

  Shared<CustomRoomProperty> RoomProperty;  // absent outside of rooms
  static bool IsTeamBattle() {
    auto room = Instance()->RoomProperty;
    return room && static_cast<MultiplayerType>(room->BattleMode) == MultiplayerType::TeamBattle;
  }
  static bool HasPlayersInBattle() { NOT_BUILT; }  // that live
  bool IsUseAI = false;                            // members are driven by AI
  bool IsLevelFinish = false;                      // the room's level is over for this client
  MultiplayerType SelectMode = MultiplayerType::None;

  static void SetPlayerMode(MultiplayerType mode) { Instance()->SelectMode = mode; }
  static void OpenUI(std::string_view screen) { NOT_SHOWN; }  // in place of the present one of the lobby
  MultiplayerType BattleMode() const;  // of the room
  bool IsInMultiplayBattle(MultiplayerType mode) const;
  void ChangeRoomStateToEnding() { NOT_BUILT; }
  void ChangeRoomStateToFinish() { NOT_BUILT; }
  void InstanceRankStartHostConnect(const CustomRoomProperty& room) { NOT_BUILT; }  // others may join the fight
  void InstanceRankInfoClear() { IsLevelFinish = false; }
  void ClearUI() { NOT_SHOWN; }  // forgets the screens to go back to
  void OpenLastUI() { NOT_SHOWN; }
  void ChangeRoomStateToFighting() { NOT_BUILT; }
  void AddAIMembers(const std::vector<Shared<Proto::CS::OtherRoleInfoRes>>& roles) { NOT_BUILT; }
};
