#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "ui/ScreenBase.h"

// The board of modes.
class RoomSelectModePanel : public Component {
 public:
  void SelectGames(int32 game) { NOT_SHOWN; }  // 1 duel, 2 team battle, 3 trial, 4 ranked instance
};
class RoomMainPanel : public Component {
 public:
  void ClickCreateRoom() { NOT_SHOWN; }
};
class CreateRoomPanel : public Component {
 public:
  void SetRoomName(const std::string& name) { NOT_SHOWN; }
};

// Rooms for several players.
class RoomScreen : public ScreenBase {
 public:
  Handle<RoomSelectModePanel> selectModePanel;
  Handle<RoomMainPanel> mainPanel;
  Handle<CreateRoomPanel> createRoomPanel;
  void Show(bool on) { NOT_SHOWN; }  // its content; the room stays
};
