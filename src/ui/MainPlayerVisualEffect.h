#pragma once
#include "engine/scene/Component.h"

class EntityPlayerMain;

// The plate above a hero's head.
class MainPlayerVisualEffect final : public Component {
 public:
  void Reset(Handle<EntityPlayerMain> player) { NOT_SHOWN; }  // a new plate, for the model that has just loaded
};
