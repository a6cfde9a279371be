#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_global.pb.h"
#include "data/data_peak_ratio.pb.h"
#include "data/data_stone_score.pb.h"
#include "data/data_system_rating.pb.h"
#include "engine/scene/Maths.h"

std::string DataManager::GetGlobalValue(GlobalType type, const std::string& otherwise) {
  auto row = _dicGlobalData.First<&Data::Global::id>(static_cast<int32>(type));
  return row ? row->value() : otherwise;
}
const std::vector<int32>& DataManager::NoCombatEntryFunc() { NOT_BUILT; }
const std::vector<int32>& DataManager::NoCombatEntryNum() { NOT_BUILT; }
Ptr<Data::Entry> DataManager::GetEntryById(int32 id) { return _entryList.First<&Data::Entry::id>(id); }
Ptr<Data::AttributeEntry> DataManager::GetAttributeEntryById(int32 id, int32 /*level*/) {
  return _attributeEntryList.First<&Data::AttributeEntry::id>(id);  // of any level
}
Ptr<Data::FunctionEntry> DataManager::GetFunctionEntryById(int32 id) {
  return _functionEntryList.First<&Data::FunctionEntry::id>(id);
}
Ptr<Data::BuffEntry> DataManager::GetbuffEntryByIdAndLevel(int32 id, int32 level) { NOT_BUILT; }
const Rows<Data::Entry>& DataManager::GetEntryList() { NOT_BUILT; }
float DataManager::GetEntryMaxValue(int32 entryId) { NOT_BUILT; }
bool DataManager::NeedShowEntryInRoleInfoPanel(Ptr<Data::Entry> entry) { NOT_BUILT; }
std::string DataManager::GetEntryValueText(float value, Ptr<Data::Entry> entry, bool showRatio) { NOT_BUILT; }
std::string DataManager::GetEntryValueColorText(float value, Ptr<Data::Entry> entry) { NOT_BUILT; }
std::string DataManager::GetAttText(const Shared<Proto::Com::EntryAttr>& entry) { NOT_BUILT; }
Ptr<Data::AttributeScore> DataManager::GetAttributeScoreInfo(int32 type) {
  return _attributeScoreList.First<&Data::AttributeScore::attribute_type>(type);
}
std::string DataManager::GetAttrValueColorText(float value, Proto::CS::EquipWashType type, int32 baseValue,
                                               Ptr<Data::Equip> equip, const Proto::Com::EquipInfo& info) {
  NOT_BUILT;
}
std::string DataManager::GetQualityColorText(ItemOREquipQuality quality, const std::string& text) { NOT_BUILT; }
void DataManager::GetQualityInfoColor(SoulCore_QUALITY quality, Color& text, std::string& background,
                                      std::string& icon) {
  NOT_BUILT;
}
void DataManager::GetQualityInfoColor(ItemOREquipQuality quality, Color& text, std::string& background,
                                      std::string& icon) {
  NOT_BUILT;
}
void DataManager::GetQualityInfoColor(SoulCore_QUALITY quality, Color& text) { NOT_BUILT; }
void DataManager::GetQualityInfoColor(ItemOREquipQuality quality, Color& text) { NOT_BUILT; }
std::string DataManager::getSoulTypeNickName(int32 type) { NOT_BUILT; }
std::string DataManager::getSoulQualityNickName(int32 quality) { NOT_BUILT; }

Ptr<Data::SystemRating> DataManager::GetSystemRatingByType(SystemRatingType type) {
  return _systemRatingList.First<&Data::SystemRating::system_type>(static_cast<int32>(type));
}
Map<int32, int32> DataManager::RatingPairs(SystemRatingType type) {
  Map<int32, int32> pairs;
  auto row = GetSystemRatingByType(type);
  if (!row) return pairs;
  for (auto& pair : Split(row->per_rating(), ';')) {
    auto parts = Split(pair, ',');
    if (parts.size() != 2) continue;
    int32 key = Ex::ParseInt(parts[0]), value = Ex::ParseInt(parts[1]);
    if (key && value) pairs[key] = value;
  }
  return pairs;
}
int32 DataManager::GetFightLevelBySoulCoreQuality(int32 quality) {
  if (!SoulCoreQuality_FightLevel) SoulCoreQuality_FightLevel = RatingPairs(SystemRatingType::SOULCORE_QUALITY);
  return SoulCoreQuality_FightLevel->Or(quality);
}
float DataManager::GetSoulcoreQualityBattleLvRatio(int32 quality) {
  if (dicSoulcoreQualityRatio.empty())
    for (auto& [key, percent] : RatingPairs(SystemRatingType::SOULCORE_QUALITY_RATIO))
      dicSoulcoreQualityRatio[key] = static_cast<float>(percent) / 100;
  return dicSoulcoreQualityRatio.Or(quality, 1);
}
int32 DataManager::GetRoleLevelFightLevel(int32 level, int32 topLevel) {
  auto weight = [&](SystemRatingType type) {
    auto row = GetSystemRatingByType(type);
    return row ? Ex::ParseInt(row->per_rating()) : 0;
  };
  return level * weight(SystemRatingType::ROLE_LEVEL) + topLevel * weight(SystemRatingType::ROLE_TOPLEVEL);
}

Ptr<Data::BattleRating> DataManager::GetBattleRantingInfo(int32 roleBattleValue, int32 levelBattleValue) { NOT_BUILT; }
float DataManager::GetStoneLevelScore(int32 level) {
  auto row = _stoneScoreList.First<&Data::StoneScore::stone_level>(level);
  return row ? static_cast<float>(row->score()) / 100 : 1;
}
Ptr<Data::PeakRatio> DataManager::getPeakRatioData(int32 extraLevel) {
  return _peakRatioList.First<&Data::PeakRatio::peak_level>(extraLevel);
}
float DataManager::GetEquipPeakRatio(int32 extraLevel, int32 difficultyMode) {
  auto row = getPeakRatioData(extraLevel);
  if (!row || difficultyMode < 1 || difficultyMode > 6) return 1;
  const int32 ratios[] = {row->infernal_normal(), row->infernal_1(), row->infernal_2(),
                          row->infernal_3(),      row->infernal_4(), row->infernal_5()};
  return static_cast<float>(ratios[difficultyMode - 1]) / 1000;
}
std::string DataManager::GetJobName(int32 jobId, int32 style) { NOT_BUILT; }
