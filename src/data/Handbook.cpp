#include "data/DataManager.h"

Ptr<Data::HandbookWorld> DataManager::GetHandbookWorldByid(int32 id) { NOT_BUILT; }
Map<HandbookWorldTreeType, Rows<Data::HandbookWorld>> DataManager::GetHandbookWorldAll() { NOT_BUILT; }
const Rows<Data::HandbookQaGroup>& DataManager::GetHandbookQaGroupAll() { NOT_BUILT; }
Ptr<Data::HandbookQaGroup> DataManager::GetHandbookQaGroupByid(int32 id) { NOT_BUILT; }
Rows<Data::HandbookQaGroup> DataManager::GetQaGroupActive(const Rows<Data::HandbookQa>& active) { NOT_BUILT; }
Rows<Data::HandbookQa> DataManager::GetSearchResult(const Rows<Data::HandbookQa>& active, const std::string& search) {
  NOT_BUILT;
}
const Rows<Data::HandbookQa>& DataManager::GetHandbookQaAll() { NOT_BUILT; }
Rows<Data::HandbookQa> DataManager::GetHandbookQaByindex(int32 index) { NOT_BUILT; }
const Rows<Data::HandbookEquip>& DataManager::GetHandbookEquipAll() { NOT_BUILT; }
Ptr<Data::HandbookEquip> DataManager::GetHandbookEquipByid(int32 id) { NOT_BUILT; }
std::vector<int32> DataManager::GetHandbookEquipidAll() { NOT_BUILT; }
const Rows<Data::HandbookSoulcore>& DataManager::GetHandbookSoulcoreAll() { NOT_BUILT; }
Ptr<Data::HandbookSoulcore> DataManager::GetHandbookSoulcoreByid(int32 id) { NOT_BUILT; }
std::vector<int32> DataManager::GetHandbookSoulcoreidAll() { NOT_BUILT; }
const Rows<Data::HandbookRune>& DataManager::GetHandbookRuneAll() { NOT_BUILT; }
Ptr<Data::HandbookRune> DataManager::GetHandbookRuneByid(int32 id) { NOT_BUILT; }
std::vector<int32> DataManager::GetHandbookRuneidAll() { NOT_BUILT; }
const Rows<Data::HandbookMusic>& DataManager::GetHandbookMusicAll() { NOT_BUILT; }
Ptr<Data::HandbookMusic> DataManager::GetHandbookMusic(int32 id) { NOT_BUILT; }
const Rows<Data::AppleAchievement>& DataManager::GetAppleAchievementAll() { NOT_BUILT; }
Ptr<Data::AppleAchievement> DataManager::GetAppleAchievement(const std::string& id) { NOT_BUILT; }
Rows<Data::Equip> DataManager::GetHandbookEquips(int32 jobId, int32 difficultyId) { NOT_BUILT; }
Rows<Data::Suit> DataManager::GetSuitByHandbook() { NOT_BUILT; }
Rows<Data::Soulcore> DataManager::GetSoulcoreDataByHandbook() { NOT_BUILT; }
Rows<Data::Yoke> DataManager::GetSoulcoreYokeByHandbook() { NOT_BUILT; }
Rows<Data::Rune> DataManager::GetRuneByHandbook() { NOT_BUILT; }
Rows<Data::RuneWords> DataManager::GetShowRuneWordsByHandbook() { NOT_BUILT; }
Rows<Data::Rune> DataManager::GetRuneByRunewordsidHandbook(int32 runeWordId) { NOT_BUILT; }
bool DataManager::SuitHaveEquipPos(const Rows<Data::Equip>& equips, int32 wearPos) { NOT_BUILT; }
bool DataManager::SuitHaveEquipPos(const Rows<Data::Soulcore>& soulCores, int32 type) { NOT_BUILT; }
bool DataManager::SuitHaveEquipPos(const Rows<Data::Rune>& runes, int32 type) { NOT_BUILT; }
