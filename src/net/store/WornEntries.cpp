// Affixes of what the role wears.
#include <algorithm>

#include "battle/entries/EntryMgr.h"
#include "battle/entries/EquipEntries.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_suit.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "net/NetDataMgr.h"

namespace {

constexpr int32 kRuneWords = 170;  // the function

// Runs for each suit among the pieces once.
template <class F>
void ForEachSuit(const std::vector<Ptr<Data::Equip>>& pieces, F&& run) {
  std::vector<int32> seen;
  for (auto& piece : pieces) {
    // Null rows and rows with a suit_id below 1 are skipped. Suits run in the order they are first
    // met: rows of suits 7, 9 and 7 give 7, then 9.
    if (!piece || piece->suit_id() < 1 || Has(seen, piece->suit_id())) continue;
    seen.push_back(piece->suit_id());
    run(piece->suit_id());
  }
}

// Affixes of a suit with so many pieces: those of all smaller numbers too.
std::vector<Shared<Proto::Com::EntryAttr>> EntriesOfSuit(int32 suit, int32 pieces) {
  std::vector<Shared<Proto::Com::EntryAttr>> entries;
  // Counting starts at 2, so a single piece gives nothing. With 4 pieces the rows for 2, 3 and 4
  // are looked up in turn, and a count that has no row adds nothing.
  for (int32 count = 2; count <= pieces; count++)
    if (auto row = DataManager::Instance()->GetSuitAttrByWearCount(suit, count))
      for (auto& id : Split(row->entry_id(), ','))
        if (auto entry = DataManager::Instance()->GenerateEntryAttrInfo(Ex::ParseInt(id), 1, 0))
          entries.push_back(entry);
  return entries;
}

std::vector<Ptr<Data::Equip>> Worn(NetDataMgr& store) {
  std::vector<Ptr<Data::Equip>> rows;
  for (auto& [id, piece] : store.EquipsOnBody()) rows.push_back(piece->eData);
  return rows;
}

}  // namespace

// What the piece's own info yields goes to entries, but rune affixes don't: they are added to two
// tables of EntryMgr, by piece and under EntryType::Rune. Nothing here empties those tables first.
void NetDataMgr::GetEntryInEquip(EntryMap& entries) {
  auto affixes = EntryMgr();
  for (auto& [id, piece] : EquipsOnBody()) {
    Ex::AddEntry(*piece->eInfo, entries);
    auto& growth = piece->eInfo->equip_grow_info();
    RoleBagItemVo::Entries runes;
    RoleBagItemVo::CreatEntryAttrInfoRuneBase(growth.runelink1(), growth.runelink2(), runes);
    // What this puts into runes is stored by the loop below in the same way as the base affixes.
    if (DataManager::Instance()->IsFunctionOpen(kRuneWords))
      RoleBagItemVo::CreatEntryAttrInfoRuneWords(growth.runelink1(), growth.runelink2(), piece->eData->wear_pos(),
                                                 runes, affixes->RuneWorldToAttr);
    for (auto& rune : runes) {
      Ex::AddEntryToDic(*rune, affixes->DicRuneEntry[piece]);
      Ex::AddEntryToDic(*rune, affixes->DicSpeEntry[EntryType::Rune]);
    }
  }
}

// The number of pieces comes from checkSuitAttr, not from counting worn. Each affix is added
// twice, to the caller's map and to EntryMgr's table for suits.
void NetDataMgr::GetEntryInSuit(EntryMap& entries) {
  EntryMap& ofSuits = EntryMgr()->DicSpeEntry[EntryType::SuitEntry];
  const auto worn = Worn(*this);
  ForEachSuit(worn, [&](int32 suit) {
    for (auto& entry : EntriesOfSuit(suit, checkSuitAttr(suit))) {
      Ex::AddEntryToDic(*entry, entries);
      Ex::AddEntryToDic(*entry, ofSuits);
    }
  });
}

void NetDataMgr::GetEntryInSuit(const std::vector<Ptr<Data::Equip>>& pieces, EntryMap& entries) {
  ForEachSuit(pieces, [&](int32 suit) {
    // Counts the given pieces alone, so a set that isn't worn can be tried, and EntryMgr stays
    // untouched. The null test is needed again because pieces still holds the null rows that
    // ForEachSuit passed over.
    const auto count = std::ranges::count_if(pieces, [=](auto& piece) { return piece && piece->suit_id() == suit; });
    for (auto& entry : EntriesOfSuit(suit, static_cast<int32>(count))) Ex::AddEntryToDic(*entry, entries);
  });
}

// Finds the affixes that a higher count of pieces would bring. What entries already holds is left
// out, so it must be filled beforehand; the rest goes to added and to EntryMgr's DicEntry.
void NetDataMgr::GetEntryInSuit(EntryMap& entries, EntryMap& added, int32 morePieces, int32 leastPieces) {
  const auto worn = Worn(*this);
  ForEachSuit(worn, [&](int32 suit) {
    auto missing = DataManager::Instance()->GetAllEquipPosListBySuitID(suit, RoleJobId(), DifficultyMode());
    for (auto& piece : worn)
      if (piece && piece->suit_id() == suit) std::erase(missing, piece->wear_pos());
    int32 count = checkSuitAttr(suit);
    // A place in suitLessPos counts as one more piece, but just where the suit has a piece for it
    // and none of the suit is worn there.
    for (int32 place : EntryMgr()->suitLessPos) count += Has(missing, place);
    // Comes after those places, which can lift the count to leastPieces. With leastPieces 3 and
    // morePieces 1, a count of 2 and one such place make 3, then 4; without the place it stays 2.
    if (count >= leastPieces) count += morePieces;
    for (auto& entry : EntriesOfSuit(suit, count)) {
      if (entries.contains(entry->entry_id())) continue;
      Ex::AddEntryToDic(*entry, added);
      Ex::AddEntryToDic(*entry, EntryMgr()->DicEntry);
    }
  });
}

void NetDataMgr::GetEntryInFashion(EntryMap& entries) {
  for (auto& fashion : FashionInfo()->GetFashionListOnBody(FashionInfoManager::Wearer()))
    Ex::AddEntryOfFashion(*fashion->info, entries);
}
