#pragma once
#include <string>
#include <vector>

#include "battle/action/ActionEventDataBase.h"
#include "battle/action/RoleActionData.h"

NAMED_ENUM(AttackAreaType, ATTACK, Killed);  // Killed executes one who is weak enough

// What all attacks have that strike with a shape for a span of an action.
class ActionAttackEventData : public ActionEventDataBase {
 public:
  AttackAreaType attackAreaType{};
  int32 hurtID = 0;
  std::string hitDirectionParent;  // virtual point; empty: none
  Vector3 hitDeltaEluAngle;        // set on that point
  float hitHeight = 0;
};

struct AttackAreaPoint {
  Vector3 deltaPos, rotateAngle;
  AreaType areaType{};
  Vector3 size;  // of a box; x is the radius of a sphere
  float radius = 0;
};

// Spheres and boxes that hang from one virtual point.
class ActionAttackAreaEventData final : public ActionEventData<ActionAttackAreaEventData, ActionAttackEventData> {
 public:
  std::string parentTransformName = "hero";
  std::vector<AttackAreaPoint> points;
  bool isHitReturn = false;
  Handle<EntityBase> hitReturnTarget;  // at the beginning; the attacker may turn to another
  int32 EmissionReduceByEnemy = 0;     // percent less for each one hit before
  int32 hurtCount = 0;                 // hit since the attack began

 protected:
  void OnStart() override;
  void OnActive() override;
  void OnEnd() override;
  void OnLeft() override;
};

// A sphere that grows or shrinks.
class ActionAttackSphereData final : public ActionEventData<ActionAttackSphereData, ActionAttackEventData> {
 public:
  std::string parentTransformName = "hero";
  Vector3 deltaPos;
  float startRadius = 0, endRadius = 0;
  float CurrentRadius = 0;

 protected:
  void OnStart() override;
  void OnActive() override;
  void OnEnd() override;
};

// Everything near the line between two virtual points.
class ActionAttackLineData final : public ActionEventData<ActionAttackLineData, ActionAttackEventData> {
 public:
  std::string startTransformName = "hero", endTransformName = "hero";
  Vector3 startDeltaPos, endDeltaPos;
  float radius = 0;
  bool ignoreYAxis = false;  // level, at the height of the attacker's body, and as long as this:
  float length = 0;

 protected:
  void OnStart() override;
  void OnActive() override;
  void OnEnd() override;
};
