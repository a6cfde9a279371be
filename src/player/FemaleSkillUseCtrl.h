#pragma once
#include "engine/scene/Component.h"

// Skills of the job with a second weapon, and their cool-downs.
class FemaleSkillUseCtrl final : public Component {
 public:
  void ResetSkill33() { NOT_BUILT; }
  void StartSkill(int32 skillId) { NOT_BUILT; }  // starts its cool-down
};
