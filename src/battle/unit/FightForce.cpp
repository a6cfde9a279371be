/*
 * Rates equipment, entries, soul cores and role levels as battle numbers, with weights read from
 * tables. The first measure builds whole fight levels: a piece is rated in separate shares for
 * base, entries, strengthening and runes, and a role's total adds its pieces, cores, level and
 * entries. The second, the fight value, scores pieces and stones from attribute and entry scores
 * instead. Functions that take a total by reference add to it, so the caller sets the start. The
 * last ones turn a crit rating into crit.
 */
#include "battle/unit/FightForce.h"

#include "app/AppGlobal.h"
#include "app/OtherRoles.h"
#include "battle/entries/EquipEntries.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "cs/cs_login.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_crit_level.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_system_rating.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "net/NetDataMgr.h"
#include "net/records/OtherRoles.h"

namespace Ex {

using Proto::Com::EntryAttr;
using Proto::Com::EntryAttrInfo;
using Proto::Com::EquipInfo;

// --- the rating table ---

static Ptr<Data::SystemRating> Rating(SystemRatingType type) {
  return DataManager::Instance()->GetSystemRatingByType(type);
}

// A missing row weighs 0, which takes its share out of the sum without an error.
static int32 Weight(SystemRatingType type) {
  auto row = Rating(type);
  return row ? ParseInt(row->per_rating()) : 0;
}

// Several weights in one text; none unless there are exactly so many.
static std::vector<int32> Weights(SystemRatingType type, char separator, size_t count) {
  auto row = Rating(type);
  if (!row) return {};
  std::vector<int32> weights;
  for (auto& part : Split(row->per_rating(), separator)) weights.push_back(ParseInt(part));
  // All or nothing, so that a caller need only test for an empty result before it indexes: "10,5"
  // passes for a count of 2, "10" does not.
  return weights.size() == count ? weights : std::vector<int32>();
}

// --- roles ---

float CalcuteOtherRoleFightForce(const Proto::CS::OtherRoleInfoRes& role) {
  auto tables = DataManager::Instance();
  float total = 0;
  for (auto& piece : role.equip_infos()) {
    auto row = tables->GetEquipInfo(piece.item_info().data_id(), role.roleinfo().role_job(), 0);
    // The last argument leaves out the levels of single entries; entry levels join the total
    // through allEntries below.
    CalculateEquipFightLevel(&piece, row, total, false);
  }
  for (auto& core : GetEquipedSoulCoreList(role))
    total += static_cast<float>(GetSoulCoreFightLevel(core.Get(), tables->GetSoulcoreInfo(core->DataId)));
  total += CalculateRoleBaseFightValue(role.roleinfo());

  std::vector<Shared<EntryAttr>> entries, allEntries;
  AppGlobal::DependEntries dependEntries;
  AppGlobal::GetOtherRoleAttrInfo(role, entries, dependEntries, &allEntries);
  for (auto& entry : allEntries) total += static_cast<float>(GetEntryBattleLevel(*entry));
  return total;
}

float CalculateRoleBaseFightValue(const Proto::Com::RoleInfo& role) {
  return static_cast<float>(DataManager::Instance()->GetRoleLevelFightLevel(role.level(), role.top_level()));
}

// --- equipment ---

static int32 TopLevelFightLevel(int32 topLevel) {
  auto weights = Weights(SystemRatingType::EQUIP_TOPLEVEL, ',', 2);
  // The division comes first and drops the remainder: with weights 10 and 5, top level 27 gives 2
  // * 5 = 10. A first weight of 0 is caught because it is the divisor.
  return weights.empty() || weights[0] == 0 ? 0 : topLevel / weights[0] * weights[1];
}

static int32 EntryCountFightLevel(const Proto::Com::EquipSpecInfo& stats) {
  auto weights = Weights(SystemRatingType::EQUIP_ENTRY, ';', 3);
  if (weights.empty()) return 0;
  // Counts entries whatever they are: weights 1;2;3 with 2, 1 and 1 entries give 2 + 2 + 3 = 7.
  return stats.pre_entry_info().entry_stats_size() * weights[0] +
         stats.post_entry_info().entry_stats_size() * weights[1] +
         stats.spe_entry_info().entry_stats_size() * weights[2];
}

static int32 BattleLevelOfRow(int32 entryId) {
  auto entry = DataManager::Instance()->GetEntryById(entryId);
  return entry ? entry->battle_level() : 0;
}

static int32 RuneWordFightLevel(int32 word, int32 level) {
  if (word == 0) return 0;
  int32 sum = 0;
  for (auto& [firstLevel, entries] : DataManager::Instance()->GetRuneWordsLevelInfo(word)) {
    // Each group of entries starts at a level, and those starting above the word's level do not
    // count yet. With starts at 1 and 5, a word of level 3 uses only the first group.
    if (firstLevel > level) continue;
    const int32* entry = entries.Find(level);
    // Falls back to the group's first entry if it has none for this exact level; each group must
    // therefore hold an entry under its own first level.
    sum += BattleLevelOfRow(entry ? *entry : entries.at(firstLevel));
  }
  return sum;
}

static int32 EntriesFightLevel(const EntryAttrInfo& info) {
  float total = 0;
  addEntryFightLevelInfo(total, info);
  return ToInt(total);
}

EquipFightLevel GetEquipFightLevel(Ptr<const EquipInfo> piece, Ptr<Data::Equip> row, bool withEntries) {
  EquipFightLevel level;
  // Without the piece or its row the rating stays as constructed.
  if (!piece || !row) return level;
  auto tables = DataManager::Instance();
  auto& stats = piece->equip_spec_info();
  auto& growth = piece->equip_grow_info();

  level.base = TopLevelFightLevel(piece->top_level()) + tables->GetFightLevelByEquipLevel(row->equip_level()) +
               tables->GetFightLevelByEquipQuality(row->quality());
  level.entries = EntryCountFightLevel(stats);
  level.force = growth.streng_level() * Weight(SystemRatingType::EQUIP_STRENGTH);
  // The master count is worked out only when it carries weight.
  if (int32 weight = Weight(SystemRatingType::EQUIP_MASTER_STRENGTH))
    level.force += GetEquipMasterTimes(piece, 0, row) * weight;
  // Comes on top of the count rated above. Strength entries enter only here, as
  // EntryCountFightLevel leaves them out.
  if (withEntries)
    for (auto* info :
         {&stats.pre_entry_info(), &stats.post_entry_info(), &stats.spe_entry_info(), &stats.strength_entry_info()})
      level.entries += EntriesFightLevel(*info);

  // Without this row runes are skipped entirely, words included; a row that weighs 0 still lets
  // their entries count.
  if (!Rating(SystemRatingType::RUNE_LEVEL)) return level;
  int32 runeWeight = Weight(SystemRatingType::RUNE_LEVEL);
  for (auto* link : {&growth.runelink1(), &growth.runelink2()}) {
    for (auto& position : *link) {
      auto rune = tables->GetRuneInfo(position.runeid());
      if (!rune) continue;
      // A weight of 4, a rune of level 3 and an entry level of 10 give 22, or 12 without entries.
      level.runes += runeWeight * rune->level() + (withEntries ? BattleLevelOfRow(rune->entry_id()) : 0);
    }
    if (!withEntries) continue;
    // Each of the two links is searched for a word by itself, so both may add one.
    auto [word, wordLevel] = Store()->GetActiveRuneWords(*link, row->wear_pos());
    level.runes += RuneWordFightLevel(word, wordLevel);
  }
  return level;
}

void CalculateEquipFightLevel(Ptr<const EquipInfo> piece, Ptr<Data::Equip> row, float& total, bool withEntries) {
  total += static_cast<float>(GetEquipFightLevel(piece, row, withEntries).Total());
}

int32 GetEntryBattleLevel(const EntryAttr& entry) {
  auto tables = DataManager::Instance();
  auto row = tables->GetEntryById(entry.entry_id());
  if (!row) return 0;
  // The two kinds of entry keep their range in different tables. When the range row is missing,
  // the entry counts with its full level at the end.
  if (ENTRY_TYPE(row->entry_type()) == ENTRY_TYPE::FUNC_ENTRY) {
    if (auto function = tables->GetFunctionEntryById(row->entry_pram()))
      return GetEntryBattleLevel(entry, row->battle_level(), function->variable_pram(), function->variable_pramax());
  } else if (auto attribute = tables->GetAttributeEntryById(row->entry_pram(), 1)) {
    return GetEntryBattleLevel(entry, row->battle_level(), attribute->pram_min(), attribute->pram_max());
  }
  return row->battle_level();
}

int32 GetEntryBattleLevel(const EntryAttr& entry, int32 battleLevel, int32 min, int32 max) {
  constexpr int32 kAlwaysFull = 10002;  // entry id
  // Without a range there is nothing to scale by, and a value at the top of the range has earned
  // the full level.
  if (max == 0 || min == max || entry.val() >= max || entry.entry_id() == kAlwaysFull) return battleLevel;
  return AddEntryFightLevel(entry.val(), min, max, battleLevel) * entry.Count;
}

int32 AddEntryFightLevel(int32 entryValue, int32 min, int32 max, int32 battleLevel) {
  // Also keeps the division below from a divisor of 0 for those who call this directly.
  if (entryValue >= max || min == max) return battleLevel;
  std::string value = DataManager::Instance()->GetGlobalValue(GlobalType::BattleLevelBase, "");
  float full = static_cast<float>(battleLevel);
  float least = ParseFloat(value) * full;
  float share = static_cast<float>(entryValue - min) / static_cast<float>(max - min);
  // Runs evenly from the least level at min to the full one at max, rounded up. If the global
  // value were 0.5, level 100 with 20 in a range of 10 to 30 would give 50 + 50 * 0.5 = 75.
  return ToInt(std::ceil(least + (full - least) * share));
}

void addEntryFightLevelInfo(float& total, const EntryAttrInfo& info) {
  for (auto& entry : info.entry_stats()) total += static_cast<float>(GetEntryBattleLevel(entry));
}

// --- soul cores ---

int32 GetSoulCoreFightLevel(Ptr<const SoulCoreInfo> core, Ptr<Data::Soulcore> row) {
  if (!core || !row) return 0;
  int32 skillLevels = 0;
  // A slot counts once it has a skill and the core has reached its star: one that needs star 3
  // adds nothing at star 2.
  for (auto& slot : SoulCoreUtils::SkillSlots(*row, *core))
    if (slot.skillId > 0 && slot.star <= core->StarLv) skillLevels += slot.skill->lv;
  return GetSoulCoreFightLevel(row, core->Lv, core->StarLv, core->ProgLv, skillLevels);
}

// The row must not be null here; the overload above checks it before calling.
int32 GetSoulCoreFightLevel(Ptr<Data::Soulcore> row, int32 level, int32 star, int32 advance, int32 skillLevels) {
  auto tables = DataManager::Instance();
  int32 sum =
      level * Weight(SystemRatingType::SOULCORE_LEVEL) + advance * Weight(SystemRatingType::SOULCORE_ADVANCE_LEVEL) +
      star * Weight(SystemRatingType::SOULCORE_START) + skillLevels * Weight(SystemRatingType::SOULCORE_SKILL_LEVEL);
  float ratio = tables->GetSoulcoreQualityBattleLvRatio(row->quality());
  // Quality acts twice: its ratio scales the weighted sum, and its own level is added unscaled. A
  // sum of 200 at 1.5 with 50 for quality gives 350.
  return ToInt(ratio * static_cast<float>(sum)) + tables->GetFightLevelBySoulCoreQuality(row->quality());
}

// Skills of the core that are unlocked at a star level.
static std::vector<SoulCoreUtils::SkillSlot> Unlocked(Ptr<const SoulCoreItemVo> core, int32 star) {
  if (!core || !core->sData || !core->sInfo) return {};
  // A star of -1 means the core's present one; another value asks what would be unlocked at that
  // star.
  if (star == -1) star = core->sInfo->StarLv;
  auto slots = SoulCoreUtils::SkillSlots(*core->sData, *core->sInfo);
  std::erase_if(slots, [&](auto& slot) { return slot.skillId <= 0 || slot.star > star; });
  return slots;
}

int32 GetTotalSkillLv(Ptr<const SoulCoreItemVo> core, int32 star) {
  int32 sum = 0;
  for (auto& slot : Unlocked(core, star)) sum += slot.skill->lv;
  return sum;
}

bool IsAllSkillFull(Ptr<const SoulCoreItemVo> core, int32 star) {
  auto slots = Unlocked(core, star);
  // The first unlocked slot must hold the core's first skill. This also rules out an empty list,
  // for which all_of would be true, and a null core, for which Unlocked returns no slots.
  bool hasFirst = !slots.empty() && slots[0].skill == core->sInfo->sk1.Get();
  return hasFirst &&
         std::all_of(slots.begin(), slots.end(), [](auto& slot) { return slot.skill->lv >= slot.skill->lvMax; });
}

// --- fight value ---

void CalculateEquipFightValue(const RoleBagItemVo& item, float& total) {
  if (!item.eInfo) return;
  auto& stats = item.eInfo->equip_spec_info();
  float score = 0;
  for (auto& stat : stats.base_stats()) score += GetAttbuiteScore(stat.type()) * static_cast<float>(stat.val());
  score += static_cast<float>(item.GetStrengAttributeByType());
  for (auto* info :
       {&stats.pre_entry_info(), &stats.post_entry_info(), &stats.spe_entry_info(), &stats.strength_entry_info()})
    addEntryFromInfo(score, *info);
  // The level factor multiplies the whole score of this piece, entries and strengthening included,
  // but not what total held before. It reads eData, which must be set whenever eInfo is.
  total += score * DataManager::Instance()->GetEquipLevelScore(item.eData->require_level());
}

static int32 EntryScore(int32 entryId) {
  auto row = DataManager::Instance()->GetEntryById(entryId);
  return row ? row->entry_score() : 0;
}

void addEntryFromInfo(float& total, const EntryAttrInfo& info) {
  // Goes by the entry's id alone; the value it rolled does not matter, unlike in
  // addEntryFightLevelInfo.
  for (auto& entry : info.entry_stats()) total += static_cast<float>(EntryScore(entry.entry_id()));
}

void CalculateStoneValue(Ptr<Data::Rune> rune, float& total) {
  if (!rune) return;
  // A product, so a stone whose entry has no row is worth 0: a level score of 1.5 and an entry
  // score of 40 give 60.
  total +=
      DataManager::Instance()->GetStoneLevelScore(rune->level()) * static_cast<float>(EntryScore(rune->entry_id()));
}

// --- crit ---

int32 GetCritValue(Ptr<Data::CritLevel> row, int32 rating) {
  // Without a row ten points of rating make one of crit, and the rest is dropped: 57 gives 5.
  if (!row) return rating / 10;
  if (rating < 1) return 0;
  if (rating <= row->pram_a()) return 1;
  // Only the rating above pram_a counts, at pram_c for every pram_b points: with 100, 40 and 10
  // for a, b and c, a rating of 200 gives 10 / 40 * 100 = 25.
  return ToInt(row->pram_c() / static_cast<float>(row->pram_b()) * static_cast<float>(rating - row->pram_a()));
}

int32 GetCritValue(Ptr<Data::CritLevel> row, int32 rating, int32 baseCrit) {
  // The base is added after the conversion, so it is already in units of crit and not of rating.
  return baseCrit + GetCritValue(row, rating);
}

}  // namespace Ex
