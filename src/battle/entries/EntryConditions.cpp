// What must hold for an affix to begin, and to go on.
#include <algorithm>

#include "battle/entity/EntityBase.h"
#include "battle/entries/BuffItem.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/entries/EntryUtils.h"
#include "battle/entries/TargetFilter.h"
#include "battle/flow/BattleLogicManager.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/skill/EnergySystem.h"
#include "battle/unit/TotalHurt.h"
#include "battle/unit/UnitRoleInfo.h"
#include "core/common/Draws.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_buff_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_selection_target.pb.h"
#include "data/rows/Affixes.h"
#include "lang/Console.h"
#include "ui/GameUIRoots.h"
#include "ui/fight/FightUICommonPanel.h"

namespace {

// Returns false so that a check can report the fault and fail in one statement.
bool IsMalformed(const EntryItem& item) {
  Console::Error("An affix's condition is misconfigured: " + std::to_string(item.EntryData->id()));
  return false;
}

}  // namespace

// Affixes set off by damage may name the kinds of damage they answer to; one kind with a value
// above 0 is enough. Other triggers, and rows that name no kind, pass.
bool EntryControl::checkEntryTrigger(const EntryItem& item) const {
  if (item.TrigerType != ENTRY_TRIGGER_TYPE::ETT_AttackDamage &&
      item.TrigerType != ENTRY_TRIGGER_TYPE::ETT_BE_HIT_DAMAGE)
    return true;
  const auto& kinds = GetTriggerPrams(*item.EntryData);
  if (kinds.empty()) return true;
  constexpr int32 kTrueDamage = 6;
  // Once kinds are named, a check without damage in the context fails, as in the regular updates.
  return context_.damage && std::any_of(kinds.begin(), kinds.end(), [&](int32 kind) {
           // Kinds 1 to 5 stand for the HurtType of the same number, and 6 becomes 0 by the
           // remainder. A number outside 1 to 6 sets no limit.
           if (kind < 1 || kind > kTrueDamage) return true;
           return context_.damage->Val(static_cast<HurtType>(kind % kTrueDamage)) > 0;
         });
}

// With choice 0 every condition must pass; otherwise one is enough, but a limit that fails still
// refuses. With choice set, a failed life check and a won roll pass, while a passed life check and
// a lost roll do not. The first refusal returns at once, so a delay further back does not start
// its clock yet.
bool EntryControl::checkEntryCondition(EntryItem& item) {
  const Data::Entry& row = *item.EntryData;
  const bool isAny = row.choice() != 0;
  bool isOk = !isAny;
  for (auto& [kind, parameter] : ConditionsOf(row)) {
    if (kind == ENTRY_CONDITION_TYPE::ECT_Uncondition) continue;
    const bool passes = checkOneCondition(kind, parameter, item);
    // Limits hold even where any condition will do.
    const bool isLimit =
        kind == ENTRY_CONDITION_TYPE::ECT_PROBABILITY || kind == ENTRY_CONDITION_TYPE::ECT_TRIGGER_SPANE ||
        kind == ENTRY_CONDITION_TYPE::ECT_TRIGGERTIME_LIMIT || kind == ENTRY_CONDITION_TYPE::ECT_TRIGGER_CD;
    if (!passes && (!isAny || isLimit)) return false;
    isOk = isOk || passes;
  }
  if (!isOk) return false;
  // An affix of a buff also keeps the buff's interval, given in ms, between its beginnings. Once
  // at work it is not held to it.
  return !item.buff || item.IsEnable || item.GetTimeSpane(static_cast<float>(item.buff->buffData->interval()) / 1000);
}

