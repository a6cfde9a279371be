#pragma once
#include "engine/scene/Component.h"

// Stands between whoever wants a hero to act and its state machine: cool-downs, costs and targets.
class SkillUseCtrl final : public Component {
 public:
  void PlaySeniorDodge(int32 dogeType) { NOT_BUILT; }
  void StartSkill() { NOT_BUILT; }  // starts the cool-down of the skill that plays
  void Reset() { NOT_BUILT; }       // no skill has to cool down any more
};
