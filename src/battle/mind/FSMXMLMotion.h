#pragma once
#include <string>

#include "battle/StateEventType.h"
#include "lang/Lang.h"

class EntityAIBase;

// One state of a monster's mind.
class IStateMonster {
 public:
  virtual ~IStateMonster() = default;
  std::string StateName = "Unknow", ActionName = "Unknow", StateGroupName = "Unknow";
};

// The state machine of a monster, as its file describes it.
class FSMXMLMotion {
 public:
  std::string sDefaultStateName = "standby";

  void UseAI(const std::string& aiXml, Handle<EntityAIBase> entity) { NOT_BUILT; }
  void UpdateState(Handle<EntityAIBase> owner) { NOT_BUILT; }
  void ProcessEvent(Handle<EntityAIBase> owner, StateEventType event, const Args& args) { NOT_BUILT; }
  void ForceProcessStateEvent(Handle<EntityAIBase> owner, StateEventType event, const Args& args) { NOT_BUILT; }
  void ChangeState(Handle<EntityAIBase> owner, const std::string& name) { NOT_BUILT; }
  void ChangeStatePvp(Handle<EntityAIBase> owner, const std::string& name) { NOT_BUILT; }
  Ptr<IStateMonster> GetCurrState() const { return nullptr; }
};
