#pragma once
#include "engine/scene/Component.h"

// The skills of a hero with two weapons.
class FemaleSkillUseCtrl final : public Component {
 public:
  void StartSkill(int32 skillId) { NOT_BUILT; }  // starts its cool-down
};
