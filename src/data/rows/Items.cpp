/*
 * Finds the rune behind an item, builds the item's full name and reads the lists that rune words
 * and chests keep as text.
 */
#include "data/rows/Items.h"

#include "com/com_item.pb.h"
#include "core/ex/Pairs.h"
#include "data/DataManager.h"
#include "data/data_chest_lottery.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/rows/Texts.h"

Ptr<Data::Rune> RuneOf(const Data::Item& row) {
  if (row.type() != Proto::Com::IT_Rune) return nullptr;
  // A positive effect_value names the rune; otherwise the item's own id does, so item 5001 with
  // effect_value 0 looks up rune 5001.
  return DataManager::Instance()->GetRuneInfo(row.effect_value() > 0 ? row.effect_value() : row.id());
}

std::string FullName(const Data::Item& row) {
  auto rune = RuneOf(row);
  return DataManager::Instance()->GetItemName(row.id()) + (rune ? " Lv." + std::to_string(rune->level()) : "");
}

const std::vector<int32>& RuneGroupList(const Data::RuneWords& row) { return Numbers(row.rune_group(), ','); }
const std::vector<int32>& RuneGroupPos(const Data::RuneWords& row) { return Numbers(row.pos(), ','); }

const Map<int32, int32>& ChestContent(const Data::ChestLottery& row) {
  static Memo<Map<int32, int32>> memo;
  return memo(row.lotteryitems(), [](const std::string& text) {  // "item:count;item:count"
    Map<int32, int32> items;
    // An item listed twice keeps its later count: 7:1 followed by 7:3 leaves 3.
    for (auto& [item, count] : Ex::PairsOf(text, ';', ':')) items[item] = count;
    return items;
  });
}
