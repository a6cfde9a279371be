#pragma once
#include "lang/Lang.h"

class CreateRoomPanel;
class LobbyPanel;
class RoomInfoItem;
enum class MultiplayerType : int32;
struct CustomRoomProperty;

// What the rooms of a mode have of their own in the game hall.
class RoomProperty {
 public:
  explicit RoomProperty(MultiplayerType type) : type(type) {}
  virtual ~RoomProperty() = default;
  MultiplayerType Type() const { return type; }
  bool IsCurrentPlayer(const CustomRoomProperty& property) const;  // a room of this mode

  virtual int32 RoomLimitNum() const = 0;  // seats
  virtual void ChangeCreatePanelState(CreateRoomPanel& createPanel) = 0;
  virtual void ChangeLobbyPanelState(LobbyPanel& lobbyPanel) = 0;
  virtual void ChangeRoomItemState(RoomInfoItem& item) = 0;

 private:
  const MultiplayerType type;
};
