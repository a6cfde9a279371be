#pragma once
#include "engine/scene/Component.h"

// The skills of a transformed hero.
class BSSkillUseCtrl final : public Component {
 public:
  void StartSkill() { NOT_BUILT; }  // starts the cool-down of the skill that plays
};
