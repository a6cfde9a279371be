#include "data/DataManager.h"
#include "data/data_rune.pb.h"

Ptr<Data::Rune> DataManager::GetRuneInfo(int32 itemId) {
  return itemId ? _runeList.First<&Data::Rune::item_id>(itemId) : nullptr;
}
Ptr<Data::Rune> DataManager::GetRuneInfoByIDLevel(int32 id, int32 level) { NOT_BUILT; }
Ptr<Data::RuneWords> DataManager::GetRuneWordsInfo(int32 runeWordId, int32 level) { NOT_BUILT; }
Ptr<Data::RuneWords> DataManager::GetRuneWordsInfo(const Rows<Data::RuneWords>& words, int32 level) { NOT_BUILT; }
Ptr<Data::Groove> DataManager::GetGrooveInfo(int32 equipLevel, int32 equipPos, int32 difficultyId) { NOT_BUILT; }
Ptr<Data::RuneNumber> DataManager::GetRuneNumberByid(int32 id) { NOT_BUILT; }
Rows<Data::RuneWords> DataManager::GetRuneWordsList(int32 runeWordId) { NOT_BUILT; }
Rows<Data::RuneWords> DataManager::GetAllRuneWordsList() { NOT_BUILT; }
Ptr<const std::vector<int32>> DataManager::GetRunewords_idByid(int32 runeId) { NOT_BUILT; }
Ptr<const std::vector<int32>> DataManager::GetRuneGroupByid(int32 runeWordId) { NOT_BUILT; }
Ptr<const std::vector<int32>> DataManager::GetRunePosByid(int32 runeWordId) { NOT_BUILT; }
void DataManager::RuneTorunewords_id() { NOT_BUILT; }
void DataManager::Runewords_id_rune_group() { NOT_BUILT; }
void DataManager::Runewords_id_pos() { NOT_BUILT; }
Rows<Data::RuneWords> DataManager::GetRuneWordsByRunePosType(const std::vector<Shared<Proto::Com::RunePosInfo>>& slots,
                                                             int32 wearPos) {
  NOT_BUILT;
}
bool DataManager::RuneTypeByEquipRuneType(const std::vector<int32>& runes,
                                          const std::vector<Shared<Proto::Com::RunePosInfo>>& slots) {
  NOT_BUILT;
}
Map<int32, int32> DataManager::GetRuneWordsLevelEntryInfo(const Rows<Data::RuneWords>& words, int32 entryIndex) {
  NOT_BUILT;
}
Map<int32, Map<int32, int32>> DataManager::GetRuneWordsLevelInfo(int32 runeWordId) { NOT_BUILT; }
int32 DataManager::GetRuneWordsLevelInfo(int32 runeWordId, int32 entryIndex) { NOT_BUILT; }
std::string DataManager::GetRuneEntryValueColorText(float value, bool levelOneEntry, bool active, int32 entryId,
                                                    float strengthValue) {
  NOT_BUILT;
}
