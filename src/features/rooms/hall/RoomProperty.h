/*
 * Describes what differs between room modes in the hall, so that panels can ask one interface
 * instead of testing the mode. The base class gives two seats and leaves the panels unchanged; a
 * subclass overrides just the points where its mode differs.
 */
#pragma once
#include "lang/Lang.h"

class CreateRoomPanel;
class LobbyPanel;
class RoomInfoItem;
// The fixed underlying type lets RoomProperty store the enum by value without its full definition.
enum class MultiplayerType : int32;
struct CustomRoomProperty;

// What the rooms of a mode have of their own in the game hall.
class RoomProperty {
 public:
  explicit RoomProperty(MultiplayerType type) : type(type) {}
  // Virtual, so that deleting through a RoomProperty pointer destroys the right subclass.
  virtual ~RoomProperty() = default;
  MultiplayerType Type() const { return type; }
  bool IsCurrentPlayer(const CustomRoomProperty& property) const;  // a room of this mode

  virtual int32 RoomLimitNum() const { return 2; }  // seats
  virtual void ChangeCreatePanelState(CreateRoomPanel&) {}
  virtual void ChangeLobbyPanelState(LobbyPanel&) {}
  virtual void ChangeRoomItemState(RoomInfoItem&) {}

 private:
  const MultiplayerType type;
};

class BossRushProperty final : public RoomProperty {
 public:
  BossRushProperty();
};
class TeamBattleProperty final : public RoomProperty {
 public:
  TeamBattleProperty();
  int32 RoomLimitNum() const override { return 10; }
};
class InstanceRankRoomProperty final : public RoomProperty {
 public:
  InstanceRankRoomProperty();
  void ChangeCreatePanelState(CreateRoomPanel& createPanel) override;
};
class PVPRoomProperty final : public RoomProperty {
 public:
  PVPRoomProperty();
  void ChangeCreatePanelState(CreateRoomPanel& createPanel) override;
  void ChangeLobbyPanelState(LobbyPanel& lobbyPanel) override;
};
