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
  bool refresh = false, refreshOnUpdate = false;  // looks for new figures: once, or again and again
  float refreshInterval = 0.2f;                   // s

  void SetSpineMask();
  void Awake() override { SetSpineMask(); }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Mask(Handle<SkeletonAnimation> figure);
  float untilRefresh_ = 0;  // s
};
