#include "engine/physics/Collider.h"

#include "engine/physics/CharacterController.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/Mesh.h"

namespace {
uint32 created = 0;
}

Collider::Collider() : number_(++created) {}
Collider::~Collider() = default;

void Collider::OnEnable() { PhysicsWorld::Enter(*this); }
void Collider::OnDisable() { PhysicsWorld::Leave(*this); }

Vector3 Collider::ClosestPoint(Vector3 point) const { return Geometry::ClosestPoint(WorldShape(), point); }
Bounds Collider::WorldBounds() const {
  const Shape& shape = WorldShape();
  return {(shape.low + shape.high) / 2, (shape.high - shape.low) / 2};
}

const Shape& Collider::WorldShape() const {
  if (!IsMeasured()) Measure();
  return shape_;
}

bool Collider::IsMeasured() const {
  const SceneObject& owner = owner_ ? *owner_ : *object;
  return owner.PoseVersion() == seenPose_ && center == seenCenter_ && size == seenSize_ && radius == seenRadius_ &&
         height == seenHeight_ && seenBodies_ == PhysicsWorld::Bodies() && mesh == seenMesh_;
}

void Collider::Measure() const {
  seenCenter_ = center;
  seenSize_ = size;
  seenRadius_ = radius;
  seenHeight_ = height;
  seenMesh_ = mesh;
  seenBodies_ = PhysicsWorld::Bodies();
  seenPose_ = object->PoseVersion();
  shape_ = MakeShape();
  isMover_ = dynamic_cast<const CharacterController*>(this) || object->GetAbove<RigidBody>();
}

Shape BoxCollider::MakeShape() const {
  return Shape::MakeBox(object->TransformPoint(center), object->Rotation(), Vector3::Scale(size, object->Scale()) / 2);
}

Shape SphereCollider::MakeShape() const {
  Vector3 scale = object->Scale(), middle = object->TransformPoint(center);
  float largest = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
  return Shape::MakeCapsule(middle, middle, radius * largest);
}

static Shape MakeCapsule(Vector3 middle, Vector3 up, Vector3 scale, float radius, float height) {
  radius = std::abs(radius) * std::max(std::abs(scale.x), std::abs(scale.z));
  Vector3 reach = up * std::max(0.0f, std::abs(height * scale.y) / 2 - radius);
  return Shape::MakeCapsule(middle - reach, middle + reach, radius);
}
Shape CapsuleCollider::MakeShape() const {
  return MakeCapsule(object->TransformPoint(center), object->Up(), object->Scale(), radius, height);
}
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
  for (size_t i = 0; i + 2 < mesh->triangles.size(); i += 3)
    triangles.push_back({corner(i), corner(i + 1), corner(i + 2)});
  return Shape::MakeTriangles(std::move(triangles));
}

void RigidBody::OnEnable() { PhysicsWorld::BodiesChanged(); }
void RigidBody::OnDestroy() { PhysicsWorld::BodiesChanged(); }
