#pragma once
#include "core/Singletons.h"

enum class GuideFightEnum : int32 {
  Stage_Normal = 4,
  Stage_Fighting,
  Stage_JiaoHu,
  Stage_Dodge,
  Stage_Heavy = 9,
  Stage_SkillGrab = 11,
  Stage_SkillHurt,
  Stage_Ride = 14,
  Stage_Block,
  Stage_QTE = 20,
  Stage_Combo1Step1 = 22,
  Stage_End = 31
};

// How far the tutorial of fighting has come.
class GuideFightingManager {
 public:
  static Ptr<GuideFightingManager> Instance() { return Singleton<GuideFightingManager>::Instance(); }

  GuideFightEnum NowStage = GuideFightEnum::Stage_End;

  void CheckGuideFightingStage(GuideFightEnum done) {
    if (NowStage != GuideFightEnum::Stage_End) NOT_BUILT;
  }

  // Stages that need a living monster.
  bool CheckGuideFightingMonsterInvincible(GuideFightEnum stage) const {
    return stage == GuideFightEnum::Stage_Heavy || stage == GuideFightEnum::Stage_Block ||
           stage == GuideFightEnum::Stage_SkillHurt;
  }
};
