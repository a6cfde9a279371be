/*
 * Supplies the handbook with the rows it lists and with the game rows that count as collectable.
 * Lookups by id sit beside lists picked by the is_collection mark from the equipment, suit,
 * soulcore, yoke and rune tables. For questions the caller passes in its active ones and gets back
 * either their groups or those that match a search. The world tree also depends on live state,
 * since HandbookDataMgr decides which worlds are active.
 */
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_apple_achievement.pb.h"
#include "data/data_equip.pb.h"
#include "data/data_handbook_equip.pb.h"
#include "data/data_handbook_music.pb.h"
#include "data/data_handbook_qa.pb.h"
#include "data/data_handbook_qa_group.pb.h"
#include "data/data_handbook_rune.pb.h"
#include "data/data_handbook_soulcore.pb.h"
#include "data/data_handbook_world.pb.h"
#include "data/data_rune.pb.h"
#include "data/data_rune_words.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_suit.pb.h"
#include "data/data_yoke.pb.h"
#include "features/handbook/HandbookDataMgr.h"

// ---- The world tree

Ptr<Data::HandbookWorld> DataManager::GetHandbookWorldByid(int32 id) {
  return _handbookWorld.First<&Data::HandbookWorld::id>(id);
}
Map<HandbookWorldTreeType, Rows<Data::HandbookWorld>> DataManager::GetHandbookWorldAll() {
  Map<HandbookWorldTreeType, Rows<Data::HandbookWorld>> trees;
  for (auto row : _handbookWorld()) trees[static_cast<HandbookWorldTreeType>(row->type())].push_back(row);
  // Active worlds move to the front of their tree, and the stable partition keeps table order
  // within both halves: worlds 1, 2, 3, 4 with 2 and 4 active become 2, 4, 1, 3. The order is
  // worked out on each call, so ask again after a world becomes active.
  for (auto& tree : trees)
    std::stable_partition(tree.value.begin(), tree.value.end(), [](auto row) {
      return HandbookDataMgr::Instance()->ContainsActiveWorld(static_cast<uint64>(row->id()));
    });
  return trees;
}

// ---- Questions and answers

const Rows<Data::HandbookQaGroup>& DataManager::GetHandbookQaGroupAll() { return _handbookQaGroup(); }
Ptr<Data::HandbookQaGroup> DataManager::GetHandbookQaGroupByid(int32 id) {
  return _handbookQaGroup.First<&Data::HandbookQaGroup::id>(id);
}
Rows<Data::HandbookQaGroup> DataManager::GetQaGroupActive(const Rows<Data::HandbookQa>& active) {
  // The map serves as a set: three active questions of one group still yield that group once.
  Map<int32, bool> groups;
  for (auto question : active) groups[question->index()] = true;
  Rows<Data::HandbookQaGroup> rows;
  for (auto& group : groups) rows.push_back(GetHandbookQaGroupByid(group.key));
  return rows;
}
Rows<Data::HandbookQa> DataManager::GetSearchResult(const Rows<Data::HandbookQa>& active, const std::string& search) {
  // Both the search word and the texts are lowered, so case does not matter. An empty word is
  // found at position 0 of any text and therefore lets every active question through.
  const std::string word = Lower(search);
  auto says = [&](const std::string& key) { return Lower(GetLanguageText(key)).find(word) != std::string::npos; };
  Rows<Data::HandbookQa> found;
  for (auto question : active) {
    // The description is a comma-separated list of language keys. Each key is translated before
    // the comparison, so players search the text they see and not the keys.
    const auto texts = Split(question->desc(), ',');
    if (says(question->tag_name()) || std::any_of(texts.begin(), texts.end(), says)) found.push_back(question);
  }
  return found;
}
const Rows<Data::HandbookQa>& DataManager::GetHandbookQaAll() { return _handbookQa(); }
Rows<Data::HandbookQa> DataManager::GetHandbookQaByindex(int32 index) {
  return _handbookQa.All<&Data::HandbookQa::index>(index);
}

// ---- Collections

namespace {

// Works for any row type that has an id, and keeps table order and repeated ids.
template <class T>
std::vector<int32> IdsOf(const Rows<T>& rows) {
  std::vector<int32> ids;
  for (auto row : rows) ids.push_back(row->id());
  return ids;
}

}  // namespace

