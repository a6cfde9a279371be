#pragma once
#include <string>

#include "battle/StateEventType.h"
#include "battle/unit/UnitTypes.h"
#include "lang/Lang.h"

class EntityPlayerBase;

// What one player state leaves for the next.
struct FSMData {
  Boxed SharedData0;
  Boxed SharedData1;
};

class IStatePlayer {
 public:
  virtual ~IStatePlayer() = default;
};

class PlayerStateSkill : public IStatePlayer {
 public:
  UnitSkillSlotType SlotType{};  // of the skill that it plays
};

// The state machine of a hero.
class FSMMotion {
 public:
  bool ChangeStatus(EntityPlayerBase& owner, const std::string& newState, const Args& args) { NOT_BUILT; }
  bool ForceChangeStatus(EntityPlayerBase& owner, const std::string& newState, const Args& args) { NOT_BUILT; }
  void ProcessEvent(EntityPlayerBase& owner, StateEventType event, const Args& args) { NOT_BUILT; }
  void ForceProcessEvent(EntityPlayerBase& owner, const std::string& state, StateEventType event, const Args& args) {
    NOT_BUILT;
  }
  void UpdateState(EntityPlayerBase& owner) { NOT_BUILT; }
  Ptr<IStatePlayer> GetState(const std::string& name) { NOT_BUILT; }
};
