#pragma once
#include "engine/scene/SceneObject.h"

// Keeps its object turned towards another.
class LookAtTarget final : public Component {
 public:
  Handle<SceneObject> Target;
  Vector3 EulerAnglesOff;  // and then so much further
};
