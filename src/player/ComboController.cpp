/*
 * Turns presses into skills by keeping a number that stands for the combo so far and looking it up
 * in the hero's combo table. DoComboAttack adds the press, picks a skill and has Play charge for
 * it and start the attack state. A few methods answer the same lookup ahead of time without
 * changing the number. CheckResetComboValue clears it when the hero leaves the attacks that make
 * up a combo.
 */
#include "player/ComboController.h"

#include <algorithm>

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/skill/EnduranceView.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/TimerBehaviour.h"
#include "data/DataManager.h"
#include "data/data_skill_combo.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/quests/achievements/AchievementMangaer.h"
#include "player/FSMMotion.h"
#include "player/MotionState.h"
#include "player/states/AttackStates.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

// What a press adds to the value.
int32 ValueOf(ComboTriggerType press) {
  // Each kind of press has its own decimal digit: two presses worth 1 and one worth 10 make 12.
  // The number counts presses but not their order, and a tenth press of one kind would carry into
  // the next digit.
  constexpr int32 kValues[] = {0, 1, 10, 100, 1000};
  return kValues[static_cast<size_t>(press)];
}

// Which state plays a skill; none for skills that are no part of combos.
const char* StateFor(const Data::SkillUpgrade& skill) {
  switch (static_cast<UnitSkillType>(skill.skill_type())) {
    case UnitSkillType::Common: return MotionState::LATTACK;
    case UnitSkillType::HeavyCommon: return MotionState::HATTACK;
    case UnitSkillType::Force: return MotionState::LongAttack;
    default: return nullptr;
  }
}

Shared<Data::SkillUpgrade> SkillOf(Ptr<Data::SkillCombo> row) {
  return row ? DataManager::Instance()->GetSkillUpgrade(row->skill_id(), 1) : nullptr;
}

Handle<FightUICommonPanel> FightPanel() { return GameUIRoots::Get<FightUICommonPanel>(); }

}  // namespace

// Tries to continue the combo, and if there is no such skill begins a new one with this press.
// From 2, a press worth 10 looks up 12; if that fails, the value becomes 10 and is looked up
// alone.
bool ComboController::DoComboAttack(EntityPlayerBase& owner, ComboTriggerType trigger) {
  comboValue_ += ValueOf(trigger);
  auto skill = TakeSkill(owner, trigger);
  if (!skill) {
    comboValue_ = ValueOf(trigger);
    skill = TakeSkill(owner, trigger);
  }
  if (!skill) {
    Console::Warning("A combo is misconfigured: " + NameOf(trigger) + ", " + std::to_string(comboValue_));
    return false;
  }
  const bool isPlayed = Play(owner, *skill);
  // Set even when Play has refused for lack of energy or endurance; the combo number isn't taken
  // back then either.
  owner.roleInfo->ToughLogic()->SetSkillToughness(static_cast<float>(skill->toughness_skill()));
  return isPlayed;
}

std::string ComboController::BreakSkillTimer(const UnitRoleInfo& role) {
  // The id keeps the timers of different fighters apart; TakeSkill ends the timer by this name.
  return "ChangeBreakSkill" + std::to_string(role.FightObjId);
}

// A break skill that a hit has armed goes first, once.
Shared<Data::SkillUpgrade> ComboController::TakeSkill(EntityPlayerBase& owner, ComboTriggerType trigger) const {
  UnitRoleInfo& role = *owner.roleInfo;
  auto row = role.GetCurComboSkill(trigger, comboValue_);
  const int32 breakSkill = role.SpecialBreakSkill;
  // With nothing armed the table decides. An armed skill is returned even if the combo has no row,
  // so it can also stand in for a press that leads nowhere.
  if (breakSkill == 0) return SkillOf(row);
  if (auto panel = FightPanel(); panel && row && IStatePlayer::IsOwnHero(owner))
    panel->ChangeBreakIcon(row->skill_id());
  // The timer ends and the id is cleared together, so the skill can't be taken twice.
  TimerBehaviour::Instance()->EndTimer(BreakSkillTimer(role));
  role.SpecialBreakSkill = 0;
  return DataManager::Instance()->GetSkillUpgrade(breakSkill, 1);
}

