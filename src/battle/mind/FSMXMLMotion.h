#pragma once
#include <memory>
#include <string>
#include <vector>

#include "lang/Lang.h"

class EntityAIBase;
enum class StateEventType : int32;
struct FsmState;

// One state of one monster.
class StateCommon {
 public:
  explicit StateCommon(const FsmState& data);

  const FsmState& data;
  const std::string &StateName, &ActionName, &StateGroupName;

 private:
  friend class FSMXMLMotion;
  std::vector<float> timers_;  // s since each of its events has last come round
};

// The state machine of a monster or an NPC, as its file describes it. The entity drives it.
class FSMXMLMotion {
 public:
  std::string sDefaultStateName = "standby";
  std::string aiXml;  // its file

  void UseAI(const std::string& file, Handle<EntityAIBase> entity);  // from its start state on
  void UpdateState(Handle<EntityAIBase> owner);                      // every frame
  void ProcessEvent(Handle<EntityAIBase> owner, StateEventType event, const Args& args);
  void ForceProcessStateEvent(Handle<EntityAIBase> owner, StateEventType event, const Args& args);  // acts at once
  void ChangeState(Handle<EntityAIBase> owner, const std::string& name);  // an unknown name changes nothing
  void ChangeStatePvp(Handle<EntityAIBase> owner, const std::string& name) { ChangeState(owner, name); }  // the host's
  Ptr<StateCommon> GetCurrState() const { return curState_; }
  Ptr<StateCommon> GetState(const std::string& name) const;

 private:
  enum class Change { Refused, Done, Nothing };

  void InitStates(const std::string& aiXml);
  Ptr<StateCommon> ChooseState(Handle<EntityAIBase> owner);
  Ptr<StateCommon> GetNextState(StateCommon& from, Handle<EntityAIBase> owner) const;
  Change stateChange(Handle<EntityAIBase> owner, Ptr<StateCommon> next);
  void SetCurState(Handle<EntityAIBase> owner, Ptr<StateCommon> state);
  void RunEvents(const StateCommon& state, Handle<EntityAIBase> owner, const char* when) const;
  void RunTimers(StateCommon& state, Handle<EntityAIBase> owner) const;

  std::shared_ptr<const std::vector<FsmState>> file_;  // keeps what the states refer to
  Map<std::string, std::unique_ptr<StateCommon>> states_;
  Ptr<StateCommon> curState_;
  float sinceDecision_ = 0;  // s
  bool passesOn_ = false;    // to another state with the next decision, it seems
};