const Rows<Data::HandbookEquip>& DataManager::GetHandbookEquipAll() { return _handbookEquip(); }
Ptr<Data::HandbookEquip> DataManager::GetHandbookEquipByid(int32 id) {
  return _handbookEquip.First<&Data::HandbookEquip::id>(id);
}
std::vector<int32> DataManager::GetHandbookEquipidAll() { return IdsOf(_handbookEquip()); }
const Rows<Data::HandbookSoulcore>& DataManager::GetHandbookSoulcoreAll() { return _handbookSoulcore(); }
Ptr<Data::HandbookSoulcore> DataManager::GetHandbookSoulcoreByid(int32 id) {
  return _handbookSoulcore.First<&Data::HandbookSoulcore::id>(id);
}
std::vector<int32> DataManager::GetHandbookSoulcoreidAll() { return IdsOf(_handbookSoulcore()); }
const Rows<Data::HandbookRune>& DataManager::GetHandbookRuneAll() { return _handbookRune(); }
Ptr<Data::HandbookRune> DataManager::GetHandbookRuneByid(int32 id) {
  return _handbookRune.First<&Data::HandbookRune::id>(id);
}
std::vector<int32> DataManager::GetHandbookRuneidAll() { return IdsOf(_handbookRune()); }
const Rows<Data::HandbookMusic>& DataManager::GetHandbookMusicAll() { return _handbookMusic(); }
Ptr<Data::HandbookMusic> DataManager::GetHandbookMusic(int32 id) {
  return _handbookMusic.First<&Data::HandbookMusic::id>(id);
}
const Rows<Data::AppleAchievement>& DataManager::GetAppleAchievementAll() { return _appleAchievement(); }
Ptr<Data::AppleAchievement> DataManager::GetAppleAchievement(const std::string& id) {
  return _appleAchievement.First<&Data::AppleAchievement::id>(id);
}

// ---- What can be collected

Rows<Data::Equip> DataManager::GetHandbookEquips(int32 jobId, int32 difficultyId) {
  using Row = Data::Equip;
  // Columns and values pair up by position, so both lists must change together. The role has to
  // match exactly here, which leaves out rows with role 0 that GetEquipInfo accepts for any job.
  return _equipList.All<&Row::difficulty_id, &Row::require_role, &Row::is_collection>(difficultyId, jobId, 1);
}
Rows<Data::Suit> DataManager::GetSuitByHandbook() {
  Rows<Data::Suit> suits;
  std::vector<std::string> known;  // the table repeats some rows
  for (auto row : _suitList.All<&Data::Suit::is_collection>(1)) {
    // Whole rows are compared, not ids, because one suit id has separate rows for different wear
    // counts and those must all stay. Only a row equal in every field to an earlier one is
    // dropped.
    std::string bytes = row->SerializeAsString();
    if (Has(known, bytes)) continue;
    known.push_back(std::move(bytes));
    suits.push_back(row);
  }
  return suits;
}
Rows<Data::Soulcore> DataManager::GetSoulcoreDataByHandbook() {
  return _soulcoreOpenList.All<&Data::Soulcore::is_collection>(1);
}
Rows<Data::Yoke> DataManager::GetSoulcoreYokeByHandbook() {
  return _soulcoreYokeList.All<&Data::Yoke::is_collection>(1);
}
Rows<Data::Rune> DataManager::GetRuneByHandbook() { return _runeList.All<&Data::Rune::is_collection>(1); }
Rows<Data::RuneWords> DataManager::GetShowRuneWordsByHandbook() {
  return _runeWordsList.All<&Data::RuneWords::is_collection>(1);
}
Rows<Data::Rune> DataManager::GetRuneByRunewordsidHandbook(int32 runeWordId) {
  Rows<Data::Rune> runes;
  // Runes come in the order of the group, each with its row for level 1, and a rune named twice in
  // the group appears twice.
  for (int32 id : *GetRuneGroupByid(runeWordId)) runes.push_back(GetRuneInfoByIDLevel(id, 1));
  return runes;
}
