/*
 * Turns the measures of each kind of collider into a shape in world space. Measure calls the
 * kind's MakeShape when something has changed and gives the result a new revision, by which
 * NavMesh notices changed levels. Enabling and disabling a collider makes it enter and leave the
 * physics world.
 */
#include "engine/physics/Collider.h"

#include "engine/physics/CharacterController.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"

namespace {
uint32 created = 0;
}

Collider::Collider() : number_(++created) {}

void Collider::OnEnable() { PhysicsWorld::Enter(*this); }
void Collider::OnDisable() { PhysicsWorld::Leave(*this); }

Vector3 Collider::ClosestPoint(Vector3 point) const { return Geometry::ClosestPoint(WorldShape(), point); }
Bounds Collider::WorldBounds() const {
  const Shape& shape = WorldShape();
  return {(shape.low + shape.high) / 2, (shape.high - shape.low) / 2};
}

void Collider::Measure() const {
  if (!HasSeenAll()) {
    // One counter for all colliders, so a body that replaces another brings a different number.
    static uint32 revisions = 0;
    revision_ = ++revisions;
    // Copies only the ColliderMeasures part of this object, to compare with later.
    seen_ = *this;
    seenPose_ = object->PoseVersion();
    shape_ = MakeShape();
  }
  // Outside the condition, since a rigid body may come or go above a collider whose shape stays
  // the same.
  seenBodies_ = PhysicsWorld::Bodies();
  isMover_ = dynamic_cast<const CharacterController*>(this) || object->GetAbove<RigidBody>();
}

Shape BoxCollider::MakeShape() const {
  return Shape::MakeBox(object->TransformPoint(center), object->Rotation(), Vector3::Scale(size, object->Scale()) / 2);
}

Shape SphereCollider::MakeShape() const {
  Vector3 scale = object->Scale(), middle = object->TransformPoint(center);
  // A sphere can't be stretched, so the largest scale counts: radius 0.5 at scale (1, 2, 1) gives
  // 1.
  float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
  return Shape::MakeCapsule(middle, middle, radius * largest);
}

static Shape MakeCapsule(Vector3 middle, Vector3 up, Vector3 scale, float radius, float height) {
  radius = std::abs(radius) * std::max(std::abs(scale.x), std::abs(scale.z));
  // From the middle to the centre of either round end: height 2 and radius 0.5 give 0.5. A height
  // below twice the radius gives a sphere.
  Vector3 reach = up * std::max(0.0f, std::abs(height * scale.y) / 2 - radius);
  return Shape::MakeCapsule(middle - reach, middle + reach, radius);
}
Shape CapsuleCollider::MakeShape() const {
  return MakeCapsule(object->TransformPoint(center), object->Up(), object->Scale(), radius, height);
}
// Stays upright however its object is turned.
Shape CharacterController::MakeShape() const {
  return MakeCapsule(object->TransformPoint(center), Vector3::up, object->Scale(), radius, height);
}

void MeshCollider::Fields(FieldList& f) {
  Collider::Fields(f);
  f("mesh", mesh, Optional);
}
Shape MeshCollider::MakeShape() const {
  if (!mesh) return {};
  std::vector<Shape::Triangle> triangles;
  auto corner = [&](size_t i) {
    return object->TransformPoint(center + mesh->vertices.at(static_cast<size_t>(mesh->triangles[i])));
  };
  // An incomplete triangle at the end is left out; an index beyond the vertices throws.
  for (size_t i = 0; i + 2 < mesh->triangles.size(); i += 3)
    triangles.push_back({corner(i), corner(i + 1), corner(i + 2)});
  return Shape::MakeTriangles(std::move(triangles));
}

// Twice the area of a triangle; positive when it runs to the left.
static float Turn(Vector2 a, Vector2 b, Vector2 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

Shape PolygonCollider::MakeShape() const {
  std::vector<Vector2> left = points;
  float area = 0;
  // Twice the signed area. Negative means that the outline runs clockwise, and the test for
  // corners that stick out needs left turns.
  for (size_t i = 0; i < left.size(); i++) area += Turn({}, left[i], left[(i + 1) % left.size()]);
  if (area < 0) std::reverse(left.begin(), left.end());

  // Corners that stick out are cut off until a triangle is left.
  std::vector<Shape::Triangle> triangles;
  while (left.size() >= 3) {
    // If no corner qualifies, the first is cut, so each round removes one and the loop ends. A
    // square takes two rounds.
    size_t count = left.size(), cut = 0;
    for (size_t i = 0; i < count; i++) {
      Vector2 a = left[(i + count - 1) % count], b = left[i], c = left[(i + 1) % count];
      bool isFree =
          Turn(a, b, c) > 0 && std::none_of(left.begin(), left.end(), [&](Vector2 p) {
            // Points that coincide with the triangle's own corners don't count as lying in it.
            return p != a && p != b && p != c && Turn(a, b, p) >= 0 && Turn(b, c, p) >= 0 && Turn(c, a, p) >= 0;
          });
      if (!isFree) continue;
      cut = i;
      break;
    }
    auto corner = [&](size_t i) { return object->TransformPoint(center + Vector3(left[(cut + count + i) % count])); };
    triangles.push_back({corner(count - 1), corner(0), corner(1)});
    // The same triangle the other way round, since each is solid only from the side that it faces.
    triangles.push_back({corner(1), corner(0), corner(count - 1)});
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(cut));
  }
  return Shape::MakeTriangles(std::move(triangles));
}

// Colliders remember in isMover_ whether a body is above them, so the physics world is told when
// one comes or goes.
void RigidBody::OnEnable() { PhysicsWorld::BodiesChanged(); }
void RigidBody::OnDestroy() { PhysicsWorld::BodiesChanged(); }
