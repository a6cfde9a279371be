#include "data/DataManager.h"

bool DataManager::CheckLanguageKey(const std::string& key) { NOT_BUILT; }
std::string DataManager::LanguageReplaceParamMulti(std::string format, const std::vector<std::string>& args) {
  NOT_BUILT;
}
void DataManager::loadLanguageDatas() { NOT_BUILT; }
void DataManager::putLanguageInDictionary() { NOT_BUILT; }
void DataManager::ReloadLanguageData() { NOT_BUILT; }
void DataManager::ReloadLanguageserverList() { NOT_BUILT; }
Ptr<Data::NpcProperty> DataManager::GetNpcProperty(int32 npcId) { NOT_BUILT; }
std::string DataManager::GetChatCfgLanguageByID(uint32 id) { NOT_BUILT; }
std::string DataManager::GetSystemNoticeKeyById(int32 id) { NOT_BUILT; }
Ptr<Data::LanguageRole> DataManager::GetLanguageRoleById(int32 id) { NOT_BUILT; }
Rows<Data::QuickChat> DataManager::GetQuickChatListBuyModeType(int32 mode, int32 type) { NOT_BUILT; }
const Rows<Data::ActivityNotice>& DataManager::GetLocalMessageList() { NOT_BUILT; }
const Map<std::string, bool>& DataManager::filterWord() { NOT_BUILT; }
bool DataManager::IsSensitiveWord(const std::string& name, bool fullMatch) { NOT_BUILT; }
std::string DataManager::ReplaceSensitiveWord(std::string text) { NOT_BUILT; }
const Map<int32, std::string>& DataManager::roleNameDict() { NOT_BUILT; }
std::string DataManager::GetRndName() { NOT_BUILT; }
std::string DataManager::NumMultiLanguage(int32 number) { NOT_BUILT; }
std::string DataManager::NumToChinese(int32 number) { NOT_BUILT; }
std::string DataManager::GetTimeFormatBySecond(uint64 unixSeconds) { NOT_BUILT; }
