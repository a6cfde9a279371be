#pragma once
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"

// Who takes part in physics, and who touches whom. Only the engine itself uses this.
class PhysicsWorld {
 public:
  static void Enter(Collider& collider);
  static void Leave(Collider& collider);
  static void BodiesChanged() { bodies_++; }

  // Tells the components of trigger volumes and of solid objects who has come, is there and has gone.
  static void Step();
  // Tells the triggers that somebody is in that he has gone.
  static void TakeLeave(const Collider& collider);
  // A moving controller has come up against something solid.
  static void NoteBump(Collider& controller, Collider& solid);

  static void Ignore(int32 layerA, int32 layerB, bool ignore);
  static void Ignore(const Collider& a, const Collider& b, bool ignore);

  // What stands in the way of a controller somewhere in these bounds: now, or as the last step or question saw it.
  static void FindObstacles(const Collider& controller, Vector3 low, Vector3 high, std::vector<Collider*>& found,
                            bool isNow = true);

  // Every body of these layers, brought up to date.
  template <class Visit>
  static void ForEach(int32 layers, Visit visit) {
    for (const Member& member : members_)
      if (layers >> (member.object->layer & 31) & 1) visit(*member.collider, member.collider->WorldShape());
  }
  static uint32 Bodies() { return bodies_; }

 private:
  struct Contact;
  struct Contacts;
  static bool IsPairIgnored(const Collider& a, const Collider& b);
  static bool CanTouch(const Collider& a, const Collider& b);

  struct Member {
    const SceneObject* object;
    Collider* collider;
  };
  static std::vector<Member> members_;
  static Contacts triggers_, solids_;
  static std::vector<Contact> bumps_;  // since the last step
  static inline uint32 visits_ = 0;
  static inline uint32 bodies_ = 0;  // changes whenever a rigid body comes or goes
};

inline bool Collider::HasSeenAll() const {
  const SceneObject& carrier = owner_ ? *owner_ : *object;
  return carrier.PoseVersion() == seenPose_ &&
         std::memcmp(static_cast<const ColliderMeasures*>(this), &seen_, sizeof seen_) == 0;
}

inline const Shape& Collider::WorldShape() const {
  if (seenBodies_ != PhysicsWorld::Bodies() || !HasSeenAll()) Measure();
  return shape_;
}
