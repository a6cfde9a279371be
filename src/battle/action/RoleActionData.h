#pragma once
#include <string>
#include <vector>

#include "battle/action/ActionEventDataBase.h"
#include "lang/Map.h"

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
NAMED_ENUM(AreaType, Sphere, Cube);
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
  Map<std::string, Shared<ActionEventList>> ActionEvents;  // by the name of the animation
  std::string preloadEffectids;                            // "5001,5002,"

  RoleActionData Clone() const;  // with events of its own, for nobody yet

  // The normalised time of an action runs from 0 to 1. The first update after a reset chooses the action.
  void Update(const std::string& actionName, float normalTime);
  void Reset(const std::string& actionName);
  void End();  // what the present action has opened ends with it
  // Adds the events of a file that several models share.
  void LoadActionItem(const std::string& actionName, const std::string& fileName, const std::string& path);

  // What the attacks of actions refer to, in the order in which they begin: "attack01,attack02".
  std::vector<int32> GetHurtIds(const std::string& eventItemName) const;

 private:
  void MonsterDie(const std::string& actionName);
  float GetLengthByName(const std::string& name) const;  // s
  std::vector<int32> getEachHurtIds(const std::string& eachEventItemName) const;

  bool isChange = false;
  Shared<ActionEventList> aedbs;  // of the present action
};
