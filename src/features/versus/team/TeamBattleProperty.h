#pragma once
#include "features/rooms/hall/RoomProperty.h"
#include "features/session/MultiplayManager.h"

// Team battles in the game hall, where they look like all others.
class TeamBattleProperty final : public RoomProperty {
 public:
  TeamBattleProperty() : RoomProperty(MultiplayerType::TeamBattle) {}
  int32 RoomLimitNum() const override { return 10; }
  void ChangeCreatePanelState(CreateRoomPanel&) override {}
  void ChangeLobbyPanelState(LobbyPanel&) override {}
  void ChangeRoomItemState(RoomInfoItem&) override {}
};
