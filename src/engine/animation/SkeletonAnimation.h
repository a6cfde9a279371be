#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "lang/Action.h"

// A flat figure moved by its own skeleton, drawn by ordinary renderers below it.
class SkeletonAnimation final : public Component {
 public:
  // Its meshes and materials were made anew: what had been set on them has to be set again.
  Event<Handle<SkeletonAnimation>> OnMeshAndMaterialsUpdated;

  std::string animation;
  bool loop = true;
  void SetAnimation(std::string name, bool isLoop) {
    animation = std::move(name);
    loop = isLoop;
  }

  void Start() override { OnMeshAndMaterialsUpdated(this); }
  void Fields(FieldList& f) override { f("animation", animation, Optional)("loop", loop, Optional); }
};
