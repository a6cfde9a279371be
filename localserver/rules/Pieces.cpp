/*
 * Rolls the random parts of equipment from data tables: base value, affixes and places for runes.
 * It also moves the base value to another world or level and replaces affixes that the tables no
 * longer have. Each draw goes through Roll, within limits from RangeOf or a table row. World and
 * extra level are read from the piece itself, so they have to be set before SetBaseStat.
 * RollAffixes and RollRunePlaces clear nothing: a second call would add to the first.
 */
#include "localserver/rules/Pieces.h"

#include "com/com_item.pb.h"
#include "core/ex/Parse.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_groove.pb.h"
#include "data/data_peak_ratio.pb.h"
#include "data/data_streng_consum.pb.h"
#include "engine/scene/Random.h"
#include "lang/Text.h"
#include "localserver/Tables.h"

using namespace Proto::Com;

namespace local {

namespace {

const ServerTable<Data::AttributeEntry> kAttributeEntries("attribute_entry");
const ServerTable<Data::AttributeScore> kAttributeScores("attribute_score");
const ServerTable<Data::Entry> kEntries("entry");
const ServerTable<Data::EntryDropWeight> kPools("entry_drop_weight");
const ServerTable<Data::FunctionEntry> kFunctionEntries("function_entry");
const ServerTable<Data::Groove> kGrooves("groove");
const ServerTable<Data::PeakRatio> kPeakRatios("peak_ratio");
const ServerTable<Data::StrengConsum> kStrengths("streng_consum");

constexpr int32 kRuneTypes = 4;

// Gives a piece some affixes of a pool, each at most once.
void Fill(EntryAttrInfo& affixes, int32 pool, int32 least, int32 most) {
  auto entries = EntriesOf(pool);
  // Remembered in the piece, because SettleAffixes draws replacements from the same pool.
  affixes.set_entry_pool(pool);
  // A drawn entry leaves this copy of the pool, and an empty pool ends the loop: two entries give
  // two affixes even if three were rolled.
  for (int32 count = Roll(least, most); count > 0 && !entries.empty(); count--) {
    const auto chosen = entries.begin() + Roll(0, static_cast<int32>(entries.size()) - 1);
    *affixes.add_entry_stats() = RollAffix(*chosen);
    entries.erase(chosen);
  }
}

// How much more a piece is worth in its world and extra level. The client reckons the same.
float PeakRatioOf(const EquipInfo& piece) {
  auto row = std::ranges::find(kPeakRatios.Rows(), piece.top_level(), &Data::PeakRatio::peak_level);
  const int32 world = piece.difficulty();
  // Must come before the array is indexed by world - 1. The table holds thousandths: 1500 makes a
  // ratio of 1.5.
  if (row == kPeakRatios.Rows().end() || world < 1 || world > 6) return 1;
  const int32 ratios[] = {row->infernal_normal(), row->infernal_1(), row->infernal_2(),
                          row->infernal_3(),      row->infernal_4(), row->infernal_5()};
  return static_cast<float>(ratios[world - 1]) / 1000;
}

}  // namespace

// Both ends can come up, which picking an index by Roll(0, size - 1) counts on. An empty or
// reversed range gives its first number.
int32 Roll(int32 from, int32 until) { return until <= from ? from : Random::Range(from, until + 1); }

// ATTR_ENTRY has its limits in one table, all other types in another. An id or row that is not
// found gives a default Range.
Range RangeOf(int32 id) {
  auto* entry = kEntries.Find(id);
  if (!entry) return {};
  if (entry->entry_type() == static_cast<int32>(ENTRY_TYPE::ATTR_ENTRY)) {
    auto* row = kAttributeEntries.Find(entry->entry_pram());
    return row ? Range{row->pram_min(), row->pram_max()} : Range();
  }
  auto* row = kFunctionEntries.Find(entry->entry_pram());
  return row ? Range{row->variable_pram(), row->variable_pramax()} : Range();
}

// Turns scores into values of the attribute. A least score of 100 with 20 extra, at 2 a point and
// a ratio of 1.5, gives 75 to 90. Without a usable score row the limits are the bare scores, and
// the ratio is not applied.
Range RangeOf(const Data::Equip& row, const EquipInfo& piece) {
  const float ratio = PeakRatioOf(piece);
  const int32 least = row.attribute1_score(), most = least + row.attribute1_extra_random();
  for (auto& score : kAttributeScores.Rows())
    if (score.attribute_type() == Ex::ParseInt(row.attribute1_type()) && score.score() > 0)
      return {static_cast<int32>(ratio * (static_cast<float>(least) / score.score())),
              static_cast<int32>(ratio * (static_cast<float>(most) / score.score()))};
  return {least, most};
}

void SetBaseStat(EquipInfo& piece, const Data::Equip& row) {
  auto& stats = *piece.mutable_equip_spec_info()->mutable_base_stats();
  stats.Clear();
  auto& stat = *stats.Add();
  stat.set_type(Ex::ParseInt(row.attribute1_type()));
  const Range range = RangeOf(row, piece);
  stat.set_val(Roll(range.least, range.most));
}

// A value keeps its place in the range. When that rises the value does, too: each extra level is paid for.
void SetLevel(EquipInfo& piece, const Data::Equip& row, int32 world, int32 topLevel) {
  // Taken before the setters, since RangeOf reads world and extra level from the piece.
  const Range before = RangeOf(row, piece);
  piece.set_difficulty(world);
  piece.set_top_level(topLevel);
  const Range now = RangeOf(row, piece);
  // At least 1, as a value without any spread would otherwise divide by zero.
  const int32 width = std::max(before.most - before.least, 1);
  for (auto& stat : *piece.mutable_equip_spec_info()->mutable_base_stats()) {
    // From 100-120 to 150-180, a 110 lands at place 15 and becomes 165. From 10-20 to 10-21, a 12
    // would stay 12 after rounding, so this lifts it to 13, though never above the new top.
    const int32 next = now.most > before.most ? std::min(stat.val() + 1, now.most) : now.least;
    const int32 place = ((stat.val() - before.least) * (now.most - now.least) + width / 2) / width;
    stat.set_val(std::max(now.least + place, next));
  }
}

// Takes the number before each '$' and skips zeros: "11$300;12$700" gives 11 and 12, and whoever
// draws from the list treats them alike.
std::vector<int32> EntriesOf(int32 pool) {
  std::vector<int32> entries;
  if (auto* row = kPools.Find(pool))
    for (auto& part : Split(row->weight(), ';'))
      if (const int32 entry = Ex::ParseInt(Split(part, '$')[0])) entries.push_back(entry);
  return entries;
}

EntryAttr RollAffix(int32 id) {
  EntryAttr affix;
  affix.set_entry_id(id);
  auto* entry = kEntries.Find(id);
  // An unknown id comes back without quality or value.
  if (!entry) return affix;
  affix.set_quailty(entry->entry_quality());
  const Range range = RangeOf(id);
  affix.set_val(Roll(range.least, range.most));
  return affix;
}

void RollAffixes(EquipInfo& piece, const Data::Equip& row) {
  auto& spec = *piece.mutable_equip_spec_info();
  Fill(*spec.mutable_pre_entry_info(), row.pre_entry_id(), row.pre_entry_min(), row.pre_entry_max());
  Fill(*spec.mutable_post_entry_info(), row.post_entry_id(), row.post_entry_min(), row.post_entry_max());
  Fill(*spec.mutable_spe_entry_info(), row.spe_entry_id(), row.spe_entry_min(), row.spe_entry_max());
}

// Null if the table has no such step for a piece of this place, quality and level.
const Data::StrengConsum* StrengthOf(const Data::Equip& row, int32 level) {
  for (auto& step : kStrengths.Rows())
    if (step.streng_level() == level && step.wear_pos() == row.wear_pos() && step.quality() == row.quality() &&
        step.equip_level() == row.equip_level())
      return &step;
  return nullptr;
}

void SettleAffixes(EquipInfo& piece, const Data::Equip& row) {
  auto& spec = *piece.mutable_equip_spec_info();
  std::vector lists = {spec.mutable_pre_entry_info(), spec.mutable_post_entry_info(), spec.mutable_spe_entry_info()};
  // Asked first, because the mutable call would create the list in a piece that has none.
  if (spec.has_strength_entry_info()) lists.push_back(spec.mutable_strength_entry_info());
  auto isThere = [&](int32 id) {
    return std::ranges::any_of(
        lists, [=](auto* list) { return std::ranges::count(list->entry_stats(), id, &EntryAttr::entry_id) > 0; });
  };
  auto instead = [&](const EntryAttrInfo& list, const EntryAttr& gone) {
    // An affix gained by strengthening has a fixed successor, the entry of the same step. Others
    // get a random one that no list of this piece holds yet.
    if (const int32 level = gone.strength_level()) {
      auto* step = StrengthOf(row, level);
      return step ? step->entry_id() : 0;
    }
    auto pool = EntriesOf(list.entry_pool());
    std::erase_if(pool, isThere);
    return pool.empty() ? 0 : pool[static_cast<size_t>(Roll(0, static_cast<int32>(pool.size()) - 1))];
  };
  auto isGone = [](const EntryAttr& affix) { return !kEntries.Find(affix.entry_id()); };
  for (auto* list : lists) {
    auto& affixes = *list->mutable_entry_stats();
    for (auto& affix : affixes) {
      if (!isGone(affix)) continue;
      auto next = RollAffix(instead(*list, affix));
      // Carried over, so that a later change of the tables can find the step again.
      next.set_strength_level(affix.strength_level());
      // Compared while the affix still has its old id, which the assignment below overwrites.
      if (piece.equip_grow_info().wash_entry() == affix.entry_id())
        piece.mutable_equip_grow_info()->set_is_have_wash(false);  // he may choose another to be washed
      affix = next;
    }
    // Removes those for which no replacement was found, and new ones whose entry is missing as
    // well.
    affixes.erase(std::remove_if(affixes.begin(), affixes.end(), isGone), affixes.end());
  }
}

// Gives a piece its places for runes. Their types stand in a fixed order, and the last ones are closed.
void RollRunePlaces(EquipInfo& piece, const Data::Equip& row) {
  for (auto& groove : kGrooves.Rows()) {
    if (groove.equip_level() != row.equip_level() || groove.equip_pos() != row.wear_pos() ||
        groove.difficulty_id() != row.difficulty_id())
      continue;
    auto& growth = *piece.mutable_equip_grow_info();
    const int32 first = Roll(groove.groove1_min(), groove.groove1_max());
    const int32 second = Roll(groove.groove2_min(), groove.groove2_max());
    // Counted over both links together, so closed places begin at the end of the second. With 5
    // and 2 places and 1 closed, 6 are open: the types run 1, 2, 3, 4, 1 and then 1, 2, and only
    // the last is shut.
    const int32 open = first + second - Roll(groove.groove_lock_min(), groove.groove_lock_max());
    for (int32 i = 0; i < first + second; i++) {
      auto& place = i < first ? *growth.add_runelink1() : *growth.add_runelink2();
      const int32 inLink = i < first ? i : i - first;
      place.set_runelink(i < first ? 1 : 2);
      place.set_runepos(inLink + 1);
      place.set_postype(inLink % kRuneTypes + 1);
      place.set_isunlock(i < open);
    }
    return;
  }
}

}  // namespace local
