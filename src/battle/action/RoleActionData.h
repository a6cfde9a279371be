#pragma once
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

class EntityBase;

// Where a model's file puts named points, hit spheres and colliders: at an offset from a node.
struct VirtualPointData {
  std::string parentTransformName, name;
  Vector3 deltaPos;
};
struct GetHitAreaData {
  std::string parentTransformName, name;
  Vector3 deltaPos;
  float radius = 0;
};
enum class AreaType : int32 { Sphere, Cube };
struct ColliderAreaData {
  std::string parentTransformName, name;
  AreaType areaType{};
  Vector3 deltaPos;
  float radius = 0;  // of a sphere
  Vector3 area;      // size of a box
  Vector3 angle;     // of a box
  bool IsDefaultCol = false;
};

// What an entity's model is like and what its actions do, from the model's file.
class RoleActionData {
 public:
  Handle<EntityBase> entity;  // who acts; of a mount, its rider
  Handle<SceneObject> entityGO;
  int32 currentLevel = 0;  // of the skill in use
  float beHittedRadius = 0.5f;
  std::vector<VirtualPointData> virtualPointsData;
  std::vector<GetHitAreaData> getHitAreasData;
  std::vector<ColliderAreaData> colliderAreaData;
  std::string preloadEffectids;

  // The normalised time of an action runs from 0 to 1.
  void Update(const std::string& actionName, float normalTime) { NOT_BUILT; }
  void Reset(const std::string& actionName) { NOT_BUILT; }
  void LoadActionItem(const std::string& actionName, const std::string& fileName, const std::string& path) {
    NOT_BUILT;
  }
};
