/*
 * Gathers what it takes to craft gems, equipment and soul cores, to cast in the furnace and to
 * raise extra levels. Gem and equipment recipes are brought into one CompoundData and casting
 * costs into lists of DropItem; GetCompoundData and GetCastingData pick the table by mode, so
 * callers needn't know the different rows. A missing row is told apart from a cost by nullopt, a
 * null pointer or, for the id of an evolution, -1.
 */
#include "core/ex/Parse.h"
#include "cs/cs_compound.pb.h"
#include "data/DataManager.h"
#include "data/DropRecords.h"
#include "data/KnownIds.h"
#include "data/data_compound_equip.pb.h"
#include "data/data_compound_gem.pb.h"
#include "data/data_compound_soulcore.pb.h"
#include "data/data_evo_froge.pb.h"
#include "data/data_evolution_froge.pb.h"
#include "data/data_hardmode_exlevel.pb.h"
#include "data/data_legend_froge.pb.h"
#include "data/data_master_froge.pb.h"

using DataMgr::CompoundData;
using DataMgr::DropItem;

// ---- Recipes of gems and equipment

std::vector<int32> DataManager::GetCompoundGemTypes() {
  std::vector<int32> types;
  for (auto row : _compoundGemDatas())
    if (!Has(types, row->type())) types.push_back(row->type());
  std::sort(types.begin(), types.end());
  return types;
}
Rows<Data::CompoundGem> DataManager::GetCompoundGemsByType(int32 type) {
  Rows<Data::CompoundGem> gems;
  std::vector<std::string> known;  // the table repeats some rows
  for (auto row : _compoundGemDatas.All<&Data::CompoundGem::type>(type)) {
    // Compares whole rows in their serialized form, so that exact copies alone are dropped. Two
    // rows with the same id but different costs both stay.
    std::string bytes = row->SerializeAsString();
    if (Has(known, bytes)) continue;
    known.push_back(std::move(bytes));
    gems.push_back(row);
  }
  Sort(gems, [](auto a, auto b) { return a->id() < b->id(); });
  return gems;
}

const Rows<Data::CompoundEquip>& DataManager::CompoundEquipList() { return _compoundEquipDatas(); }
std::vector<int32> DataManager::CompoundEquipLevelList() {
  std::vector<int32> levels;
  for (auto row : _compoundEquipDatas()) levels.push_back(row->require_level());
  // Sorted first because std::unique removes equal neighbours only: 20, 10, 20 would otherwise
  // keep both 20s.
  std::sort(levels.begin(), levels.end());
  levels.erase(std::unique(levels.begin(), levels.end()), levels.end());
  return levels;
}

std::optional<CompoundData> DataManager::GetCompoundData(Proto::CS::CompoundMode mode, int32 id) {
  if (mode == Proto::CS::CM_Equip) return getCompoundEquipData(id);
  // Modes other than equipment and gems have no recipe here.
  return mode == Proto::CS::CM_Gem ? getCompoundGemData(id) : std::nullopt;
}
std::optional<CompoundData> DataManager::getCompoundGemData(int32 id) {
  auto row = _compoundGemDatas.Last<&Data::CompoundGem::id>(id);
  if (!row) return std::nullopt;
  return CompoundData{
      id, row->cost_gold(), row->level(), {{row->item_id(), row->item_num(), false}}, row->random_real()};
}
std::optional<CompoundData> DataManager::getCompoundEquipData(int32 id) {
  auto row = _compoundEquipDatas.Last<&Data::CompoundEquip::id>(id);
  if (!row) return std::nullopt;
  // In the order of the gem recipe above: no gold, level 1, no materials yet, and a fixed 100
  // where a gem has its random_real.
  CompoundData recipe{id, 0, 1, {}, 100};
  const auto material = Ex::SplitToListInt(row->item_id_num1(), ',');
  // A text that isn't exactly an item and a count leaves the recipe without materials; the recipe
  // itself is still returned.
  if (material.size() == 2) recipe.Materials.emplace_back(material[0], material[1], false);
  return recipe;
}
Ptr<Data::CompoundSoulcore> DataManager::GetCompoundSoulcoreByItemId(int32 id) {
  // Compares the whole first field as text: "1200,3" matches 1200 but not 12. The field has to be
  // written as std::to_string writes it, without spaces or leading zeros.
  for (auto row : _compoundSoulcore())
    if (Split(row->item_id_num1(), ',')[0] == std::to_string(id)) return row;
  return nullptr;
}

