#pragma once
#include "engine/physics/Collider.h"

// An upright capsule that moves its object, stops at solid things and slides along them. Whoever writes the object's
// pose directly passes it by; the capsule then simply stands there.
class CharacterController final : public Collider {
 public:
  using Collider::height;
  using Collider::radius;

  // Sweeps the whole way, however long. Low edges and gentle slopes don't stop a level move: whoever keeps the object
  // on the floor lifts it. True when something solid was in the way. A disabled controller doesn't move.
  bool Move(Vector3 motion);
  bool IsGrounded() const;  // solid floor close below the foot
  void TakeLeave();         // of the triggers it is in: none hears that it is switched off
  bool slips = false;       // out between others who hem it in

  void Fields(FieldList& f) override {
    Collider::Fields(f);
    f("radius", radius)("height", height);
  }

 private:
  enum class Way { Free, Slid, Hemmed };  // the last: in a corner that others are a part of
  Shape MakeShape() const override;
  Way Slide(Shape& body, Vector3 motion, float gentle, float slimmer = 0);
  bool HasRoomBeyond(const Shape& body, Vector3 way) const;
  float held_ = 0;  // how far it has pushed without getting on
};
