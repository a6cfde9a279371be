#pragma once
#include "engine/physics/Shape.h"
#include "engine/scene/Component.h"

class Mesh;

// What a collider is like in its object's own space. Each kind makes public what it has.
struct ColliderMeasures {
  Vector3 center;  // from the object
  Vector3 size = Vector3::one;
  float radius = 0.5f;
  float height = 2;  // from end to end
  Handle<Mesh> mesh;
};

// The body of an object in the physics world. It takes part while it is enabled on an active object, stands where its
// object stands at the moment of each question, and takes the object's scale.
class Collider : public Component, protected ColliderMeasures {
 public:
  Collider();

  using ColliderMeasures::center;
  bool isTrigger = false;  // reports who comes and goes instead of blocking

  Vector3 ClosestPoint(Vector3 point) const;  // the point itself when inside
  Bounds WorldBounds() const;
  uint32 Number() const { return number_; }      // in the order of creation
  uint32 Revision() const { return revision_; }  // another one each time its shape is found changed

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void Fields(FieldList& f) override { f("isTrigger", isTrigger)("center", center); }

 private:
  friend class Physics;
  friend class PhysicsWorld;
  friend class CharacterController;

  // Its shape is made anew only when its measures or its object's pose have changed.
  const Shape& WorldShape() const;
  bool HasSeenAll() const;
  void Measure() const;
  virtual Shape MakeShape() const = 0;

  // What every question reads stands together.
  bool hasMoved_ = false;         // or tried to, since the last fixed step
  mutable bool isMover_ = false;  // a controller, or on or below a rigid body: what triggers react to
  mutable uint32 seenPose_ = 0, seenBodies_ = 0;
  mutable ColliderMeasures seen_;
  mutable uint32 revision_ = 0;
  mutable Shape shape_;

  SceneObject* owner_ = nullptr;  // while it takes part
  size_t place_ = 0;              // in the list of those that take part
  uint32 number_;
  uint32 visit_ = 0;  // a new one each time it comes in
};

class BoxCollider final : public Collider {
 public:
  using Collider::size;
  void Fields(FieldList& f) override {
    Collider::Fields(f);
    f("size", size);
  }

 private:
  Shape MakeShape() const override;
};

class SphereCollider final : public Collider {
 public:
  using Collider::radius;
  void Fields(FieldList& f) override {
    Collider::Fields(f);
    f("radius", radius);
  }

 private:
  Shape MakeShape() const override;
};

class CapsuleCollider final : public Collider {  // along the object's y axis
 public:
  using Collider::height;
  using Collider::radius;
  void Fields(FieldList& f) override {
    Collider::Fields(f);
    f("radius", radius)("height", height);
  }

 private:
  Shape MakeShape() const override;
};

// For what stands still. Its triangles are solid from the side that they face; without a mesh there is nothing.
class MeshCollider final : public Collider {
 public:
  using Collider::mesh;
  void Fields(FieldList& f) override;

 private:
  Shape MakeShape() const override;
};

// A flat figure in the object's x and y, met from both sides: for what is tapped, not walked on.
class PolygonCollider final : public Collider {
 public:
  std::vector<Vector2> points;  // its outline, in either direction; settled before the first question
  void Fields(FieldList& f) override {
    Collider::Fields(f);
    f("points", points);
  }

 private:
  Shape MakeShape() const override;
};
