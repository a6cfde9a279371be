#pragma once
#include "engine/scene/Component.h"

// A camera that stays behind somebody and looks at him.
class Camera_SmoothFollowTest : public Component {
 public:
  Handle<SceneObject> target;
  float distance = 6.75f;     // behind him
  float height = 2.5f;        // above him
  float heightDamping = 2;    // share of the way a second
  float rotationDamping = 0;  // the same; 0: it keeps its heading

  void LateUpdate() override;
  void Fields(FieldList& f) override;
};

// Without anybody it follows the player.
class Camera_SmoothFollow final : public Camera_SmoothFollowTest {
 public:
  void Start() override;
};
