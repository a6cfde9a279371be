/*
 * Builds the attributes and affixes of equipment, by weighted draws or, for a preset outfit, at
 * fixed values. A draw reads a text of ids and weights, picks an id, and a record is then made
 * from the id and a value within its bounds. The preset path starts at SetLimitEquipAttrInfo,
 * which gathers the affixes of suits, pieces and soul cores in one list and then adds the fitting
 * ones to the attribute layers. The order matters there, because GetNormalEntry extends the list
 * that is read afterwards.
 */
#include "battle/entries/EntryMgr.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "core/common/Draws.h"
#include "core/ex/Parse.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/rows/Affixes.h"
#include "engine/scene/Random.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"

using Proto::CS::EquipWashType;

// ---- The attribute of a piece

Shared<Proto::Com::EquipAttr> DataManager::GenerateEquipAttr(int32 type, int32 value, int32 random) {
  // Null means no attribute: for an unset type or score, and below for a type without a score row.
  // Callers have to test for it.
  if (type == 0 || value == 0) return nullptr;
  // Adds 1 to `random` points; the + 1 is there because Range leaves out its upper bound. With
  // value 900, random 100 and 10 points for each unit, the attribute ends up between 90 and 100.
  if (random > 0) value += Random::Range(1, random + 1);
  auto score = GetAttributeScoreInfo(type);
  if (!score) return nullptr;
  auto attribute = MakeShared<Proto::Com::EquipAttr>();
  attribute->set_type(type);
  attribute->set_val(ToInt(static_cast<float>(value) / score->score()));
  return attribute;
}
Shared<Proto::Com::EquipAttr> DataManager::GenerateEquipAttr(EquipWashType& drawn, const std::string& types,
                                                             int32 value, int32 random) {
  // Drawn first, since it goes into the call below as the type. The caller gets it even when the
  // result is null.
  drawn = RandomAttributeType(types);
  return GenerateEquipAttr(drawn, value, random);
}

namespace {

// "4$10;7": ids and their weights, 1 where there is none. Other parts say nothing.
std::vector<std::pair<int32, int32>> Weights(const std::vector<std::string>& entries, char separator) {
  std::vector<std::pair<int32, int32>> weights;
  for (auto& entry : entries) {
    const auto parts = Split(entry, separator);
    // "7" counts with weight 1, and an entry of three parts such as "4$10$2" is left out.
    if (parts.size() <= 2) weights.emplace_back(Ex::ParseInt(parts[0]), parts.size() == 2 ? Ex::ParseInt(parts[1]) : 1);
  }
  return weights;
}

}  // namespace

EquipWashType DataManager::RandomAttributeType(const std::string& types) {
  const auto weights = Weights(Split(types, ';'), '$');
  int32 total = 0;
  for (auto [type, weight] : weights) total += weight;
  // "4$10;7" has a total of 11. Draws 0 to 9 fall to type 4; a 10 becomes 0 once the first weight
  // is taken off and falls to type 7.
  int32 left = Random::Range(0, total);
  for (auto [type, weight] : weights) {
    if (left < weight) return static_cast<EquipWashType>(type);
    left -= weight;
  }
  // Reached when the weights leave nothing to draw, as in a list without usable entries.
  return Proto::CS::EWT_Hp;
}

// ---- Affixes

namespace {

// The bounds of what an affix grants; none when it grants no number.
std::optional<std::pair<int32, int32>> LeastAndMost(const Data::Entry& entry, int32 level) {
  // An affix of another kind and one whose row is missing both end in none, for which
  // GenerateEntryAttrInfo stores 0.
  auto data = DataManager::Instance();
  const auto type = static_cast<ENTRY_TYPE>(entry.entry_type());
  if (type == ENTRY_TYPE::ATTR_ENTRY)
    if (auto row = data->GetAttributeEntryById(entry.entry_pram(), level)) return {{row->pram_min(), row->pram_max()}};
  if (type == ENTRY_TYPE::FUNC_ENTRY)
    if (auto row = data->GetFunctionEntryById(entry.entry_pram()))
      return {{row->variable_pram(), row->variable_pramax()}};
  return std::nullopt;
}

Shared<Proto::Com::EntryAttr> MakeEntry(const Data::Entry& entry, int32 value, int32 strengthLevel) {
  auto record = MakeShared<Proto::Com::EntryAttr>();
  record->set_entry_id(entry.id());
  record->set_val(value);
  record->set_quailty(entry.entry_quality());
  record->set_strength_level(strengthLevel);
  return record;
}

}  // namespace

