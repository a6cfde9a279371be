#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

// A place in the city that opens something when the hero comes or touches it.
class SceneEventTrigger final : public Component {
 public:
  static void CreateSceneEventTrigger(const std::string& asset, Handle<SceneObject> place, Vector3 size,
                                      const std::string& name) {
    NOT_BUILT;
  }
  void onInteractEvent() { NOT_SHOWN; }  // what it opens
};
