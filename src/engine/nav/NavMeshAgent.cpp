/*
 * Keeps an object walking along a list of corners. SetDestination fills the list from the mesh,
 * Update uses it up from the front, and Walk moves the object and sets its height. Without a way,
 * the destination becomes the only corner and isOnMesh_ turns false, so Walk goes straight there.
 * An empty list means standing still.
 */
#include "engine/nav/NavMeshAgent.h"

#include "engine/nav/NavMesh.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Time.h"

void NavMeshAgent::SetDestination(Vector3 destination) {
  if (!destination.IsFinite()) return;
  destination_ = destination;
  // The way to one who runs about is found anew only once he is elsewhere as seen from here.
  constexpr float kElsewhere = 0.1f;  // of the distance
  // With 20 units to go, the goal must move by more than 2. It is compared with pathEnd_, not with
  // the last destination, so that small moves add up.
  float moved = Vector3::Distance(destination, pathEnd_);
  if (!corners_.empty() && moved <= kElsewhere * Vector3::Distance(destination, object->Position())) return;
  pathEnd_ = destination;
  NavMesh* mesh = NavMesh::OfLevel();
  corners_ = mesh ? mesh->FindPath(object->Position(), destination) : std::vector<Vector3>();
  isOnMesh_ = !corners_.empty();
  if (!isOnMesh_) corners_ = {destination};
}

void NavMeshAgent::OnDisable() {
  corners_.clear();
  currentSpeed_ = 0;
}

// The stopping distance counts only at the last corner; those before it are walked to the full.
bool NavMeshAgent::HasArrived() const {
  return corners_.empty() ||
         (corners_.size() == 1 && (corners_[0] - object->Position()).Flat().Length() <= stoppingDistance);
}

void NavMeshAgent::Update() {
  Vector3 position = object->Position();
  if (HasArrived()) {
    currentSpeed_ = 0;
    return;
  }
  currentSpeed_ = std::min(currentSpeed_ + acceleration * Time::deltaTime, speed);
  float left = currentSpeed_ * Time::deltaTime;

  // Heights come from the floor below, so only the way across counts.
  Vector3 place = position;
  // One frame may pass several corners: with 0.5 left and a corner 0.3 away, 0.2 goes towards the
  // next.
  while (!corners_.empty() && left > 0) {
    Vector3 way = (corners_.front() - place).Flat();
    float length = way.Length();
    if (length > left) {
      place += way * (left / length);
      break;
    }
    place += way;
    left -= length;
    corners_.erase(corners_.begin());
  }
  Vector3 step = (place - position).Flat();
  if (step.Normalized() != Vector3::zero)
    object->SetRotation(
        Quaternion::RotateTowards(object->Rotation(), Quaternion::LookRotation(step), angularSpeed * Time::deltaTime));
  Walk(step);
}

void NavMeshAgent::Walk(Vector3 step) const {
  if (!isOnMesh_) {
    if (auto controller = Get<CharacterController>())
      controller->Move(step);
    else
      object->Translate(step);
    return;
  }
  constexpr float kAbove = 1, kBelow = 3;
  static const int32 floors = Layers::Mask(Layers::Find("Floor"));
  Vector3 place = object->Position() + step;
  // Looks from 1 above the new place to 3 below it; without a hit the height stays.
  if (auto floor = Physics::Raycast({place + Vector3::up * kAbove, Vector3::down}, kAbove + kBelow, floors))
    place.y = floor->point.y;
  object->SetPosition(place);
}
