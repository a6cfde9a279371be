// Affixes that go with a skill: of the soul cores in its socket, and of yokes.
#include <algorithm>

#include "battle/action/emissions/EmissionManager.h"
#include "battle/entity/EntityBase.h"
#include "battle/entries/EntryControl.h"
#include "battle/entries/EntryItem.h"
#include "battle/skill/SkillLinkSystem.h"
#include "battle/unit/UnitBaseInfo.h"
#include "data/DataManager.h"
#include "data/data_function_entry.pb.h"

// Null if the link or the position has no affixes. The pointer leads into soulcoreEntry_ itself,
// so it must not be kept beyond a change of that map.
const EntryControl::Items* EntryControl::SkillEntries(int32 link, int32 position) const {
  auto* positions = soulcoreEntry_.Find(link);
  return positions ? positions->Find(position) : nullptr;
}

void EntryControl::UseSkill(int32 link, int32 position, ENTRY_TRIGGER_TYPE kind) {
  auto* items = SkillEntries(link, position);
  if (!items) return;
  // Walks a copy, so that a change to the socket's list during processing can't break the loop.
  // The guard stands inside it, so one failing affix doesn't stop the rest.
  for (auto& item : Items(*items))
    Guard("affix", [&] {
      // An affix still at work is not started again when the skill is used once more.
      if (item->TrigerType == kind && !item->IsEnable && checkEntryCondition(*item)) ProcessOneEntry(item, true, false);
    });
}

void EntryControl::OnUseSoulcoreInlaySkill(int32 link, int32 position) {
  UseSkill(link, position, ENTRY_TRIGGER_TYPE::ETT_USE_DEPEND_SKILL);
}

// The first affix of a soul core is its own, so the front stands for the core; null if the socket
// has none.
Shared<EntryItem> EntryControl::GetSoulCoreSkillInfo(int32 link, int32 position) const {
  auto* items = SkillEntries(link, position);
  return items && !items->empty() ? items->front() : nullptr;
}

std::vector<int32> EntryControl::getSkillLinkHurtIds(int32 link, int32 position) const {
  auto* skills = entity_->GetUnitInfo()->SkillLinkLogic()->LinkSkillLst.Find(link);
  auto* skill = skills ? skills->Find(position) : nullptr;
  // No skill at that position gives an empty list, so callers can loop without a check.
  return skill ? DataManager::Instance()->GetSkillHurtIdsBySKillId(*skill) : std::vector<int32>();
}

void EntryControl::AddSoulcoreHurt() {
  // The sums are built at the first question, from the affixes present then. While the flag
  // stands, later calls return at once; a second pass would double every sum.
  if (std::exchange(hasSoulcoreHurt_, true)) return;
  for (auto& [link, positions] : soulcoreEntry_)
    for (auto& [position, items] : positions)
      for (auto& item : items) {
        // Affixes already at work are passed over, as are those with another trigger or function.
        if (item->TrigerType != ENTRY_TRIGGER_TYPE::ETT_DEPEND_SKILL_NONE || item->IsEnable ||
            item->Function() != ENTRY_FUCTION_TYPE::EFTDependSkillHurtAdd)
          continue;
        // Each hurt id of the skill gets the full amount: a share of 0.15 on a skill with ids 101
        // and 102 gives 0.15 to both, and a second such affix makes it 0.3. A drawn value is the
        // same for each id, because EntryVal draws once per start.
        for (int32 hurt : getSkillLinkHurtIds(link, position))
          if (hurt != 0) skillHurtAdd_[hurt] += item->Amount();
      }
}

// Builds the sums if need be; an id that no affix touches falls back to the default EntryAdd.
float EntryControl::GetHurtPercentAdd(int32 skillHurtId) {
  AddSoulcoreHurt();
  return skillHurtAdd_.Or(skillHurtId).percentAdd;
}

int32 EntryControl::GetHurtFixAdd(int32 skillHurtId) {
  AddSoulcoreHurt();
  return skillHurtAdd_.Or(skillHurtId).fixAdd;
}

std::vector<int32> EntryControl::GetRoleSoulCoreEffects() const {
  std::vector<int32> effects;
  for (auto& [link, positions] : soulcoreEntry_)
    for (auto& [position, items] : positions)
      for (auto& item : items) {
        if (item->Function() != ENTRY_FUCTION_TYPE::EETPlayEmission) continue;
        // Only the part before the first comma names the group; the rest of the parameter is not
        // used here.
        const std::string group = Split(item->functionEntryData->function_pram(), ',')[0];
        if (group.empty()) continue;
        // Groups may share effects, so each effect is listed once, in the order first met.
        for (int32 effect : EmissionManager::Instance()->GetEmissionGroupEffects({group}))
          if (!Has(effects, effect)) effects.push_back(effect);
      }
  return effects;
}
