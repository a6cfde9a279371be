#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

// Sets the feet of a figure on uneven ground. It only shows, so here it keeps its settings.
class FootGrounder final : public Component {
 public:
  struct Leg {
    Handle<SceneObject> pelvis, thigh, calf, foot, toe;
    Handle<SceneObject> target;
    void Fields(FieldList& f) {
      f("pelvis", pelvis, Optional)("thigh", thigh)("calf", calf)("foot", foot)("toe", toe)("target", target);
    }
  };
  Handle<SceneObject> pelvis;
  Handle<SceneObject> characterRoot;
  std::vector<Leg> legs;

  void Fields(FieldList& f) override {
    f("pelvis", pelvis, Optional)("characterRoot", characterRoot, Optional)("legs", legs);
  }
};
