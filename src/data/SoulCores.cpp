/*
 * Looks up soul cores with their skills, levels, stars, progress costs and yokes, and picks the
 * icon for their kind. Nearly everything reads the tables alone; CheckSoulCoreProgressConsum also
 * reads the player's bag from Store. Single rows come back as null when nothing matches, while the
 * level limits and settings have a fallback value. Levels and stars are tied together by tens,
 * which GetSoulcoreExpInfo needs to tell apart two rows for the same level.
 */
#include "net/records/SoulCores.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_SoulCoreSpine.pb.h"
#include "data/data_hurt_entry.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_config.pb.h"
#include "data/data_soulcore_exp.pb.h"
#include "data/data_soulcore_preview.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "data/data_soulcore_skill.pb.h"
#include "data/data_soulcore_starup.pb.h"
#include "data/data_soulcore_starup_add.pb.h"
#include "data/data_yoke.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"

// ---- Rows

const Rows<Data::Soulcore>& DataManager::GetSoulcoreData() { return _soulcoreOpenList(); }
Ptr<Data::Soulcore> DataManager::GetSoulcoreInfo(int32 soulCoreId) {
  return _soulcoreOpenList.First<&Data::Soulcore::id>(soulCoreId);
}
Ptr<Data::SoulCoreSpine> DataManager::GetSoulCoreSpineInfo(int32 soulCoreId) {
  return _soulCoreSpineList.First<&Data::SoulCoreSpine::id>(soulCoreId);
}
// Skill id 0 stands for no skill. The level has no influence on the row.
Ptr<Data::SoulcoreSkill> DataManager::GetSoulcoreSkillInfo(int32 skillId, int32 /*skillLevel*/) {
  return skillId ? _soulcoreSkillList.First<&Data::SoulcoreSkill::id>(skillId) : nullptr;
}
Ptr<Data::SoulcoreStarupAdd> DataManager::GetSoulcoreStarAdd(int32 soulCoreId, int32 starLevel) {
  using Row = Data::SoulcoreStarupAdd;
  return _soulcoreStarupAddList.First<&Row::id, &Row::star_level>(soulCoreId, starLevel);
}
Ptr<Data::HurtEntry> DataManager::GetSkillHurtAddEntry(int32 id) {
  return _hurtEntryList.First<&Data::HurtEntry::id>(id);
}
Ptr<Data::SoulcorePreview> DataManager::GetSoulcorePreview(int32 quality) {
  return _soulcorePreviewDatas.First<&Data::SoulcorePreview::quality>(quality);
}
Ptr<Data::SoulcoreConfig> DataManager::GetSoulcoreConfig(int32 configId) {
  return _soulcoreConfigList.First<&Data::SoulcoreConfig::id>(configId);
}
// The fallback is used when the row is missing, and is also handed to ParseInt for reading the
// text.
int32 DataManager::GetSoulcoreConfigById(int32 configId, int32 otherwise) {
  auto row = GetSoulcoreConfig(configId);
  return row ? Ex::ParseInt(row->param(), otherwise) : otherwise;
}

// ---- Levels and stars

Ptr<Data::SoulcoreExp> DataManager::GetSoulcoreExpInfo(int32 starLevel, int32 level, int32 quality) {
  // The last level of a star is also there as the first of the next one.
  const int32 starOfLevel = level / 10;
  // At level 20 the star by tens is 2. Star level 2 asks for just that row, as the first level of
  // its star.
  if (starLevel == starOfLevel) return GetNextSoulcoreExp(starLevel, level, quality);
  // Star level 1 at level 20 comes here and gets the row whose star isn't 2, the end of star 1.
  // The star of that row isn't compared with starLevel, so a caller must pass a star that fits the
  // level.
  for (auto row : _soulcoreExpList.All<&Data::SoulcoreExp::soulcore_level, &Data::SoulcoreExp::quality>(level, quality))
    if (row->star_level() != starOfLevel) return row;
  return nullptr;
}
Ptr<Data::SoulcoreExp> DataManager::GetNextSoulcoreExp(int32 starLevel, int32 nextLevel, int32 quality) {
  using Row = Data::SoulcoreExp;
  return _soulcoreExpList.First<&Row::star_level, &Row::soulcore_level, &Row::quality>(starLevel, nextLevel, quality);
}
// Takes the highest level rather than the last row, so the order of the table doesn't matter.
// Without rows the result is 0.
int32 DataManager::GetSoulcoreMaxLvInStar(int32 starLevel, int32 quality) {
  int32 highest = 0;
  for (auto row : _soulcoreExpList.All<&Data::SoulcoreExp::star_level, &Data::SoulcoreExp::quality>(starLevel, quality))
    highest = std::max(highest, row->soulcore_level());
  return highest;
}
// One row with this star and quality is enough; none means that the soul core can't rise to that
// star.
bool DataManager::ContainsNextStarLevel(int32 nextStarLevel, int32 quality) {
  using Row = Data::SoulcoreExp;
  return static_cast<bool>(_soulcoreExpList.First<&Row::star_level, &Row::quality>(nextStarLevel, quality));
}
Ptr<Data::SoulcoreStarup> DataManager::GetSoulcoreStarupInfo(int32 starLevel) {
  return _soulcoreStarupList.First<&Data::SoulcoreStarup::star_level>(starLevel);
}
// For callers that need only the answer and not the levels to show.
bool DataManager::IsSoulcoreStarOpen(int32 starLevel, int32 level, int32 topLevel) {
  int32 needLevel, needTopLevel;
  return IsSoulcoreStarOpen(starLevel, level, topLevel, needLevel, needTopLevel);
}
// Both needs are set in every case, so they can be read after a false result. They are -1 when the
// star has no row.
bool DataManager::IsSoulcoreStarOpen(int32 starLevel, int32 level, int32 topLevel, int32& needLevel,
                                     int32& needTopLevel) {
  auto row = GetSoulcoreStarupInfo(starLevel);
  needLevel = row ? row->unlock_level() : -1;
  needTopLevel = row ? row->unlock_top_level() : -1;
  // The row has to be tested too: with needs of -1, ordinary levels would pass and a star that
  // doesn't exist would count as open.
  return row && level >= needLevel && topLevel >= needTopLevel;
}

