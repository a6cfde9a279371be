#include "features/items/RoleBagItemVo.h"

#include "app/AppGlobal.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "core/ex/FightForce.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_streng_consum.pb.h"
#include "net/NetDataMgr.h"

int32 RoleBagItemVo::GetBattleScore() {
  if (bItem || !eInfo) return 0;
  int32& known = AppGlobal::NetData()->equipBattleScore[eInfo->item_info().id()];
  if (known == 0 || equipBattleScoreChange) {
    float score = 0;
    Ex::CalculateEquipFightLevel(eInfo.Get(), eData, score, true);
    known = ToInt(score);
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
  const float perPoint = GetAttbuiteScore(eInfo->equip_spec_info().base_stats(0).type());
  return ToInt(perPoint == 0 ? score : score - std::fmod(score, perPoint));  // whole points only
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
  for (auto& [firstLevel, entryByLevel] : DataManager::Instance()->GetRuneWordsLevelInfo(word)) {
    if (firstLevel > level) continue;
    auto entry = RuneEntry(entryByLevel.Or(level, entryByLevel.at(firstLevel)));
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
  if (type == ENTRY_TYPE::ATTR_ENTRY) return tables->GetAttributeEntryById(row->entry_pram(), 1)->pram_min();
  return type == ENTRY_TYPE::FUNC_ENTRY ? tables->GetFunctionEntryById(row->entry_pram())->variable_pram() : 0;
}

void RoleBagItemVo::CreatEntryAttrInfoRuneBase(const RuneLink& link1, const RuneLink& link2, Entries& entries) {
  for (auto* link : {&link1, &link2})
    for (auto& position : *link)
      if (auto rune = DataManager::Instance()->GetRuneInfo(position.runeid()))
        entries.push_back(RuneEntry(rune->entry_id()));
}

void RoleBagItemVo::CreatEntryAttrInfoRuneWords(const RuneLink& link1, const RuneLink& link2, int32 wearPos,
                                                Entries& entries, RuneWordEntries& byWord) {
  for (auto* link : {&link1, &link2}) {
    auto [word, level] = AppGlobal::NetData()->GetActiveRuneWords(*link, wearPos);
    AddRuneWordsEntry(word, level, entries, byWord);
  }
}
