#include "data/DataManager.h"

const Rows<Data::Soulcore>& DataManager::GetSoulcoreData() { NOT_BUILT; }
Ptr<Data::Soulcore> DataManager::GetSoulcoreInfo(int32 soulCoreId) { NOT_BUILT; }
Ptr<Data::SoulCoreSpine> DataManager::GetSoulCoreSpineInfo(int32 soulCoreId) { NOT_BUILT; }
Ptr<Data::SoulcoreExp> DataManager::GetSoulcoreExpInfo(int32 starLevel, int32 level, int32 quality) { NOT_BUILT; }
Ptr<Data::SoulcoreExp> DataManager::GetNextSoulcoreExp(int32 starLevel, int32 nextLevel, int32 quality) { NOT_BUILT; }
int32 DataManager::GetSoulcoreMaxLvInStar(int32 starLevel, int32 quality) { NOT_BUILT; }
bool DataManager::ContainsNextStarLevel(int32 nextStarLevel, int32 quality) { NOT_BUILT; }
Ptr<Data::SoulcoreSkill> DataManager::GetSoulcoreSkillInfo(int32 skillId, int32 skillLevel) { NOT_BUILT; }
Ptr<Data::SoulcoreStarup> DataManager::GetSoulcoreStarupInfo(int32 starLevel) { NOT_BUILT; }
bool DataManager::IsSoulcoreStarOpen(int32 starLevel, int32 level, int32 topLevel) { NOT_BUILT; }
bool DataManager::IsSoulcoreStarOpen(int32 starLevel, int32 level, int32 topLevel, int32& needLevel,
                                     int32& needTopLevel) {
  NOT_BUILT;
}
Ptr<Data::SoulcoreConfig> DataManager::GetSoulcoreConfig(int32 configId) { NOT_BUILT; }
int32 DataManager::GetSoulcoreConfigById(int32 configId, int32 otherwise) { NOT_BUILT; }
Ptr<Data::SoulcoreProgressConsum> DataManager::GetSoulcoreProgressConsum(int32 soulCoreId, int32 progressLevel) {
  NOT_BUILT;
}
std::vector<int32> DataManager::GetSoulcoreProgressAllMaterial() { NOT_BUILT; }
bool DataManager::CheckSoulCoreProgressConsum(int32 id) { NOT_BUILT; }
Rows<Data::Yoke> DataManager::GetSoulcoreYokeInfo(int32 yokeId) { NOT_BUILT; }
std::vector<int32> DataManager::GetSoulcoreIdListByYoke(int32 yokeId) { NOT_BUILT; }
Rows<Data::Soulcore> DataManager::GetSoulcoreListByYoke(int32 yokeId) { NOT_BUILT; }
Ptr<Data::SoulcoreStarupAdd> DataManager::GetSoulcoreStarAdd(int32 soulCoreId, int32 starLevel) { NOT_BUILT; }
Ptr<Data::HurtEntry> DataManager::GetSkillHurtAddEntry(int32 id) { NOT_BUILT; }
Ptr<Data::SoulcorePreview> DataManager::GetSoulcorePreview(int32 quality) { NOT_BUILT; }
std::string DataManager::GetSoulcoreTypeIconName(int32 type) { NOT_BUILT; }
std::string DataManager::GetSoulcoreTypeIconNameForDrawcard(int32 type) { NOT_BUILT; }
