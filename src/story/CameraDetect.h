#pragma once
#include "engine/scene/Component.h"

// Keeps its camera above the floor.
class CameraDetect final : public Component {
 public:
  void LateUpdate() override;

 private:
  Handle<SceneObject> heroTransform_;
};
