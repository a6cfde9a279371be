#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

class EntityAIBase;
struct sTimerValueInfo;

// What happens when monsters enter and leave their states, and from time to time while they are in them. Most of it
// sets variables that conditions read: a monster's own, or those that all monsters share.
class FsmStateEvents {
 public:
  using Params = std::vector<std::string>;  // the first is not for the event

  FsmStateEvents();
  ~FsmStateEvents();

  static bool IsKind(std::string_view name);
  bool Run(const std::string& kind, Handle<EntityAIBase> entity, const Params& params);  // false: no such kind

  // Variables that were set for a while go back to "0".
  static void CheckResetTimerVal(EntityAIBase& entity);
  void CheckResetGlobalTimerVal();

  static void SetGlobalVar(EntityAIBase& entity, const std::string& name, const std::string& value);  // and tells it

 private:
  std::vector<sTimerValueInfo> m_sGlobalTimerValueInfo;
};
