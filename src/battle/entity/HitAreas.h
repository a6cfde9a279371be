#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

class EntityBase;

// A sphere that follows a node of a model.
struct SphereData {
  Handle<EntityBase> entity;  // who is hit when the sphere is
  Handle<SceneObject> parent;
  Vector3 deltaPos;  // in the parent's space
  float radius = 0;
  std::string name;

  Vector3 CurPos() const { return parent->Position() + parent->TransformVector(deltaPos); }
};

// A box that follows a node of a model.
struct CubeData {
  Handle<EntityBase> entity;
  Handle<SceneObject> parent;
  Vector3 deltaPos;
  Vector3 rotate;
  std::string name;
  Vector3 area;  // its size
  Vector3 angle;

  Vector3 CurPos() const { return parent->Position() + parent->TransformVector(deltaPos); }
};
