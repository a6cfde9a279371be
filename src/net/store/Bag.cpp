/*
 * Answers what the role owns and wears: amounts of an item, pieces of a suit, the kind of weapon
 * in view and the rune words on its equipment. Most answers are worked out from the store's maps
 * at each call. The hammer and sickle flags and the count of rune words are kept, however: after a
 * change of fashion the two Refresh methods must run, and after a change of equipment or runes
 * NeedRefreshRepeat must be set, or old answers remain.
 */
#include "app/AppGlobal.h"
#include "battle/entries/EquipEntries.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/KnownIds.h"
#include "data/data_equip.pb.h"
#include "data/data_fashion_info.pb.h"
#include "data/data_item.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/data_suit.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "features/skills/fashion/FashionInfoManager.h"
#include "features/skills/fashion/LoadFashionInfo.h"
#include "net/NetDataMgr.h"

// ---- How much there is of something

int32 NetDataMgr::GetRoleBagItemVoQtyByDataId(int32 id) {
  // Currencies are fields of the role, not items in the bag, so they are answered before the
  // search.
  if (id == kDiamonds) return static_cast<int32>(RoleBaseInfo->diamond());
  if (id == kGold) return static_cast<int32>(RoleBaseInfo->gold());
  if (id == kHunYu) return static_cast<int32>(RoleBaseInfo->hunyu());
  int32 sum = 0;
  for (auto* items : {&RoleBagitems, &RoleDrawItems})
    for (auto& [uid, item] : *items)
      if (item->iData->id() == id) sum += item->iInfo->overlap_count();
  // Equipment counts by overlap_count here; GetRoleBagItemNumByDataId counts each piece as 1
  // instead.
  for (auto& [uid, piece] : RoleBagEquips)
    if (piece->eData->id() == id) sum += piece->eInfo->item_info().overlap_count();
  return sum;
}

// Nobody need know which of the two to ask: they differ only in how they count pieces of equipment.
int32 NetDataMgr::GetRoleBagItemNumByDataId(int32 id) {
  int32 pieces = 0;
  for (auto& [uid, piece] : RoleBagEquips) pieces += piece->eData->id() == id;
  // Without a piece of this id, it falls back to the count of items and currencies.
  return pieces > 0 ? pieces : GetRoleBagItemVoQtyByDataId(id);
}

// ---- Suits

int32 NetDataMgr::checkSuitAttr(int32 suitId) {
  int32 worn = 0;
  for (auto& [uid, piece] : EquipsOnBody()) worn += piece->eData->suit_id() == suitId;
  return worn;
}

// ---- The weapon in view

bool NetDataMgr::IsHammerOnBody() const {
  // In the test scene nWeaponID picks the weapon for job 1001, 1 for the hammer and 2 for the
  // sickle, whatever fashion is worn.
  return IsHammerOnBody_ || (AppGlobal::IsTestScene && AppGlobal::nWeaponID == 1 && RoleJob() == 1001);
}
bool NetDataMgr::IsSickleOnBody() const {
  return IsSickleOnBody_ || (AppGlobal::IsTestScene && AppGlobal::nWeaponID == 2 && RoleJob() == 1001);
}
void NetDataMgr::RefreshIsHammerOnBody() { IsHammerOnBody_ = WearsWeaponFashion(kHammers); }
void NetDataMgr::RefreshIsSickleOnBody() { IsSickleOnBody_ = WearsWeaponFashion(kSickles); }

bool NetDataMgr::WearsWeaponFashion(std::initializer_list<int32> equipIds) {
  const auto worn = FashionInfo()->GetMyLoadFashionInfo();
  // A loaded fashion under key 1 decides alone, even if the answer is no; what is worn is then not
  // looked at.
  if (worn->weaponFashionDic.contains(1)) return worn->Holds(equipIds);
  // With equipment hidden, or for job 1002, no worn fashion counts.
  if (!RoleBaseInfo->show_equip() || RoleJob() == 1002) return false;
  for (auto& [uid, fashion] : FashionsOnBody) {
    const auto& row = *fashion->eData;
    const bool isForJob = row.require_role() == 0 || row.require_role() == RoleJobId();
    // The first weapon fashion that fits the job settles it, yes or no. A require_role of 0 fits
    // every job.
    if (isForJob && row.wear_pos() == Proto::Com::EWP_Weapon) return Has(equipIds, row.id());
  }
  return false;
}