bool EntryControl::checkOneCondition(ENTRY_CONDITION_TYPE kind, const std::string& parameter, EntryItem& item) {
  using enum ENTRY_CONDITION_TYPE;
  const int32 value = Ex::ParseInt(parameter);
  switch (kind) {
    case ECT_Uncondition: return true;
    // Chance, spacing and number of triggers matter only for beginning. An affix at work passes
    // them, or the next update would roll again and end it.
    case ECT_PROBABILITY: return item.IsEnable || CommonUtil::IsRadomTrue(value);
    case ECT_TRIGGER_SPANE: return item.IsEnable || item.GetTimeSpane(static_cast<float>(value) / 1000);
    case ECT_TRIGGERTIME_LIMIT: return item.IsEnable || item.TriggerCount < value;
    case ECT_TRIGGER_CD: return CheckDelay(parameter, item);
    case ECT_BUFF_Count:
    case ECT_COST_BUFF_Count: return CheckBuffCount(parameter, item);
    case ECT_Area_TargetCheck: return CheckArea(parameter, item);
    case ECT_ATTack_TargetCheck: return CheckOpponent(parameter, item);
    default: return CheckUnit(kind, value);
  }
}

// Of the unit itself; shares are percent.
bool EntryControl::CheckUnit(ENTRY_CONDITION_TYPE kind, int32 value) const {
  using enum ENTRY_CONDITION_TYPE;
  UnitBaseInfo& unit = *entity_->GetUnitInfo();
  const bool isHero = unit.unitType == UnitType::Player;
  // A value of 30 gives 0.3, so a unit with 250 of 1000 life passes ECT_HP_LESS.
  const float wanted = static_cast<float>(value) / 100;
  auto hp = [&] { return static_cast<float>(unit.Hp()) / static_cast<float>(unit.HpMax()); };
  auto endurance = [&] { return unit.EnduranceLogic()->CurEndurance() / unit.EnduranceLogic()->MaxEndurance(); };
  switch (kind) {
    case ECT_DEBUFF_STATE: return value == 0 || Ex::CheckDeBuffState(entity_->GetUnitInfo(), value);
    case ECT_HP_LESS: return hp() < wanted;
    case ECT_HP_EQUAL: return hp() == wanted;
    case ECT_HP_BIG: return hp() > wanted;
    case ECT_SP_LESS: return endurance() < wanted;
    case ECT_SP_EQUAL: return endurance() == wanted;
    case ECT_SP_BIG: return endurance() > wanted;
    case ECT_ENERGY_EQUAL: return isHero && unit.EnergyLogic()->GetEnergyPer() == wanted;
    case ECT_ENERGY_GREATER: return isHero && unit.EnergyLogic()->GetEnergyPer() >= wanted;
    // The test for a player must come before the cast, as only then the unit is taken for a
    // UnitRoleInfo.
    case ECT_HITS_COUNT: return isHero && static_cast<UnitRoleInfo&>(unit).ComboNumber() >= value;
    // 0 asks for nothing, 2 for BInBSStatus to be true, and other values for it to be false.
    case ECT_JOB_FORM: return value == 0 || (isHero && static_cast<UnitRoleInfo&>(unit).BInBSStatus() == (value == 2));
    case ECT_USE_SKILL_LINK: {
      auto panel = GameUIRoots::Get<FightUICommonPanel>();
      // The value is one above the group: 1 asks for group 0 and 2 for group 1. 0 takes either,
      // but the panel must be there.
      return panel && (value == 0 || value - panel->ThisGroupId == 1);
    }
    case ECT_EMPTY_SKILL_COUNT: return value == EntryUtils::GetEmptySkillLEaf(skillLinkDic_).empty;
    case ECT_EQUIP_SKILL_COUNT: return value == EntryUtils::GetEmptySkillLEaf(skillLinkDic_).filled;
    default: return false;
  }
}

