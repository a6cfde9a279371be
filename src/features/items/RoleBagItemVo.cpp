/*
 * Works out scores, expiry and rune entries for a bag entry, which is either an item (bItem, with
 * iInfo and iData) or a piece of equipment (eInfo and eData). The scores weight the piece's
 * attributes with GetAttbuiteScore, and the total battle score is cached in the store by item id.
 * The rune functions need no bag entry: they build entries from the tables and append them to the
 * caller's lists.
 */
#include "features/items/RoleBagItemVo.h"

#include "battle/unit/FightForce.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "core/time/DateTime.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_streng_consum.pb.h"
#include "net/NetDataMgr.h"

int32 RoleBagItemVo::GetBaseBattleScore() const { return Ex::GetEquipFightLevel(eInfo.Get(), eData, true).Total(); }

int32 RoleBagItemVo::GetBattleScore() {
  if (bItem || !eInfo) return 0;
  // A new id starts at 0, which also stands for "not yet known", so a piece that really scores 0
  // is worked out on each call.
  int32& known = Store()->equipBattleScore[eInfo->item_info().id()];
  if (known == 0 || equipBattleScoreChange) {
    known = GetBaseBattleScore();
    equipBattleScoreChange = false;
  }
  return known;
}

int32 RoleBagItemVo::GetStrengAttributeByType() const {
  if (bItem || !eInfo->has_equip_grow_info() || eInfo->equip_spec_info().base_stats().empty()) return 0;
  auto strength = DataManager::Instance()->GetEquipStrengConsumeInfo(
      eInfo->equip_grow_info().streng_level(), eData->equip_level(), eData->wear_pos(), eData->quality());
  if (!strength) return 0;
  const auto score = static_cast<float>(strength->streng_attribute_score());
  // Only the first base stat sets the size of a point. With a score of 103 and 10 per point the
  // remainder 3 is dropped, leaving 100. A size of 0 would make fmod return NaN, so the score is
  // then taken as it is.
  const float perPoint = GetAttbuiteScore(eInfo->equip_spec_info().base_stats(0).type());
  return ToInt(perPoint == 0 ? score : score - std::fmod(score, perPoint));  // whole points only
}

static int32 ScoreOf(const Proto::Com::EquipAttr& attribute) {
  // Converted for each attribute, so fractions don't add up across a sum; GetBaseEntryScore
  // converts only its total.
  return ToInt(GetAttbuiteScore(attribute.type()) * static_cast<float>(attribute.val()));
}
int32 RoleBagItemVo::GetBaseAttributeByType() const {
  int32 sum = 0;
  if (eInfo)
    for (auto& stat : eInfo->equip_spec_info().base_stats()) sum += ScoreOf(stat);
  return sum;
}
int32 RoleBagItemVo::GetWashAttrByType() const {
  int32 sum = 0;
  if (eInfo)
    for (auto& washed : eInfo->equip_spec_info().attr_infos()) sum += ScoreOf(washed.wash_attr());
  return sum;
}
int32 RoleBagItemVo::GetBaseEntryScore() const {
  if (!eInfo) return 0;
  float sum = 0;
  auto& spec = eInfo->equip_spec_info();
  for (auto* info : {&spec.pre_entry_info(), &spec.post_entry_info(), &spec.spe_entry_info()})
    Ex::addEntryFromInfo(sum, *info);
  return ToInt(sum);
}
// Compares wash types with stat types by number, so both enums have to agree. The first match
// counts; 0 means no such stat or no piece.
int32 RoleBagItemVo::GetEquipAttrByType(Proto::CS::EquipWashType washType) const {
  if (eInfo)
    for (auto& stat : eInfo->equip_spec_info().base_stats())
      if (stat.type() == washType) return stat.val();
  return 0;
}

bool RoleBagItemVo::IsFashionEquip() const { return eInfo && eInfo->equip_spec_info().is_fashion(); }

