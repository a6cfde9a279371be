/*
 * Answers questions about where colliders stand: what a ray meets, what touches a sphere, whether
 * a box is taken. The searches walk the bodies of the wanted layers through PhysicsWorld::ForEach,
 * which brings their shapes up to date, and leave the arithmetic to Geometry. Ray directions are
 * normalized first, so that lengths along them are distances. Hits are ranked by distance and then
 * by collider number, because the order of the walk changes as colliders come and go.
 */
#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/physics/PhysicsWorld.h"

namespace {

struct Found {
  Geometry::Meeting meeting;
  uint32 number;  // of two at the same distance the older one comes first
  Collider* collider;
  bool operator<(const Found& other) const {
    return meeting.distance != other.meeting.distance ? meeting.distance < other.meeting.distance
                                                      : number < other.number;
  }
  RaycastHit Hit(Vector3 origin, Vector3 direction) const {
    return {origin + direction * meeting.distance, meeting.normal, meeting.distance, collider};
  }
};

// The space that a ray passes through: bodies outside it are left alone.
struct Span {
  Vector3 low, high;
  Span(Vector3 origin, Vector3 direction, float length) {
    // An unlimited length times a direction component of zero would give NaN, so the end is kept
    // finite.
    constexpr float kFar = 1e9f;
    Vector3 end = origin + direction * std::min(length, kFar);
    low = {std::min(origin.x, end.x), std::min(origin.y, end.y), std::min(origin.z, end.z)};
    high = {std::max(origin.x, end.x), std::max(origin.y, end.y), std::max(origin.z, end.z)};
  }
};

}  // namespace

std::optional<RaycastHit> Physics::Raycast(const Ray& ray, float length, int32 layers) {
  Vector3 direction = ray.direction.Normalized();
  if (direction == Vector3::zero || !IsUsable(ray.origin)) return std::nullopt;
  // The allowed length serves as the first best distance. Cast narrows it, so later bodies have to
  // be at least as near.
  Found nearest{{length, {}}, 0, nullptr};
  Span span(ray.origin, direction, length);
  PhysicsWorld::ForEach(layers, [&](Collider& collider, const Shape& shape) {
    if (!shape.IsNear(span.low, span.high)) return;
    Found found{nearest.meeting, collider.Number(), &collider};
    // Cast lets an equal distance through, and the smaller number then wins. The first hit is
    // taken without comparing, since the starting entry's number 0 would win at exactly the full
    // length.
    if (Geometry::Cast(shape, ray.origin, direction, found.meeting) && (!nearest.collider || found < nearest))
      nearest = found;
  });
  if (!nearest.collider) return std::nullopt;
  return nearest.Hit(ray.origin, direction);
}

std::optional<RaycastHit> Physics::Linecast(Vector3 from, Vector3 to, int32 layers) {
  // Raycast normalizes the difference, so the length goes along separately. Equal ends give a zero
  // direction and no hit.
  return Raycast({from, to - from}, Vector3::Distance(from, to), layers);
}

std::vector<RaycastHit> Physics::RaycastAll(const Ray& ray, float length, int32 layers) {
  static std::vector<Found> all;
  all.clear();
  Vector3 direction = ray.direction.Normalized();
  if (direction == Vector3::zero || !IsUsable(ray.origin)) return {};
  Span span(ray.origin, direction, length);
  PhysicsWorld::ForEach(layers, [&](Collider& collider, const Shape& shape) {
    if (!shape.IsNear(span.low, span.high)) return;
    // Starts from the full length each time, so a near body doesn't hide those behind it.
    Found found{{length, {}}, collider.Number(), &collider};
    if (Geometry::Cast(shape, ray.origin, direction, found.meeting)) all.push_back(found);
  });
  std::sort(all.begin(), all.end());
  std::vector<RaycastHit> hits;
  hits.reserve(all.size());
  for (auto& found : all) hits.push_back(found.Hit(ray.origin, direction));
  return hits;
}

std::vector<Handle<Collider>> Physics::OverlapSphere(Vector3 center, float radius, int32 layers) {
  std::vector<Handle<Collider>> found;
  Shape sphere = Shape::MakeCapsule(center, center, radius);
  PhysicsWorld::ForEach(layers, [&](Collider& collider, const Shape& shape) {
    if (Geometry::Overlap(sphere, shape)) found.push_back(&collider);
  });
  return found;
}

bool Physics::CheckBox(Vector3 center, Vector3 halfSize, int32 layers) {
  bool isTaken = false;
  Shape box = Shape::MakeBox(center, Quaternion::identity, halfSize);
  PhysicsWorld::ForEach(layers, [&](Collider& collider, const Shape& shape) {
    // ForEach can't be stopped early, so once the box is taken the remaining overlap tests are
    // skipped here.
    isTaken = isTaken || (!collider.isTrigger && Geometry::Overlap(box, shape));
  });
  return isTaken;
}

void Physics::IgnoreLayerCollision(int32 layerA, int32 layerB, bool ignore) {
  PhysicsWorld::Ignore(layerA, layerB, ignore);
}
void Physics::IgnoreCollision(Handle<Collider> a, Handle<Collider> b, bool ignore) {
  PhysicsWorld::Ignore(*a, *b, ignore);
}