EquipWashType DataManager::GetEquipWashTypeByEntyid(int32 entryId) {
  auto entry = GetEntryById(entryId);
  const auto type = entry ? static_cast<ENTRY_TYPE>(entry->entry_type()) : ENTRY_TYPE::None;
  // Both kinds of affix answer through the same enum, but a function affix gives its
  // function_type. The result says little unless the caller knows which kind it asked about.
  int32 kind = Proto::CS::EWT_None;
  if (type == ENTRY_TYPE::ATTR_ENTRY)
    if (auto row = GetAttributeEntryById(entry->entry_pram(), 1)) kind = row->attribute_type();
  if (type == ENTRY_TYPE::FUNC_ENTRY)
    if (auto row = GetFunctionEntryById(entry->entry_pram())) kind = row->function_type();
  return static_cast<EquipWashType>(kind);
}
Shared<Proto::Com::EntryAttr> DataManager::GenerateEntryAttrInfo(int32 entryId) {
  auto entry = GetEntryById(entryId);
  if (!entry) return nullptr;
  // Takes the upper bound without a draw, so that a preset outfit has the same values each time.
  const auto bounds = LeastAndMost(*entry, 1);
  return MakeEntry(*entry, bounds ? bounds->second : 0, 0);
}
Shared<Proto::Com::EntryAttr> DataManager::GenerateEntryAttrInfo(int32 entryId, int32 level, int32 strengthLevel) {
  auto entry = GetEntryById(entryId);
  if (!entry) return nullptr;
  const auto bounds = LeastAndMost(*entry, level);
  // The + 1 lets the upper bound itself come up: bounds of 5 and 8 give 5, 6, 7 or 8.
  return MakeEntry(*entry, bounds ? Random::Range(bounds->first, bounds->second + 1) : 0, strengthLevel);
}

// ---- Groups that affixes are drawn from

Ptr<Data::EntryDropWeight> DataManager::GetEntryDropWeightById(int32 id) {
  return _entryDropWeightList.First<&Data::EntryDropWeight::id>(id);
}
std::vector<int32> DataManager::GetEntryIdByweightId(int32 weightId) {
  auto group = GetEntryDropWeightById(weightId);
  return group ? Entrys(*group) : std::vector<int32>();
}
int32 DataManager::RandomOneId(const std::vector<std::string>& entries, char separator,
                               const std::vector<int32>& except, int32 seed) {
  // Excluded ids are dropped before the draw, so the rest share the whole weight. An id listed
  // twice keeps its last weight.
  Map<int32, int32> weights;
  for (auto [id, weight] : Weights(entries, separator))
    if (!Has(except, id)) weights[id] = weight;
  const int32 drawn = CommonUtil::GetRandomValueByWeight(weights, seed);
  // Ids have to be positive, because 0 and below are taken as "nothing drawn".
  if (drawn > 0) return drawn;
  // The last entry is the fallback even if it is excluded: "4$10;7" with 4 and 7 in `except` gives
  // 7.
  return entries.empty() ? 1001 : Ex::ParseInt(Split(entries.back(), separator)[0]);
}
int32 DataManager::RandomEntryId(int32 weightId, const std::vector<int32>& except, int32 seed) {
  auto group = GetEntryDropWeightById(weightId);
  return group ? RandomOneId(Split(group->weight(), ';'), '$', except, seed) : 0;
}
int32 DataManager::RandomEntryId(const std::string& weightIds, const std::vector<int32>& except) {
  const auto groups = Split(weightIds, ';');
  // Several groups mean two draws, first a group and then an affix in it: "4$10;7" weighs group 4
  // with 10 against 1 for group 7. A single group is read as a plain id. An unknown group ends in
  // 0.
  return RandomEntryId(groups.size() > 1 ? RandomOneId(groups, '$', {}, 0) : Ex::ParseInt(weightIds), except, 0);
}

// ---- The attributes that a preset outfit gives

