#pragma once
#include "engine/scene/Component.h"

// Skills of the job with a second weapon, and their cool-downs.
class FemaleSkillUseCtrl final : public Component {
 public:
  void ResetSkill33() { NOT_BUILT; }
  void SetPoZhaoSoulTimer(float time, bool isThound) { NOT_BUILT; }  // the break skill is ready so much sooner
  void StartSkill(int32 skillId) { NOT_BUILT; }  // starts its cool-down
};
