#pragma once
#include "lang/Lang.h"

// What the endurance gauges of all fighters have in common.
class IEnduranceSystem : public Object {
 public:
  virtual float MaxEndurance() const = 0;
  virtual float CurEndurance() const = 0;
  virtual void SetMaxEndurance(float endurance) = 0;
  virtual void SetCurEndurance(float endurance) = 0;
  virtual bool BInStagger() const = 0;
  virtual float EnduranceRecovery() const { return 0; }  // a second
};

// The endurance gauge of heroes and of monsters that are no bosses.
class EnduranceSystem final : public IEnduranceSystem {
 public:
  int32 CurStatus = 1;  // the stance

  float MaxEndurance() const override { return maxEndurance_; }
  float CurEndurance() const override { return curEndurance_; }
  void SetMaxEndurance(float endurance) override { maxEndurance_ = endurance; }
  void SetCurEndurance(float endurance) override { curEndurance_ = endurance; }
  bool BInStagger() const override { NOT_BUILT; }
  float EnduranceRecovery() const override { return recovery_; }
  void SetEnduranceRecovery(float recovery) { recovery_ = recovery; }
  int32 StatusId() const { NOT_BUILT; }  // 1: staggered
  void PreEnterStaggerStatus() { NOT_BUILT; }
  float SPstateSpeedScale() { NOT_BUILT; }  // of the present stance
  void Init(int32 uid, bool isMonster, float maxEndurance, float recovery, int32 jobSign) { NOT_BUILT; }
  bool RecoverEndurance(float delta) { NOT_BUILT; }  // below 1: a share of the maximum; is it full now?

 private:
  float maxEndurance_ = 0, curEndurance_ = 0;
  float recovery_ = 0;
};