// Whether enough of the fighters around pass: "comparison;count;selection;..."
bool EntryControl::CheckArea(const std::string& parameter, const EntryItem& item) const {
  auto parts = Split(parameter, ';');
  if (parts.size() < 3) return IsMalformed(item);
  // A copy, since the selections strike fighters off it one after another. For a parameter ending
  // in ";3;12;15", those left after both 12 and 15 are counted and compared with 3.
  auto around = BattleLogicManager::Instance()->battleEntities;
  for (size_t i = 2; i < parts.size(); i++) {
    auto row = DataManager::Instance()->GetSelectionTargetById(Ex::ParseInt(parts[i]));
    const bool hasCamp = entity_->GetUnitInfo()->Kyv2NewCamp != Data::Camp{};
    // A unit without a camp skips the choice by camp, as in ChoseTarget.
    const auto camp = row && hasCamp ? static_cast<TargetSelection>(row->target_selection()) : TargetSelection::All;
    std::erase_if(around, [&](auto& other) { return !Ex::CheckTargetByCamp(entity_, other, camp); });
    Ex::TargetFilter(row, around, entity_, entity_->GetPos());
  }
  const auto wanted = static_cast<float>(Ex::ParseInt(parts[1]));
  return Ex::CheckVal(static_cast<ENTRY_Equal>(Ex::ParseInt(parts[0])), static_cast<float>(around.size()), wanted, 0);
}

// Whether who has hit this one, or whom it has hit, passes: "mode;selection;..."
bool EntryControl::CheckOpponent(const std::string& parameter, const EntryItem& item) const {
  auto parts = Split(parameter, ';');
  if (parts.size() < 2) return IsMalformed(item);
  // Who has hit this unit comes before whom it has hit, if the context should hold both.
  const auto opponent = context_.attack ? context_.attack : context_.AttackTarget;
  // Mode 1 examines the unit itself in relation to its opponent, other modes the opponent in
  // relation to the unit. All the selections listed must pass.
  const bool isOwn = Ex::ParseInt(parts[0]) == 1;
  return std::all_of(parts.begin() + 1, parts.end(), [&](const std::string& selection) {
    return Ex::CheckFilter(DataManager::Instance()->GetSelectionTargetById(Ex::ParseInt(selection)),
                           isOwn ? entity_ : opponent, isOwn ? opponent : entity_, entity_->GetPos());
  });
}

// The first time it waits so many seconds; after that it is always ready.
bool EntryControl::CheckDelay(const std::string& parameter, EntryItem& item) const {
  const int32 seconds = Ex::ParseInt(parameter, -1);
  if (seconds < 0) return false;
  // A time of 0 means that the clock has not started: this first check starts it and fails.
  if (item.TriggerTime == 0) {
    item.UpdateTriggerTime();
    return false;
  }
  if (item.TriggerCount > 0) return true;
  if (!item.GetTimeSpane(static_cast<float>(seconds))) return false;
  item.ResetTriggerTime();
  return true;
}

// "buff;count", or "count" of the buff that has brought the affix.
bool EntryControl::CheckBuffCount(const std::string& parameter, const EntryItem& item) const {
  auto parts = Split(parameter, ';');
  // In the short form an affix that no buff has brought has nothing to count and passes. In the
  // long form a missing buff fails.
  if (parts.size() < 2) return !item.buff || item.buff->buffTotalCount >= Ex::ParseInt(parameter);
  auto* buff = BuffDic.Find(Ex::ParseInt(parts[0]));
  return buff && (*buff)->buffTotalCount >= Ex::ParseInt(parts[1]);
}

// ECT_BUFF_Count only asks for stacks, while ECT_COST_BUFF_Count also takes them here: "12;3"
// takes 3 from buff 12, and "3" takes 3 from the buff that has brought the affix. Taking the last
// ones deletes that buff, which ProcessOneEntry has to reckon with.
void EntryControl::PayConditions(EntryItem& item) {
  for (auto& [kind, parameter] : ConditionsOf(*item.EntryData)) {
    if (kind != ENTRY_CONDITION_TYPE::ECT_COST_BUFF_Count) continue;
    auto parts = Split(parameter, ';');
    const Handle<BuffItem> buff = parts.size() < 2 ? item.buff : BuffDic.Or(Ex::ParseInt(parts[0])).Get();
    if (buff) ChangeBuffCount(*buff, -Ex::ParseInt(parts.back()));
  }
}