void DataManager::SetLimitEquipAttrInfo(const Rows<Data::Equip>& equips,
                                        const Map<int32, Shared<SoulCoreLinkInfoLimit>>& soulCores,
                                        Proto::Com::RoleAttrLayer& equipLayer, Proto::Com::RoleAttrLayer& baseLayer) {
  constexpr int32 kFlat = 1, kPerMille = 2;
  Map<int32, Shared<Proto::Com::EntryAttr>> ofSuits;
  Store()->GetEntryInSuit(equips, ofSuits);
  std::vector<Shared<Proto::Com::EntryAttr>> entries;
  for (auto& entry : ofSuits) entries.push_back(entry.value);
  // Has to finish before the next loop, since GetNormalEntry appends to entries and the layers are
  // filled from the complete list.
  for (auto equip : equips)
    if (equip) GetNormalEntry(equip, entries, soulCores, equipLayer);

  for (auto& record : entries) {
    // A record can be null, because GenerateEntryAttrInfo gives null for an id that isn't in the
    // table.
    auto entry = record ? GetEntryById(record->entry_id()) : nullptr;
    if (!entry || !IsAlwaysOn(*entry) || entry->entry_type() != static_cast<int32>(ENTRY_TYPE::ATTR_ENTRY)) continue;
    auto row = GetAttributeEntryById(entry->entry_pram(), 1);
    if (!row) continue;
    if (row->pram_type() == kFlat) AddAttrByEquipWashType(equipLayer, row->attribute_type(), record->val());
    // Past this line there are per-mille bonuses alone. They go into both layers, while a flat
    // value went into equipLayer only. 125 here is the 12.5 percent that GetEntryValueText would
    // show.
    if (row->pram_type() != kPerMille) continue;
    AddAttrPercentByEquipWashType(equipLayer, row->attribute_type(), record->val());
    AddAttrPercentByEquipWashType(baseLayer, row->attribute_type(), record->val());
  }
}

void DataManager::GetNormalEntry(Ptr<Data::Equip> equip, std::vector<Shared<Proto::Com::EntryAttr>>& entries,
                                 const Map<int32, Shared<SoulCoreLinkInfoLimit>>& soulCores,
                                 Proto::Com::RoleAttrLayer& equipLayer) {
  const std::pair<int32, int32> groups[] = {{equip->pre_entry_id(), equip->pre_entry_max()},
                                            {equip->post_entry_id(), equip->post_entry_max()},
                                            {equip->spe_entry_id(), equip->spe_entry_max()}};
  for (auto [group, count] : groups) {
    const auto ids = GetEntryIdByweightId(group);
    // A group gives its full count or nothing: for a count of 2, three ids yield the first two,
    // and a single id yields none.
    if (static_cast<int32>(ids.size()) < count) continue;
    for (int32 i = 0; i < count; i++) entries.push_back(GenerateEntryAttrInfo(ids[static_cast<size_t>(i)]));
  }
  // A random part of 0 keeps the score as it is. This attribute goes straight into the layer and
  // not through entries.
  if (auto attribute = GenerateEquipAttr(Ex::ParseInt(equip->attribute1_type()), equip->attribute1_score(), 0))
    AddAttrByEquipWashType(equipLayer, *attribute);

  for (auto& [link, limit] : soulCores) {
    auto soulCore = limit->soulcore;
    if (!soulCore) continue;
    auto star = GetSoulcoreStarAdd(soulCore->id(), soulCore->origin_star());
    const std::pair<int32, int32> attributes[] = {
        {soulCore->attribute1_type(), SoulCoreUtils::GetSoulCoreAttrAdd_l(soulCore, star, 1)},
        {soulCore->attribute2_type(), SoulCoreUtils::GetSoulCoreAttrAdd_2(soulCore, star, 1)},
        {soulCore->attribute3_type(), SoulCoreUtils::GetSoulCoreAttrAdd_3(soulCore, star, 1)}};
    // Turned into affix records, soul core attributes pass the same tests in SetLimitEquipAttrInfo
    // as the affixes of the pieces.
    for (auto [entry, value] : attributes)
      if (auto record = EntryMgr::GetSoulCoreEntryAttr(entry, value)) entries.push_back(record);
  }
}
