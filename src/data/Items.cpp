#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_equip_score.pb.h"
#include "data/data_inlaid_pos.pb.h"
#include "data/data_item.pb.h"
#include "data/data_streng_consum.pb.h"
#include "engine/scene/Maths.h"

Ptr<Data::Item> DataManager::GetItemInfo(int32 itemId) { return _itemList.First<&Data::Item::id>(itemId); }
Ptr<Data::Item> DataManager::GetItemInfoByEffValue(int32 effectValue) { NOT_BUILT; }
std::string DataManager::GetItemName(int32 itemId) { NOT_BUILT; }
Ptr<Data::BagSort> DataManager::GetBagSort(int32 sortId) { NOT_BUILT; }
const Rows<Data::BagSort>& DataManager::GetBagSortList() { NOT_BUILT; }
int32 DataManager::GetBagCount(int32 bagId) { NOT_BUILT; }
void DataManager::putEquipInDictionary() { NOT_BUILT; }
Ptr<Data::Equip> DataManager::GetEquipInfo(int32 equipId, int32 jobId, int32 difficultyId) { NOT_BUILT; }
Ptr<Data::Equip> DataManager::GetEquipInfo(int32 equipId) { NOT_BUILT; }
Ptr<Data::Equip> DataManager::GetEquipInfoById(int32 equipId, int32 difficultyId) { NOT_BUILT; }
int32 DataManager::GetSuitIDByID(int32 id, int32 jobId, int32 difficultyId) { NOT_BUILT; }
Rows<Data::Equip> DataManager::GetAllEquipListBySuitID(int32 suitId, int32 roleJob, int32 difficultyId) { NOT_BUILT; }
Rows<Data::Equip> DataManager::GetAllEquipListBySuitID(int32 suitId, int32 roleJob) { NOT_BUILT; }
std::vector<int32> DataManager::GetAllEquipPosListBySuitID(int32 suitId, int32 roleJob, int32 difficultyId) {
  NOT_BUILT;
}
std::string DataManager::GetEquipIconRes(Ptr<Data::Equip> equip, int32 jobId) { NOT_BUILT; }
Ptr<Data::EquipRecommend> DataManager::GetEquipRecommendByOrder(int32 roleId, int32 job, int32 order) { NOT_BUILT; }
Ptr<Data::EquipArrow> DataManager::GetEquipArrow(int32 quality, int32 level, int32 extraLevel, int32 wornFight,
                                                 int32 newFight) {
  NOT_BUILT;
}
int32 DataManager::GetFightLevelByEquipQuality(int32 quality) {
  if (!EquipQuality_FightLevel) EquipQuality_FightLevel = RatingPairs(SystemRatingType::EQUIP_QUALITY);
  return EquipQuality_FightLevel->Or(quality);
}
int32 DataManager::GetFightLevelByEquipLevel(int32 level) {
  if (!EquipLevel_FightLevel) EquipLevel_FightLevel = RatingPairs(SystemRatingType::EQUIP_LEVEL);
  return EquipLevel_FightLevel->Or(level);
}
float DataManager::GetEquipLevelScore(int32 level) {
  auto row = _equipScoreList.First<&Data::EquipScore::equip_level>(level);
  return row ? static_cast<float>(row->score()) / 100 : 1;
}
Ptr<Data::GemStone> DataManager::GetGemStoneInfo(int32 gemId) { NOT_BUILT; }
const Rows<Data::GemStone>& DataManager::GemStoneList() { NOT_BUILT; }
Ptr<Data::InlaidPos> DataManager::GetInlaidPosInfo(int32 pos, int32 type) {
  return _inlaidPosList.First<&Data::InlaidPos::pos, &Data::InlaidPos::type>(pos, type);
}
Rows<Data::InlaidPos> DataManager::GetInlaidPosInfosByType(int32 type) { NOT_BUILT; }
const Rows<Data::InlaidPos>& DataManager::InlaidPosList() { NOT_BUILT; }
Ptr<Data::StrengConsum> DataManager::GetEquipStrengConsumeInfo(int32 strengthLevel, int32 equipLevel, int32 wearPos,
                                                               int32 quality) {
  if (equipLevel == 1 || quality == 1) return nullptr;
  using Row = Data::StrengConsum;
  return _strengConsume.First<&Row::streng_level, &Row::equip_level, &Row::wear_pos, &Row::quality>(
      strengthLevel, equipLevel, wearPos, quality);
}
Rows<Data::StrengConsum> DataManager::GetStrengInfoList(int32 equipLevel, int32 wearPos, int32 quality) { NOT_BUILT; }
int32 DataManager::GetStrengMaxLeve(int32 equipLevel, int32 wearPos, int32 quality) { NOT_BUILT; }
bool DataManager::IsStrengDataMax(Ptr<Data::StrengConsum> row) { NOT_BUILT; }
Ptr<Data::Refresh> DataManager::GetEquipWashCost(int32 equipLevel, int32 quality) { NOT_BUILT; }
std::string DataManager::GetWashAttText(int32 entryId) { NOT_BUILT; }
Ptr<Data::Suit> DataManager::GetSuitAttrByid(int32 suitId) { NOT_BUILT; }
Ptr<Data::Suit> DataManager::GetSuitAttrByWearCount(int32 suitId, int32 count) { NOT_BUILT; }
Rows<Data::Suit> DataManager::GetSuitAttrbySuitID(int32 suitId) { NOT_BUILT; }
Ptr<Data::EquipResource> DataManager::GetEquipResource(int32 itemId) { NOT_BUILT; }
std::string DataManager::GetEquipAvatarPath(int32 itemId, int32 jobId, Proto::Com::ImprintType imprint) { NOT_BUILT; }
Ptr<Data::ItemPart> DataManager::GetItemPartByPartNum(int32 part) { NOT_BUILT; }
Ptr<Data::ItemPart> DataManager::GetLastItemPart() { NOT_BUILT; }
Ptr<Data::MaterialCfg> DataManager::GetMaterial(const std::string& name) { NOT_BUILT; }
Ptr<Data::MaterialCfg> DataManager::GetMaterial(int32 id) { NOT_BUILT; }
float DataManager::GetProportionByItemId(int32 itemId) { NOT_BUILT; }
Ptr<Data::Recommend> DataManager::GetRecommendByItemId(int32 id) { NOT_BUILT; }
Color DataManager::GetColorByItemQuality(ItemOREquipQuality quality) { NOT_BUILT; }
std::string DataManager::GetEquipQualityName(int32 quality) { NOT_BUILT; }
std::string DataManager::getEquipQualityNickName(int32 quality) { NOT_BUILT; }
std::string DataManager::GetEquipTypeName(int32 wearPos) { NOT_BUILT; }
