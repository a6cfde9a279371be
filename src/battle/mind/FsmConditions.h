#pragma once
#include <string>

#include "lang/Lang.h"

class EntityAIBase;
struct LinkState;

// What monsters look at before they change to another state.
class FsmConditions {
 public:
  bool AllConditionPass(Handle<EntityAIBase> entity, const LinkState& link) { NOT_BUILT; }
  static bool GetCaseValue(const std::string& sOPType, float value, float fValue1, float fValue2) { NOT_BUILT; }
  void UpdateStateInfo(Handle<EntityAIBase> entity, const std::string& nextStateName) { NOT_SHOWN; }  // looks around
  void ResetStateInfo(Handle<EntityAIBase> entity);  // at each change of state
};