// By the clock on the wall of whoever plays.
static bool IsOver(uint64 begin, int32 seconds) {
  const int64 now = (DateTime::Now() - DateTime(1970, 1, 1)) / DateTime::kTicksPerSecond;
  // A duration of 0 never runs out. Begun at 1000 with 60 seconds, it is over from 1060 on.
  return seconds > 0 && now >= static_cast<int64>(begin) + seconds;
}
bool RoleBagItemVo::IsItemEndTime() const { return bItem && IsOver(iInfo->creat_time(), iData->active_time()); }
bool RoleBagItemVo::IsEquipEndTime() const {
  return eInfo && IsOver(eInfo->item_info().creat_time(), eData->active_time());
}

// ---- Runes

namespace {

Shared<Proto::Com::EntryAttr> RuneEntry(int32 entryId) {
  auto entry = MakeShared<Proto::Com::EntryAttr>();
  entry->set_entry_id(entryId);
  entry->set_val(RoleBagItemVo::GetRuneEntryVal(entryId));
  return entry;
}

void AddRuneWordsEntry(int32 word, int32 level, RoleBagItemVo::Entries& entries,
                       RoleBagItemVo::RuneWordEntries& byWord) {
  if (word == 0) return;
  // Each group that starts at or below the level gives one entry: the one for exactly this level,
  // otherwise its first. A group with levels 1 and 3 gives its first entry at level 2 and its
  // second at level 3; a group starting at 4 gives nothing yet.
  for (auto& [firstLevel, entryByLevel] : DataManager::Instance()->GetRuneWordsLevelInfo(word)) {
    if (firstLevel > level) continue;
    auto entry = RuneEntry(entryByLevel.Or(level, entryByLevel.at(firstLevel)));
    // Both lists share the same entry object, so a change through one shows in the other.
    byWord[word].push_back({level, entry});
    entries.push_back(entry);
  }
}

}  // namespace

int32 RoleBagItemVo::GetRuneEntryVal(int32 entryId) {
  auto tables = DataManager::Instance();
  auto row = tables->GetEntryById(entryId);
  if (!row) return 0;
  const auto type = static_cast<ENTRY_TYPE>(row->entry_type());
  // Attributes take the lower bound from their row and functions their variable parameter; other
  // types and unknown entries count as 0.
  if (type == ENTRY_TYPE::ATTR_ENTRY) return tables->GetAttributeEntryById(row->entry_pram(), 1)->pram_min();
  return type == ENTRY_TYPE::FUNC_ENTRY ? tables->GetFunctionEntryById(row->entry_pram())->variable_pram() : 0;
}

std::string RoleBagItemVo::EffectOf(const Data::Rune& rune) {
  auto entry = DataManager::Instance()->GetEntryById(rune.entry_id());
  if (!entry) return "";
  const auto value = static_cast<float>(GetRuneEntryVal(entry->id()));
  return GetUIText(entry->desc(), {DataManager::GetEntryValueText(value, entry, false)});
}

// Runes of link1 come before those of link2. Positions whose id has no rune in the table add
// nothing, so positions and entries needn't match in number.
void RoleBagItemVo::CreatEntryAttrInfoRuneBase(const RuneLink& link1, const RuneLink& link2, Entries& entries) {
  for (auto* link : {&link1, &link2})
    for (auto& position : *link)
      if (auto rune = DataManager::Instance()->GetRuneInfo(position.runeid()))
        entries.push_back(RuneEntry(rune->entry_id()));
}

void RoleBagItemVo::CreatEntryAttrInfoRuneWords(const RuneLink& link1, const RuneLink& link2, int32 wearPos,
                                                Entries& entries, RuneWordEntries& byWord) {
  for (auto* link : {&link1, &link2}) {
    // Each link is judged alone. If both form the same word, its entries are added twice, and
    // byWord collects both sets under that word.
    auto [word, level] = Store()->GetActiveRuneWords(*link, wearPos);
    AddRuneWordsEntry(word, level, entries, byWord);
  }
}