// ---- Progress

Ptr<Data::SoulcoreProgressConsum> DataManager::GetSoulcoreProgressConsum(int32 soulCoreId, int32 progressLevel) {
  using Row = Data::SoulcoreProgressConsum;
  auto row = _soulcoreProgressConsumList.First<&Row::id, &Row::progress_level>(soulCoreId, progressLevel);
  if (!row)
    Console::Error("There are no costs for soul core " + std::to_string(soulCoreId) + " at progress level " +
                   std::to_string(progressLevel));
  return row;
}
// The map serves as a set, so a material used at many levels is listed once. Ids are taken as they
// stand in the three cost columns, without a check of their counts.
std::vector<int32> DataManager::GetSoulcoreProgressAllMaterial() {
  Map<int32, bool> materials;
  for (auto row : _soulcoreProgressConsumList())
    for (int32 id : {row->base_consum1_id(), row->base_consum2_id(), row->base_consum3_id()}) materials[id] = true;
  std::vector<int32> ids;
  for (auto& material : materials) ids.push_back(material.key);
  return ids;
}
// The id is the key of the soul core in the bag and must be there. The id used for the costs is
// another one, that of its table row.
bool DataManager::CheckSoulCoreProgressConsum(int32 id) {
  constexpr int32 kBlue = 2;
  auto store = Store();
  auto soulCore = store->SoulCoreBagitems().at(id);
  // Qualities up to kBlue end at progress 5, higher ones at 10.
  const int32 highest = soulCore->sData->quality() <= kBlue ? 5 : 10;
  const int32 progress = soulCore->sInfo->ProgLv;
  if (progress >= highest) return false;
  // Costs are stored under the level to be reached. A soul core at progress 4 reads the row of 5;
  // with quality 2 it is finished after that.
  auto row = GetSoulcoreProgressConsum(soulCore->sData->id(), progress + 1);
  if (!row) return false;
  auto owns = [&](int32 item, int32 count) {
    // An item or a count below 1 marks an unused cost column, which is always met.
    return item < 1 || count < 1 || store->GetRoleBagItemVoQtyByDataId(item) >= count;
  };
  return owns(row->base_consum1_id(), row->base_consum1_count()) &&
         owns(row->base_consum2_id(), row->base_consum2_count()) &&
         owns(row->base_consum3_id(), row->base_consum3_count());
}

// ---- Yokes, which several soul cores form

Rows<Data::Yoke> DataManager::GetSoulcoreYokeInfo(int32 yokeId) {
  auto yokes = _soulcoreYokeList.All<&Data::Yoke::id>(yokeId);
  Sort(yokes, [](auto a, auto b) { return a->effect_star() < b->effect_star(); });
  return yokes;
}
// Leaves out rows marked is_cherish, and keeps the table's order. GetSoulcoreListByYoke picks the
// same rows but sorts them by quality.
std::vector<int32> DataManager::GetSoulcoreIdListByYoke(int32 yokeId) {
  std::vector<int32> ids;
  for (auto row : _soulcoreOpenList.All<&Data::Soulcore::yoke_id, &Data::Soulcore::is_cherish>(yokeId, false))
    ids.push_back(row->id());
  return ids;
}
Rows<Data::Soulcore> DataManager::GetSoulcoreListByYoke(int32 yokeId) {
  auto members = _soulcoreOpenList.All<&Data::Soulcore::yoke_id, &Data::Soulcore::is_cherish>(yokeId, false);
  Sort(members, [](auto a, auto b) { return a->quality() < b->quality(); });
  return members;
}

// ---- Icons of the kinds

std::string DataManager::GetSoulcoreTypeIconName(int32 type) {
  static constexpr const char* icons[] = {"Pic_HunHe_ATk", "Pic_HunHe_Fangyu", "Pic_HunHe_HuiFu", "Pic_HunHe_GongNeng",
                                          "Pic_HunHe_SuCai"};
  // Kinds count from 1 and the array from 0, so kind 2 reads index 1. Anything outside 1 to 5 gets
  // the last icon.
  return icons[type < 1 || type > 5 ? 4 : type - 1];
}
std::string DataManager::GetSoulcoreTypeIconNameForDrawcard(int32 type) {
  static constexpr const char* icons[] = {"bg_ATk", "bg_Fangyu", "bg_HuiFu", "bg_GongNeng"};
  // There are four icons here, so kind 5 falls back to the fourth, while GetSoulcoreTypeIconName
  // has one of its own for it.
  return icons[type < 1 || type > 4 ? 3 : type - 1];
}
