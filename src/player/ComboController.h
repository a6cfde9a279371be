#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "battle/unit/UnitTypes.h"
#include "lang/Lang.h"

class EntityPlayerBase;
class UnitRoleInfo;

// Makes combos of a hero's presses. Their value counts light ones in its ones, heavy ones in its tens, long ones in its
// hundreds and heavy long ones in its thousands: light, light, heavy is 12.
class ComboController {
 public:
  int32 CurrComboValue() const { return comboValue_; }

  // Plays and pays for the next step. When no combo goes on this way, a new one begins.
  bool DoComboAttack(EntityPlayerBase& owner, ComboTriggerType trigger);
  int32 GetEnergyNeeded(const EntityPlayerBase& owner, ComboTriggerType trigger) const;
  bool NeedEndurance(const EntityPlayerBase& owner, ComboTriggerType trigger) const;
  bool IsCanCombo(const EntityPlayerBase& owner, ComboTriggerType trigger) const;  // goes on, that is

  void CheckResetComboValue(const EntityPlayerBase& owner, const std::string& newState);  // before it is left
  void ResetComboValue() { comboValue_ = 0; }
  void AddCombo(const EntityPlayerBase& owner, int32 comboValue, ComboTriggerType trigger);  // the tutorial unlocks it
  const std::vector<Ptr<Data::SkillCombo>>& CanComboAttackList() const { return canComboAttackList_; }
  Shared<Data::SkillUpgrade> lDefaultCombo, hDefaultCombo;          // what the last unlocked ones change
  void PlayGuideCombo(int32 comboValue, ComboTriggerType trigger);  // the tutorial shows a step on the own hero
  static std::string BreakSkillTimer(const UnitRoleInfo& role);     // runs while a break skill is armed

 private:
  Shared<Data::SkillUpgrade> NextSkill(const EntityPlayerBase& owner, ComboTriggerType trigger) const;
  Shared<Data::SkillUpgrade> TakeSkill(EntityPlayerBase& owner, ComboTriggerType trigger) const;
  bool Play(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) const;

  int32 comboValue_ = 0;
  std::vector<Ptr<Data::SkillCombo>> canComboAttackList_;
};
