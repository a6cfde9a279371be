#pragma once
#include "core/Singletons.h"

struct CustomRoomProperty;

enum class MultiplayerType : int32 { None, PVP, TeamBattle, BossRush = 4, InstanceRank = 8 };

// The multiplayer room that this client is in.
class MultiplayManager {
 public:
  static Ptr<MultiplayManager> Instance() { return Singleton<MultiplayManager>::Instance(); }

  Shared<CustomRoomProperty> RoomProperty;  // absent outside of rooms
  bool IsUseAI = false;                     // members are driven by AI
  bool IsLevelFinish = false;               // the room's level is over for this client
  MultiplayerType SelectMode = MultiplayerType::None;
};
