#pragma once
#include "engine/scene/Component.h"

// Marks an object whose colliders, here and below, move about: triggers react to them. Nothing is simulated.
class RigidBody final : public Component {
 public:
  bool useGravity = true;
  bool isKinematic = false;
  Vector3 velocity;

  void OnEnable() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override { f("useGravity", useGravity)("isKinematic", isKinematic)("velocity", velocity); }
};
