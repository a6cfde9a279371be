/*
 * Answers whether a position lies in one of several named volumes, for cameras that follow the
 * hero only there. AddSphere and AddBox create the volumes, Start gathers their colliders, and
 * IsInFollowArea tests against that list. Until Start has run the list is empty and every position
 * is accepted.
 */
#include "level/cameras/XoqComplexFollowArea.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Time.h"

Handle<SceneObject> XoqComplexFollowArea::AddVolume(const std::string& name, Vector3 position) {
  auto volume = SceneObject::Create(name, object);
  volume->SetPosition(position);
  return volume;
}

void XoqComplexFollowArea::AddSphere(const std::string& name, bool isActive, Vector3 position, float radius) {
  auto volume = AddVolume(name, position);
  volume->Add<SphereCollider>()->radius = radius;
  volume->SetActive(isActive);
}

void XoqComplexFollowArea::AddBox(const std::string& name, bool isActive, Vector3 position, Vector3 scale,
                                  Vector3 forward) {
  auto volume = AddVolume(name, position);
  volume->localScale = scale;
  volume->SetForward(forward);
  volume->Add<BoxCollider>();
  volume->SetActive(isActive);
}

void XoqComplexFollowArea::Start() {
  for (auto collider : object->GetAllBelow<Collider>()) {
    collider->SetEnabled(true);
    // The volumes only mark a region; as triggers they don't block bodies, and without renderers
    // they aren't seen.
    collider->isTrigger = true;
    if (auto renderer = collider->Get<MeshRenderer>()) renderer->SetEnabled(false);
    area_.push_back(collider);
  }
}

bool XoqComplexFollowArea::IsInFollowArea(Vector3 targetPos, const std::string& name, bool isAreaFollow,
                                          Handle<SceneObject>* found) const {
  if (found) *found = nullptr;
  if (name.empty() || area_.empty()) return true;
  for (auto& collider : area_) {
    // Several volumes may share a name, and the first that holds the target decides. Colliders
    // destroyed since Start are skipped.
    if (!collider || collider->object->name != name) continue;
    // Who is close to a box counts as inside.
    const float margin = collider.As<BoxCollider>() ? 1.0f : 0.0f;
    // A sphere has margin 0, so the closest point must be the target itself; a box also takes a
    // target up to 1 away.
    if (Vector3::Distance(collider->ClosestPoint(targetPos), targetPos) > margin) continue;
    if (found) *found = collider->object;
    return isAreaFollow;
  }
  // Also the answer when no volume has this name: with isAreaFollow on, the camera then follows
  // nowhere.
  return !isAreaFollow;
}

Vector3 XoqComplexFollowArea::followPos(Vector3 heroPos, Handle<SceneObject> go) const {
  const Vector3 way = go->Position() - heroPos;
  for (auto& hit : Physics::RaycastAll({heroPos, way}, way.Length()))
    if (hit.collider->object == go) return hit.point;
  // A step of deltaTime is one unit a second when called each frame, and it never goes past the
  // volume's centre.
  return Vector3::MoveTowards(heroPos, go->Position(), Time::deltaTime);
}