// ---- Casting furnace

std::optional<std::vector<DropItem>> DataManager::GetCastingData(Proto::CS::CastingMode mode, int32 id) {
  // The meaning of id depends on the mode: the key of an EvoFroge row for evolution, the equipment
  // for legend, and the amount of gold itself for master, where no table is read.
  switch (mode) {
    case Proto::CS::CM_Evolution: return getCastingData(id);
    case Proto::CS::CM_Legend: return GetLegendFrogeCostData(id);
    case Proto::CS::CM_Master: return std::vector<DropItem>{{kGold, id, false}};  // so much of it
    default: return std::nullopt;
  }
}
std::optional<std::vector<DropItem>> DataManager::getCastingData(int32 id) {
  // The last row of the id sets the cost, while GetCastingEvolutionId reads the first; they speak
  // of the same row as long as ids aren't repeated.
  auto row = _castingMaterialDatas.Last<&Data::EvoFroge::id>(id);
  if (!row) return std::nullopt;
  return DataMgr::Costs({{row->consum_id(), row->consum_count()},
                         {row->consum2_id(), row->consum2_count()},
                         {row->consum3_id(), row->consum3_count()}});
}
std::optional<std::vector<DropItem>> DataManager::GetLegendFrogeCostData(int32 id) {
  // Goes by equip_id, whereas GetLegendFrogeDataByID goes by blueprint_id, so an id for one
  // doesn't fit the other.
  auto row = _legend_frogeDatas.Last<&Data::LegendFroge::equip_id>(id);
  if (!row) return std::nullopt;
  return DataMgr::Costs({{row->consum_id(), row->consum_count()},
                         {row->consum2_id(), row->consum2_count()},
                         {row->consum3_id(), row->consum3_count()},
                         {row->consum4_id(), row->consum4_count()}});
}
int32 DataManager::GetCastingEvolutionId(int32 equipId) {
  auto row = _castingMaterialDatas.First<&Data::EvoFroge::id>(equipId);
  // -1 says that the piece has no evolution row.
  return row ? row->evo_id() : -1;
}
Ptr<Data::LegendFroge> DataManager::GetLegendFrogeDataByID(int32 blueprintId) {
  return _legend_frogeDatas.First<&Data::LegendFroge::blueprint_id>(blueprintId);
}
Ptr<Data::MasterFroge> DataManager::GetMasterFrogeDataByQuality(int32 quality) {
  return _master_frogeDatas.First<&Data::MasterFroge::quality>(quality);
}

// ---- Extra levels

Ptr<Data::EvolutionFroge> DataManager::GetEvolutionFrog(int32 quality, int32 hardMode) {
  using Row = Data::EvolutionFroge;
  return _evolutionFrogeDatas.First<&Row::equip_quality, &Row::equip_hardmode>(quality, hardMode);
}
std::optional<std::vector<DropItem>> DataManager::getExLvEvolutionFrogCost(int32 quality, int32 hardMode,
                                                                           int32 levels) {
  auto row = GetEvolutionFrog(quality, hardMode);
  if (!row) return std::nullopt;
  // Passes the number of levels on to Costs; the casting methods above leave that argument to its
  // default.
  return DataMgr::Costs({{row->consum_id(), row->consum_count()},
                         {row->consum2_id(), row->consum2_count()},
                         {row->consum3_id(), row->consum3_count()}},
                        levels);
}
bool DataManager::CheckCanExLvEvolution(int32 hardMode, int32 equipExtraLevel, int32 roleExtraLevel) {
  auto row = GetHardmodeExlevelById(hardMode);
  // Both limits are strict because the piece is about to gain a level. With the role at 5 and a
  // maximum of 5, a piece at 4 may rise and one at 5 may not. A hard mode without a row allows
  // nothing.
  return row && equipExtraLevel < roleExtraLevel && equipExtraLevel < row->equiplevel_max();
}
