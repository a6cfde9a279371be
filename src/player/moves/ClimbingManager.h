#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"
#include "engine/scene/Routine.h"

// Walls of a level that the hero can climb: from an area at their foot to one at their top. On the wall he is in his
// state CLIMB.
class ClimbingManager final : public BehaviorSingleton<ClimbingManager> {
 public:
  bool IsInClimingArea = false;
  bool IsInClimbingStatus = false;  // until he reaches the top
  static constexpr float ClimendDistance = 2.3f;

  // From the level's triggers; groups are those of spawn points.
  void EnterClimbingStartArea(int32 refreshID);
  void LeaveClimbingStartArea();
  void EnterClimbingEndArea(const std::vector<std::string>& params);

  void Offer();  // the wall before which he stands

  void EnterClimbingStatus();
  void LeaveWall();  // before the top
  void LeaveClimbingStatus(int32 refreshGroupID);
  static Handle<SceneObject> GetNearestTransform(const std::vector<Handle<SceneObject>>& points);  // to the hero
  static float GetClimbHeightDelta();

 private:
  void _MsgStartClimb();
  Routine _PRE_startClimb();
  int32 startAreaGroupID = 0;
};