bool ComboController::Play(EntityPlayerBase& owner, const Data::SkillUpgrade& skill) const {
  const char* state = StateFor(skill);
  if (!state) {
    Console::Warning("A combo has a skill of the wrong type");
    return false;
  }
  auto energy = owner.roleInfo->EnergyLogic();
  const auto cost = static_cast<float>(skill.energy_expend());
  // The order matters: endurance is paid as part of the test, so energy is checked first and a
  // hero short of it loses no endurance. Mirrors skip the energy check but still go through
  // PayEndurance.
  const bool isPaid =
      (owner.IsMirror() || energy->IsEnergyEnough(cost)) &&
      PayEndurance(dynamic_cast<EntityPlayerMain&>(owner).RoleEnduranceView, static_cast<float>(skill.sp_expend()));
  if (!isPaid) return false;
  // Energy goes only after both tests have passed.
  energy->UseEnergy(cost);
  // The cast is unchecked: each state that StateFor names must be an AttackState.
  static_cast<AttackState&>(*owner.fsmMotion->GetState(state)).PlaySkill(owner, skill);
  if (state != MotionState::LongAttack && IStatePlayer::IsOwnHero(owner)) AchievementMangaer::UseComboSkill();
  return true;
}

// ---- Looking ahead

Shared<Data::SkillUpgrade> ComboController::NextSkill(const EntityPlayerBase& owner, ComboTriggerType trigger) const {
  const UnitRoleInfo& role = *owner.roleInfo;
  if (auto skill = SkillOf(role.GetCurComboSkill(trigger, comboValue_ + ValueOf(trigger)))) return skill;
  return SkillOf(role.GetCurComboSkill(trigger, ValueOf(trigger)));
}

int32 ComboController::GetEnergyNeeded(const EntityPlayerBase& owner, ComboTriggerType trigger) const {
  auto skill = NextSkill(owner, trigger);
  return skill ? skill->energy_expend() : 0;
}

// Also false while there is no fight panel, or when the skill's type is no part of combos.
bool ComboController::NeedEndurance(const EntityPlayerBase& owner, ComboTriggerType trigger) const {
  auto skill = NextSkill(owner, trigger);
  return skill && StateFor(*skill) && FightPanel();
}

// Asks only about continuing: a press that would merely begin a new combo gives false.
bool ComboController::IsCanCombo(const EntityPlayerBase& owner, ComboTriggerType trigger) const {
  return static_cast<bool>(owner.roleInfo->GetCurComboSkill(trigger, comboValue_ + ValueOf(trigger)));
}

// ---- The end of a combo

// Light and heavy attacks go on with one another; with two blades rolls and long attacks too.
void ComboController::CheckResetComboValue(const EntityPlayerBase& owner, const std::string& newState) {
  auto isPart = [&](const std::string& state) {
    if (state == MotionState::LATTACK || state == MotionState::HATTACK) return true;
    return owner.IsTwoBladeWeapon() && (state == MotionState::ROLL || state == MotionState::LongAttack);
  };
  // Compares the state being left with the new one, so it has to be called before
  // CurrentMotionState changes. From light to heavy the number stays; from light to a roll it is
  // cleared, unless the hero holds two blades.
  if (isPart(owner.CurrentMotionState) && !isPart(newState)) ResetComboValue();
}

void ComboController::AddCombo(const EntityPlayerBase& owner, int32 comboValue, ComboTriggerType trigger) {
  auto row = owner.roleInfo->GetCurComboSkill(trigger, comboValue);
  // A row is taken once; adding it again leaves the defaults alone.
  if (!row || Has(canComboAttackList_, row)) return;
  canComboAttackList_.push_back(row);
  auto skill = DataManager::Instance()->GetSkillUpgrade(row->change_default_skill(), 1);
  (row->trigger_type() == static_cast<int32>(ComboTriggerType::LAttack) ? lDefaultCombo : hDefaultCombo) = skill;
}

// Sets the number outright instead of adding a press, and looks the skill up without an armed
// break skill. It needs the main player to exist.
void ComboController::PlayGuideCombo(int32 comboValue, ComboTriggerType trigger) {
  EntityPlayerMain& hero = *AppGlobal::m_MainPlayer;
  comboValue_ = comboValue;
  auto skill = SkillOf(hero.roleInfo->GetCurComboSkill(trigger, comboValue));
  if (!skill)
    return Console::Warning("The guide's combo has no skill: " + std::to_string(comboValue) + ", " + NameOf(trigger));
  // The heavy attack state is entered directly, whatever type the skill has; Play then passes the
  // skill to the state that fits it.
  hero.fsmMotion->GetState(MotionState::HATTACK)->Enter(hero, {});
  Play(hero, *skill);
}
