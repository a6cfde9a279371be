#pragma once
#include "lang/Abandon.h"
#include "ui/ScreenBase.h"

// Where the members of a room meet.
class RoomScreen : public ScreenBase {
 public:
  void Show(bool on) { NOT_SHOWN; }  // its content; the room stays
};
