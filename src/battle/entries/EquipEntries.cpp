/*
 * Turns equipment and fashion into attribute layers and entry maps, and measures how far a piece's
 * values have been forged. Stats go straight into a layer, while entries pass through
 * AddEntryToDic, which folds equal ids into one record. The forging half reduces each value to a
 * Range, taken from the entry tables for an affix and from the equipment row for the base stat,
 * and reads steps done, steps left and step size off it. AddEntry also adds to the maps that the
 * store's EntryMgr keeps by origin, so a second call for the same piece counts it twice there.
 */
#include "battle/entries/EquipEntries.h"

#include "battle/entries/EntryMgr.h"
#include "battle/unit/RoleAttrLayer.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_fashion_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_streng_consum.pb.h"
#include "net/NetDataMgr.h"

namespace Ex {

using Proto::Com::EntryAttr;
using Proto::Com::EntryAttrInfo;
using Proto::Com::EquipInfo;

// GetEntryMasterTime reports all steps as done for this id without looking at its value.
static constexpr int32 kAlwaysForged = 10002;  // entry id

// A null row is of no type, so callers can pass a lookup's result unchecked.
static bool IsOf(ENTRY_TYPE type, Ptr<Data::Entry> row) {
  return row && row->entry_type() == static_cast<int32>(type);
}

// The caller's row wins over the lookup, even when it belongs to another id.
static Ptr<Data::Equip> RowOf(const EquipInfo& piece, int32 job, Ptr<Data::Equip> row) {
  if (row) return row;
  return DataManager::Instance()->GetEquipInfo(piece.item_info().data_id(), job, piece.difficulty());
}

// --- attributes and entries ---

void AddAttrLayer(const EquipInfo& piece, Proto::Com::RoleAttrLayer& layer, int32 job, Ptr<Data::Equip> row) {
  row = RowOf(piece, job, row);
  // A mismatch is only logged: the given row still decides the strengthening below.
  if (int32 id = piece.item_info().data_id(); id != row->id())
    Console::Error("Equipment " + std::to_string(id) + " is shown with the row of " + std::to_string(row->id()));
  auto& stats = piece.equip_spec_info();
  for (auto& stat : stats.base_stats()) AddAttrByEquipWashType(layer, stat);
  for (auto& stat : stats.additional_stats()) AddAttrByEquipWashType(layer, stat);

  // Strengthening raises the type of the first base stat, so without one there is nothing to add
  // to.
  if (!piece.has_equip_grow_info() || stats.base_stats().empty()) return;
  auto strength = DataManager::Instance()->GetEquipStrengConsumeInfo(
      piece.equip_grow_info().streng_level(), row->equip_level(), row->wear_pos(), row->quality());
  if (!strength) return;
  int32 type = stats.base_stats(0).type();
  // The table gives strengthening as a score, and dividing by what one point of the attribute
  // scores turns it into points: 300 at 1.5 a point adds 200.
  float score = DataManager::Instance()->GetAttributeScoreInfo(type)->score();
  AddAttrByEquipWashType(layer, type, ToInt(static_cast<float>(strength->streng_attribute_score()) / score));
}

void AddEntry(const EquipInfo& piece, EntryMap& entries) {
  auto& stats = piece.equip_spec_info();
  addEntryFromInfo(stats.pre_entry_info(), EntryType::PreEntry, entries);
  addEntryFromInfo(stats.post_entry_info(), EntryType::PostEntry, entries);
  addEntryFromInfo(stats.spe_entry_info(), EntryType::SpeEntry, entries);
  addEntryFromInfo(stats.strength_entry_info(), EntryType::Strength, entries);
}

void addEntryFromInfo(const EntryAttrInfo& info, EntryType type, EntryMap& entries) {
  for (auto& entry : info.entry_stats()) {
    AddEntryToDic(entry, entries);
    // Both maps get a record of their own, so a later merge in one leaves the other's value alone.
    AddEntryToDic(entry, Store()->EntryMgr()->DicSpeEntry[type]);
  }
}

void AddEntryOfFashion(const Proto::Com::FashionNetInfo& fashion, EntryMap& entries) {
  // Levels below 1 use the row of level 1.
  auto row = DataManager::Instance()->GetFashionEntryByIdLevel(fashion.data_id(), std::max(fashion.level(), 1));
  if (!row) return;
  const auto ids = Split(row->fashion_entry(), ';'), values = Split(row->entry_score(), ';');
  // Ids and values belong together by position. If the counts differ no pair can be relied on, and
  // the fashion gives nothing at all.
  if (ids.size() != values.size()) return;
  for (size_t i = 0; i < ids.size(); i++) {
    EntryAttr entry;
    entry.set_entry_id(ParseInt(ids[i]));
    entry.set_val(ParseInt(values[i]));
    entry.set_quailty(1);
    AddEntryToDic(entry, entries);
  }
}

// Values add up while the better quality stays: 5 of quality 2 and 7 of quality 4 make 12 of
// quality 4. Count goes up with each entry folded in, not with the first.
static void Merge(const EntryAttr& entry, EntryAttr& into) {
  into.set_val(into.val() + entry.val());
  into.set_quailty(std::max(into.quailty(), entry.quailty()));
  into.Count++;
}

void AddEntryToDic(const EntryAttr& entry, EntryMap& entries) {
  if (auto* present = entries.Find(entry.entry_id())) return Merge(entry, **present);
  // A fresh record rather than the caller's entry, because later merges write into it and must not
  // change the piece's own data.
  auto record = MakeShared<EntryAttr>();
  record->set_entry_id(entry.entry_id());
  record->set_quailty(entry.quailty());
  record->set_val(entry.val());
  entries[entry.entry_id()] = record;
}

// The first record of the same kind takes the value and keeps its own id, so the incoming id may
// not appear in the map afterwards. Each call looks through the map, and the ids on both sides
// need a row in the entry table.
void AddEntryToDicComBine(const EntryAttr& entry, EntryMap& entries) {
  auto row = DataManager::Instance()->GetEntryById(entry.entry_id());
  for (auto& [id, present] : entries)
    if (IsEntryTypeSame(DataManager::Instance()->GetEntryById(id), row)) return Merge(entry, *present);
  AddEntryToDic(entry, entries);
}

// Both rows must exist. Attribute and function entries are compared by what their parameter rows
// affect, so two ids with different ranges can still be the same kind.
bool IsEntryTypeSame(Ptr<Data::Entry> a, Ptr<Data::Entry> b) {
  if (a->entry_type() != b->entry_type()) return false;
  auto tables = DataManager::Instance();
  if (IsOf(ENTRY_TYPE::ATTR_ENTRY, a)) {
    auto rowA = tables->GetAttributeEntryById(a->entry_pram(), 1),
         rowB = tables->GetAttributeEntryById(b->entry_pram(), 1);
    return rowA->pram_type() == rowB->pram_type() && rowA->attribute_type() == rowB->attribute_type();
  }
  if (IsOf(ENTRY_TYPE::FUNC_ENTRY, a)) {
    auto rowA = tables->GetFunctionEntryById(a->entry_pram()), rowB = tables->GetFunctionEntryById(b->entry_pram());
    return rowA->variable_type() == rowB->variable_type() && rowA->function_type() == rowB->function_type();
  }
  // For the remaining types the entry type alone decides.
  return true;
}

// --- master forging ---

static int32 StepsToFill() {
  // One number of steps serves every range, so a wider range has bigger steps, not more of them.
  std::string value = DataManager::Instance()->GetGlobalValue(GlobalType::MasterForgeTimesToFill, "");
  auto steps = ParseNumber<int32>(value);
  if (!steps) Give("global value MasterForgeTimesToFill is \"" + value + "\"");
  return *steps;
}

struct Range {
  float min = 0, max = 0;
  // From 100 to 200 in 10 steps, each step adds 10.
  float Step() const { return (max - min) / static_cast<float>(StepsToFill()); }
  // Whole steps that lie in a stretch of the range, a part of a step counts as one.
  int32 Steps(float stretch) const {
    // A range whose ends are equal has a step of 0, and dividing by it must be avoided.
    float step = Step();
    return step == 0 ? 0 : ToInt(std::ceil(stretch / step));
  }
  // Both counts round up, so a value between two steps counts its broken step on either side: 125
  // in a range of 100 to 200 with steps of 10 has 3 done and 8 left. At or above the greatest
  // value all steps are done and none are left.
  int32 Done(float value) const { return value < max ? Steps(value - min) : StepsToFill(); }
  int32 Left(float value) const { return value < max ? Steps(max - value) : 0; }
};

// Only attribute and function entries have a range. Other types, and ids without a row, are logged
// and give none, which the callers turn into zeros.
static std::optional<Range> RangeOf(const EntryAttr& entry) {
  auto tables = DataManager::Instance();
  auto row = tables->GetEntryById(entry.entry_id());
  auto range = [](int32 min, int32 max) { return Range{static_cast<float>(min), static_cast<float>(max)}; };
  if (IsOf(ENTRY_TYPE::ATTR_ENTRY, row)) {
    auto attribute = tables->GetAttributeEntryById(row->entry_pram(), 1);
    return range(attribute->pram_min(), attribute->pram_max());
  }
  if (IsOf(ENTRY_TYPE::FUNC_ENTRY, row)) {
    auto function = tables->GetFunctionEntryById(row->entry_pram());
    return range(function->variable_pram(), function->variable_pramax());
  }
  Console::Error("An affix with a buff can't be forged: " + std::to_string(entry.entry_id()));
  return std::nullopt;
}

// Entries with this function have no steps left whatever their value, so GetEquipMaxVauelEntry
// counts them as being at their greatest.
static bool IsFixedFunction(const EntryAttr& entry) {
  constexpr int32 kFixed = static_cast<int32>(ENTRY_FUCTION_TYPE::EETWeaponElement);
  auto row = DataManager::Instance()->GetEntryById(entry.entry_id());
  return IsOf(ENTRY_TYPE::FUNC_ENTRY, row) &&
         DataManager::Instance()->GetFunctionEntryById(row->entry_pram())->function_type() == kFixed;
}

MasterStep GetMasterEntryNum(const EntryAttr& entry) {
  auto range = RangeOf(entry);
  return range ? MasterStep{range->Step(), ToInt(range->max)} : MasterStep();
}

int32 GetEntryMasterTime(const EntryAttr& entry) {
  if (entry.entry_id() == kAlwaysForged) return StepsToFill();
  auto range = RangeOf(entry);
  return range ? range->Done(static_cast<float>(entry.val())) : 0;
}

// Entries without a range also have 0 left.
int32 GetMasterTimesEntry(const EntryAttr& entry) {
  if (IsFixedFunction(entry)) return 0;
  auto range = RangeOf(entry);
  return range ? range->Left(static_cast<float>(entry.val())) : 0;
}

// The base stat's range and its value; absent when the piece has none.
struct BaseStat {
  Range range;
  float value;
};
static std::optional<BaseStat> BaseStatOf(Ptr<const EquipInfo> piece, int32 job, Ptr<Data::Equip> row) {
  // This must come before the row lookup, which reads the piece.
  if (!piece || piece->equip_spec_info().base_stats().empty()) return std::nullopt;
  row = RowOf(*piece, job, row);
  auto tables = DataManager::Instance();
  // The range comes from the row's first attribute, the value from the piece's first base stat.
  int32 type = ParseInt(row->attribute1_type());
  float score = tables->GetAttributeScoreInfo(type)->score();
  // The peak ratio scales both ends alike. With scores of 1005 and 500 extra, 4 a point and a
  // ratio of 1.5, the range runs from 376 (376.875 cut off) to 564 (564.375 cut off).
  float peak = tables->GetEquipPeakRatio(piece->top_level(), piece->difficulty());
  // Stats are whole numbers: what lies behind the point is never reached.
  auto value = [&](int32 scores) { return std::floor(peak * (static_cast<float>(scores) / score)); };
  return BaseStat{{value(row->attribute1_score()), value(row->attribute1_score() + row->attribute1_extra_random())},
                  static_cast<float>(piece->equip_spec_info().base_stats(0).val())};
}

MasterStep GetMasterEntryNum(Ptr<const EquipInfo> piece, int32 job, Ptr<Data::Equip> row) {
  auto base = BaseStatOf(piece, job, row);
  return base ? MasterStep{base->range.Step(), ToInt(base->range.max)} : MasterStep();
}

int32 GetMasterTime_BaseAttr(Ptr<const EquipInfo> piece, int32 job, Ptr<Data::Equip> row) {
  auto base = BaseStatOf(piece, job, row);
  return base ? base->range.Done(base->value) : 0;
}

int32 GetMasterTimesBaseAttr(Ptr<const EquipInfo> piece, int32 job, Ptr<Data::Equip> row) {
  auto base = BaseStatOf(piece, job, row);
  return base ? base->range.Left(base->value) : 0;
}

// Adds up what is counted for each affix of a piece.
template <class F>
static int32 Sum(const EquipInfo& piece, F count) {
  // Special and strength entries are left out, as only pre and post entries are forged.
  int32 sum = 0;
  for (auto& entry : piece.equip_spec_info().pre_entry_info().entry_stats()) sum += count(entry);
  for (auto& entry : piece.equip_spec_info().post_entry_info().entry_stats()) sum += count(entry);
  return sum;
}

int32 GetEquipMasterTimes(Ptr<const EquipInfo> piece, int32 job, Ptr<Data::Equip> row) {
  if (!piece) return 0;
  return Sum(*piece, GetEntryMasterTime) + GetMasterTime_BaseAttr(piece, job, row);
}

int32 GetEquipNeedTimesToMaster(Ptr<const EquipInfo> piece, int32 job, Ptr<Data::Equip> row) {
  if (!piece) return 0;
  return Sum(*piece, GetMasterTimesEntry) + GetMasterTimesBaseAttr(piece, job, row);
}

int32 GetEquipMaxVauelEntry(Ptr<const EquipInfo> piece, int32 job, Ptr<Data::Equip> row) {
  if (!piece || !piece->has_equip_spec_info()) return 0;
  // Each comparison counts as 1 when it holds, so the sum is a number of values, not of steps.
  return Sum(*piece, [](auto& entry) { return GetMasterTimesEntry(entry) == 0; }) +
         (GetMasterTimesBaseAttr(piece, job, row) < 1);
}

int32 GetEquipMasterForgeAllEntry(Ptr<const EquipInfo> piece) {
  if (!piece) return 0;
  // Each affix counts as one, whether or not it has a range.
  return piece->equip_spec_info().base_stats_size() + Sum(*piece, [](auto&) { return 1; });
}

}  // namespace Ex
