#include "data/DataManager.h"

#include "engine/scene/Maths.h"

std::string DataManager::GetGlobalValue(GlobalType type, const std::string& otherwise) { NOT_BUILT; }
const std::vector<int32>& DataManager::NoCombatEntryFunc() { NOT_BUILT; }
const std::vector<int32>& DataManager::NoCombatEntryNum() { NOT_BUILT; }
Ptr<Data::Entry> DataManager::GetEntryById(int32 id) { NOT_BUILT; }
Ptr<Data::AttributeEntry> DataManager::GetAttributeEntryById(int32 id, int32 level) { NOT_BUILT; }
Ptr<Data::FunctionEntry> DataManager::GetFunctionEntryById(int32 id) { NOT_BUILT; }
Ptr<Data::BuffEntry> DataManager::GetbuffEntryByIdAndLevel(int32 id, int32 level) { NOT_BUILT; }
const Rows<Data::Entry>& DataManager::GetEntryList() { NOT_BUILT; }
float DataManager::GetEntryMaxValue(int32 entryId) { NOT_BUILT; }
bool DataManager::NeedShowEntryInRoleInfoPanel(Ptr<Data::Entry> entry) { NOT_BUILT; }
std::string DataManager::GetEntryValueText(float value, Ptr<Data::Entry> entry, bool showRatio) { NOT_BUILT; }
std::string DataManager::GetEntryValueColorText(float value, Ptr<Data::Entry> entry) { NOT_BUILT; }
std::string DataManager::GetAttText(const Shared<Proto::Com::EntryAttr>& entry) { NOT_BUILT; }
Ptr<Data::AttributeScore> DataManager::GetAttributeScoreInfo(int32 type) { NOT_BUILT; }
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
Ptr<Data::SystemRating> DataManager::GetSystemRatingByType(SystemRatingType type) { NOT_BUILT; }
int32 DataManager::GetFightLevelBySoulCoreQuality(int32 quality) { NOT_BUILT; }
float DataManager::GetSoulcoreQualityBattleLvRatio(int32 quality) { NOT_BUILT; }
int32 DataManager::GetRoleLevelFightLevel(int32 level, int32 topLevel) { NOT_BUILT; }
Ptr<Data::BattleRating> DataManager::GetBattleRantingInfo(int32 roleBattleValue, int32 levelBattleValue) { NOT_BUILT; }
float DataManager::GetStoneLevelScore(int32 level) { NOT_BUILT; }
Ptr<Data::PeakRatio> DataManager::getPeakRatioData(int32 extraLevel) { NOT_BUILT; }
float DataManager::GetEquipPeakRatio(int32 extraLevel, int32 difficultyMode) { NOT_BUILT; }
std::string DataManager::GetJobName(int32 jobId, int32 style) { NOT_BUILT; }
