#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

// Lets hair and cloth below a node swing along. It only shows, so here it keeps its settings.
class SpringBone final : public Component {
 public:
  Handle<SceneObject> root;
  Vector3 force;  // from outside, in the world
  void Fields(FieldList& f) override { f("root", root, Optional)("force", force, Optional); }
};
