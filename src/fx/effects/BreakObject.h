#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class Collider;
class RigidBody;

// A thing that bursts into its pieces when something hits it nearby.
class BreakObject final : public Component {
 public:
  float maxForce = 5;  // of the push that a piece gets
  bool isbroken = false;

  void DoBreak(Vector3 direction);
  static void BreakNear(Vector3 place);  // all within 1

  void Start() override;
  void Update() override;
  void OnEnable() override { standing_++; }
  void OnDisable() override { standing_--; }
  void Fields(FieldList& f) override { f("maxForce", maxForce, Optional); }

 private:
  Routine DoDisappear();
  static inline int32 standing_ = 0;  // without any nobody needs to look for them
  std::vector<Handle<RigidBody>> pieces_;
  Handle<Collider> coll_;
};
