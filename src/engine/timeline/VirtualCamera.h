#pragma once
#include "engine/scene/SceneObject.h"

// Stands on the main camera and lets it follow the virtual cameras of a timeline. Nothing is drawn, so the camera
// stays.
class VirtualCameraBrain final : public Component {};

class VirtualCamera final : public Component {
 public:
  Handle<SceneObject> follow, lookAt;
  void Fields(FieldList& f) override { f("follow", follow, Optional)("lookAt", lookAt, Optional); }
};
