#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

class EntityAIBase;
enum class StateEventType : int32;
struct LinkState;

// What monsters look at before they change to another state. Each looks around right before its links are checked.
class FsmConditions {
 public:
  // The first group must hold, and one of the others if there are any. Kinds that nobody knows hold.
  bool AllConditionPass(Handle<EntityAIBase> entity, const LinkState& link) const;
  static std::string MistakeIn(std::string_view kind, const std::string& value);  // empty when it is right
  static bool GetCaseValue(const std::string& sOPType, float value, float fValue1, float fValue2);

  void UpdateStateInfo(Handle<EntityAIBase> entity);  // every frame; it also turns to its target
  void ResetStateInfo(Handle<EntityAIBase> entity);   // at each change of state

  // ---- What the last one has seen
  float fDistanceToEnemy = 0;              // to its target; without one they stay
  float fAngleToEnemy = 0;                 // of the target from where it looks, -180 to 180, clockwise
  std::vector<StateEventType> mEventList;  // since its machine last looked
};
