#pragma once
#include <vector>

#include "engine/scene/SceneObject.h"

// Walks its object to a place, round what is in the way, while it is enabled. Where that can't be reached it goes as
// near as it can. Away from floors it goes straight on and stops at what is solid.
class NavMeshAgent final : public Component {
 public:
  float speed = 3.5f;        // units a second
  float acceleration = 8;    // units a second, each second
  float angularSpeed = 720;  // degrees a second
  float stoppingDistance = 0;

  void SetDestination(Vector3 destination);
  Vector3 Destination() const { return destination_; }
  bool HasArrived() const;  // or is as near as it can be
  float CurrentSpeed() const { return currentSpeed_; }

  void Update() override;
  void OnDisable() override;
  void Fields(FieldList& f) override {
    f("speed", speed)("acceleration", acceleration)("angularSpeed", angularSpeed)("stoppingDistance", stoppingDistance);
  }

 private:
  void Walk(Vector3 step) const;

  Vector3 destination_;
  Vector3 pathEnd_;               // the destination for which the way was found
  std::vector<Vector3> corners_;  // still ahead
  float currentSpeed_ = 0;
  bool isOnMesh_ = false;
};
