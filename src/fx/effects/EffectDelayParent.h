#pragma once
#include <limits>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Rides with a host for a while, stays behind where it is then, and is hidden later.
class EffectDelayParent final : public Component {
 public:
  bool autoDestroy = true;               // waits for somebody's Delay
  float DelayTime = 0, DestroyTime = 0;  // s, otherwise

  void SetOrigin(Handle<SceneObject> target, Handle<SceneObject> host);  // where it rides: at the target
  void Delay(float delay, float destroy, Handle<SceneObject> parent);

  void Start() override;
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  static constexpr double kNever = std::numeric_limits<double>::infinity();
  double leavesAt_ = kNever, hidesAt_ = kNever;  // s of game time
  Vector3 originPos_;
  Quaternion originRotation_;
};
