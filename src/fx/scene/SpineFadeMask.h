#pragma once
#include "engine/scene/Component.h"

class SkeletonAnimation;

// Shows only a part of a flat figure: a rectangle or a circle with soft edges, as large as this object.
class SpineFadeMask final : public Component {
 public:
  enum class SpineMaskType : int32 { None, Rect, Circle, Circle2 };
  Handle<SceneObject> target;  // it, or what holds several
  SpineMaskType maskType{};
  float scaleRate = 2.5f, rectEdgeFade = 1;

  void SetSpineMask();
  void Awake() override { SetSpineMask(); }
  void Fields(FieldList& f) override;

 private:
  void Mask(Handle<SkeletonAnimation> figure);
};