// ---- Rune words

namespace {

// Where the runes of a word stand side by side on a link; -1: nowhere.
int32 PlaceOfWord(const std::vector<int32>& group, const RuneLink& runes) {
  auto isThere = [&](int32 first) {
    for (size_t i = 0; i < group.size(); i++) {
      auto rune = DataManager::Instance()->GetRuneInfo(runes[first + static_cast<int32>(i)].runeid());
      if (!rune || rune->id() != group[i]) return false;
    }
    return true;
  };
  // Stops where the word would run over the end: 3 runes on a link of 6 are tried at 0 to 3. A
  // word longer than the link is never tried and gives -1.
  for (int32 first = 0; first + static_cast<int32>(group.size()) <= runes.size(); first++)
    if (isThere(first)) return first;
  return -1;
}

// The weakest rune sets the level, 10 at most: levels 7, 4 and 9 give 4. The word must lie on the
// link, because its place is used as an index without a test for -1.
int32 LevelOfWord(const std::vector<int32>& group, const RuneLink& runes) {
  int32 level = 10;
  const int32 first = PlaceOfWord(group, runes);
  for (int32 i = 0; i < static_cast<int32>(group.size()); i++)
    level = std::min(level, DataManager::Instance()->GetRuneInfo(runes[first + i].runeid())->level());
  return level;
}

}  // namespace

// Gives the word and its level, or {0, 0} if there is none. Words are looked up through the runes
// on the link, and IsActiveRuneWord lets only the longest one pass, which also ensures the place
// that LevelOfWord needs.
std::pair<int32, int32> NetDataMgr::GetActiveRuneWords(const RuneLink& runes, int32 wearPos) {
  auto tables = DataManager::Instance();
  for (auto& position : runes) {
    auto rune = tables->GetRuneInfo(position.runeid());
    auto words = rune ? tables->GetRunewords_idByid(rune->id()) : nullptr;
    if (!words) continue;
    for (int32 word : *words)
      if (IsActiveRuneWord(word, runes, wearPos)) return {word, LevelOfWord(*tables->GetRuneGroupByid(word), runes)};
  }
  return {0, 0};
}

// Of all words that lie on the link, the one with the most runes.
bool NetDataMgr::IsActiveRuneWord(int32 word, const RuneLink& runes, int32 wearPos) {
  auto tables = DataManager::Instance();
  int32 longest = 0;
  size_t length = 0;
  for (auto candidate : tables->GetRuneWordsByRunePosType(runes, wearPos)) {
    auto group = tables->GetRuneGroupByid(candidate->id());
    // A later word must be strictly longer: among fitting words of 2, 3 and 3 runes, the first
    // with 3 wins.
    if (!group || group->size() <= length || PlaceOfWord(*group, runes) < 0) continue;
    longest = candidate->id();
    length = group->size();
  }
  return longest == word;
}

// The reference is to the kept map, which the next rebuild clears and fills again; copy it to hold
// on to the counts.
const Map<int32, int32>& NetDataMgr::RepeatRuneWordsOnBody() {
  if (!NeedRefreshRepeat) return RepeatRuneWordsOnBody_;
  RepeatRuneWordsOnBody_.clear();
  for (auto& [uid, piece] : EquipsOnBody()) {
    const auto& runes = piece->eInfo->equip_grow_info().runelink1();
    // Only the first link is read. Word 0 means none and isn't counted; two pieces with the same
    // word give it a count of 2.
    if (const int32 word = GetActiveRuneWords(runes, piece->eData->wear_pos()).first) RepeatRuneWordsOnBody_[word]++;
  }
  NeedRefreshRepeat = false;
  return RepeatRuneWordsOnBody_;
}

// Call it only for a word that has a rune group and lies on these runes, as LevelOfWord relies on
// both.
int32 NetDataMgr::GetRuneWordsLevel(int32 word, const RuneLink& runes) {
  return LevelOfWord(*DataManager::Instance()->GetRuneGroupByid(word), runes);
}
