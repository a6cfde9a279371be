#include "data/DataManager.h"

const SystemSettingData& DataManager::SysSettingData() { NOT_BUILT; }
void DataManager::LoadAuthServerCfg() { NOT_BUILT; }
const AuthServerCfg& DataManager::AuthServer() { NOT_BUILT; }
int32 DataManager::GetScreenDepth(const std::string& screenName) { NOT_BUILT; }
std::string DataManager::GetScreenPath(const std::string& screenName) { NOT_BUILT; }
Ptr<XmlFSMData> DataManager::mXmlFSMData() { NOT_BUILT; }
std::string DataManager::GetActorPath(const std::string& actorName) { NOT_BUILT; }
std::string DataManager::GetActorActionXml(const std::string& actorName) { NOT_BUILT; }
std::string DataManager::GetAIXMl(int32 rank, int32 level) { NOT_BUILT; }
bool DataManager::CheckDebugModel() { NOT_BUILT; }
const Rows<Data::Setting>& DataManager::GetGraphDefaultSettings() { NOT_BUILT; }
Ptr<Data::Setting> DataManager::GetGraphDefaultSettingsWithLevel(int32 level) { NOT_BUILT; }
Ptr<Data::PCsetting> DataManager::GetGraphDefaultPCSettingsWithLevel(int32 level) { NOT_BUILT; }
const Rows<Data::PopupWindow>& DataManager::GetPopWindow() { NOT_BUILT; }
