#pragma once
#include "engine/scene/Component.h"

// The chat of those who share a room, as the host keeps it.
class RoomPanel final : public Component {
 public:
  void Init() { NOT_SHOWN; }
  void OnClose() {}  // also when it has never begun
};
