/*
 * Breaks an object into the rigid bodies below it. Start collects them, DoBreak throws them,
 * Update moves them until they reach the object's own height, and DoDisappear dissolves them and
 * switches the object off. BreakNear starts this for what stands close to a point.
 */
#include "fx/effects/BreakObject.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/RigidBody.h"
#include "engine/scene/Random.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "fx/materials/DissolveCtrl.h"

void BreakObject::Start() {
  pieces_ = object->GetAllBelow<RigidBody>();
  // The object's own body must not fly as a piece, because its height serves as the ground in
  // Update.
  std::erase_if(pieces_, [this](auto& piece) { return piece->object == object; });
  coll_ = Get<Collider>();
}

void BreakObject::DoBreak(Vector3 direction) {
  isbroken = true;
  if (coll_) coll_->SetEnabled(false);
  for (auto& piece : pieces_) {
    if (!piece) continue;
    piece->useGravity = true;
    piece->isKinematic = false;
    // The direction isn't normalised, so its length counts: with maxForce 5 and a length of 0.5 a
    // piece gains a speed of 1.25 to 2.5.
    piece->velocity += direction * Random::Range(maxForce * 0.5f, maxForce);
  }
  StartRoutine(DoDisappear());
}

// Its pieces fly, and stay where they come down.
void BreakObject::Update() {
  if (!isbroken) return;
  const float ground = object->Position().y;
  for (auto& piece : pieces_) {
    if (!piece) continue;
    piece->velocity += Physics::gravity * Time::deltaTime;
    Vector3 place = piece->object->Position() + piece->velocity * Time::deltaTime;
    if (place.y <= ground) {
      place.y = ground;
      piece->velocity = {};
    }
    piece->object->SetPosition(place);
  }
}

void BreakObject::BreakNear(Vector3 place) {
  // Skips the physics query when no breakable object is enabled.
  if (standing_ == 0) return;
  for (auto& collider : Physics::OverlapSphere(place, 1))
    if (auto breakable = collider->Get<BreakObject>()) breakable->DoBreak(collider->object->Position() - place);
}

Routine BreakObject::DoDisappear() {
  AWAIT(Seconds(2));
  for (auto& piece : pieces_)
    if (auto dissolve = piece ? piece->Get<DissolveCtrl>() : nullptr) dissolve->bStart = true;
  // The second wait gives the pieces time to dissolve before the object goes, 4 s after the break
  // in all.
  AWAIT(Seconds(2));
  object->SetActive(false);
}
