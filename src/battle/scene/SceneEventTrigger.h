#pragma once
#include "engine/scene/Component.h"

// A place in the city that opens something when the hero comes or touches it.
class SceneEventTrigger final : public Component {
 public:
  void onInteractEvent() { NOT_SHOWN; }  // what it opens
};
