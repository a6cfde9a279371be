#pragma once
#include "battle/skill/EnduranceSystem.h"

// The endurance gauge of a boss, which wears out in two stages.
class EnduranceSystem4Boss final : public IEnduranceSystem {
 public:
  int32 StatusId = 0;  // 0 normal, 1 and 2 worn out
  int32 LastStatusId = 0;

  void Init(float maxEndurance) { NOT_BUILT; }
  void SetInitMaxEndurance(float endurance) { NOT_BUILT; }
  float MaxEndurance() const override { return maxEndurance_; }
  float CurEndurance() const override { return curEndurance_; }
  void SetMaxEndurance(float endurance) override { maxEndurance_ = endurance; }
  void SetCurEndurance(float endurance) override { curEndurance_ = endurance; }
  bool BInStagger() const override { return StatusId != 0; }

 private:
  float maxEndurance_ = 0, curEndurance_ = 0;
};
