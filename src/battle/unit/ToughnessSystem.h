#pragma once
#include <string>

#include "lang/Lang.h"

// The toughness of a unit: hits wear it down, and one that takes the last of it breaks the unit's armour. Left alone
// for a while it is full again. A skill lends some that goes first.
class ToughnessSystem final : public Object {
 public:
  ToughnessSystem();
  ~ToughnessSystem() override;

  Action<float> onToughnessChange;  // of the bar that shows it

  float Toughness() const { return toughness_; }
  float ToughnessMax() const { return toughnessMax_; }
  float ExtraToughness() const { return extraToughness_; }
  void SetToughness(float toughness);
  void SetToughnessMax(float max) { toughnessMax_ = max; }
  void SetSkillToughness(float skillThoughness) { skillToughness_ = skillThoughness; }
  void SetExtraToughness(int32 extra);  // of the present combat status, in place of the last one's
  void Recover2Max() { SetToughness(toughnessMax_); }

  bool ArmorBreakStatus() const { return isBroken_; }
  void ResetArmorBreakStatus() { isBroken_ = false; }
  bool DeductToughness(float deltaTough);  // is its armour broken?
  void Clear();                            // stops recovering

 private:
  void Recover(float deltaTime);

  float toughness_ = 0, toughnessMax_ = 0;
  float skillToughness_ = 0;
  float extraToughness_ = 0;
  bool isBroken_ = false;
  float toughnessTime_ = 0;  // seconds since the last hit
  std::string timer_;
};
