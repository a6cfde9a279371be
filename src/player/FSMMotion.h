#pragma once
#include <memory>
#include <string>
#include <unordered_map>

#include "battle/StateEventType.h"
#include "lang/Lang.h"
#include "player/ComboController.h"
#include "player/input/PreInPutKey.h"

class EntityPlayerBase;
class IStatePlayer;

// What one player state leaves for the next.
struct FSMData {
  Boxed SharedData0;
  Boxed SharedData1;
};

// The state machine of a hero: one object for each state. The present one is CurrentMotionState of the hero.
class FSMMotion {
 public:
  FSMMotion();
  ~FSMMotion();

  bool ChangeStatus(EntityPlayerBase& owner, const std::string& newState, const Args& args);  // not into the same
  bool ForceChangeStatus(EntityPlayerBase& owner, const std::string& newState, const Args& args);
  void ProcessEvent(EntityPlayerBase& owner, StateEventType event, const Args& args);
  void ForceProcessEvent(EntityPlayerBase& owner, const std::string& state, StateEventType event, const Args& args);
  void UpdateState(EntityPlayerBase& owner);
  bool IsMotionMove(const EntityPlayerBase& owner) const;
  Ptr<IStatePlayer> GetState(const std::string& name) const;

  const Args& EnteredWith() const { return enteredWith_; }  // the present state

  ComboController comboController;
  PreInPutKey presses;

 private:
  bool CanEnter(EntityPlayerBase& owner, IStatePlayer& state, const Args& args);

  std::unordered_map<std::string, std::unique_ptr<IStatePlayer>> states_;
  Args enteredWith_;
};
