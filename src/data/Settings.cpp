/*
 * Loads three XML files into DataManager and answers questions about screens, actors, opponent AI
 * and graphics settings. Each loader reads its document, checks the root element and, if that is
 * absent, logs the path and returns with the earlier data untouched. Screen lookups work on the
 * list left by LoadScreenDepthData, while monster minds are loaded at their first use. The other
 * lookups go to table rows and mostly fall back to an empty text or a default name when no row
 * fits.
 */
#include "app/AppGlobal.h"
#include "battle/mind/XmlFSMData.h"
#include "core/Logger.h"
#include "core/Xml.h"
#include "core/config/ConfigRecords.h"
#include "data/DataFiles.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_PCsetting.pb.h"
#include "data/data_role_resource.pb.h"
#include "data/data_setting.pb.h"
#include "engine/scene/Random.h"
#include "xml_data/data_PVP_Rank.pb.h"

// ---- XML files

namespace {

// The paths open with a slash because NoData joins them straight to the data folder.
constexpr const char* kSystemSetting = "/data/xml/SystemSetting.xml";
constexpr const char* kAuthServer = "/data/xml/AuthServer.xml";
constexpr const char* kScreenDepth = "/data/xml/ScreenDepth.xml";

std::string NoData(const char* operation, const char* path) {
  // One side of the first + has to be a std::string, as two char pointers can't be added.
  return operation + std::string(": there are no data in ") + CommonVariable::PERSISTENT_DATA_PATH() + path;
}

int32 Number(const std::string& text) {
  auto number = ParseNumber<int32>(text);
  // Give must not return here, since *number is read right after it.
  if (!number) Give("not a number: " + text);
  return *number;
}

// Text in an XML element may carry line breaks and indentation. FindScreen compares names exactly,
// so these have to go.
std::string TrimmedText(XmlNode node) { return std::string(Trim(node.Text())); }

}  // namespace

void DataManager::LoadSystemSetting() {
  XmlDocument document;
  CommonUtil::LoadXml(document, kSystemSetting);
  XmlNode root = document.Root("SystemSetting");
  if (!root) {
    Logger::Error(LoggerChannel::LOADING_CHANNEL, NoData("LoadSystemSetting", kSystemSetting));
    return;
  }
  // Pairs element names with the members they fill, so a new setting needs just one more line
  // here. An absent element leaves its member as it was; of repeated ones the last counts.
  static constexpr std::pair<const char*, std::string SystemSettingData::*> fields[] = {
      {"feedback", &SystemSettingData::feedback},
      {"contact_us", &SystemSettingData::contactUs},
      {"website", &SystemSettingData::website},
      {"forum", &SystemSettingData::forum},
  };
  for (auto& [name, field] : fields)
    for (XmlNode node : root.Children(name)) systemSettingData_.*field = node.Text();
}

void DataManager::LoadAuthServerCfg() {
  XmlDocument document;
  CommonUtil::LoadXml(document, kAuthServer);
  XmlNode root = document.Root("AuthServer");
  if (!root) {
    Logger::Error(LoggerChannel::LOADING_CHANNEL, NoData("LoadAuthServerCfg", kAuthServer));
    return;
  }
  // Without this a second load would append the servers again. It stands after the root check so
  // that a failed load keeps the old list.
  authServerCfg_.serverList.clear();
  for (XmlNode node : root.Children("default_server")) authServerCfg_.defaultServerId = node.Attribute("id");
  for (XmlNode node : root.Children("mannual_choose_server"))
    authServerCfg_.mannualChooseServer = node.Attribute("flag") == "yes";
  for (XmlNode list : root.Children("server_list"))
    for (XmlNode node : list.Children())
      authServerCfg_.serverList.push_back({node.Attribute("id"), node.Attribute("name"), node.Attribute("ip"),
                                           Number(node.Attribute("port")), node.Attribute("visible") == "yes"});
}

void DataManager::LoadScreenDepthData() {
  XmlDocument document;
  CommonUtil::LoadXml(document, kScreenDepth);
  XmlNode root = document.Root("ScreenDepth");
  if (!root) {
    Console::Error(NoData("LoadScreenDepthData", kScreenDepth));
    return;
  }
  // The list is built aside and moved in at the end, so a bad depth halfway can't leave a partial
  // list in screenDepthDatas_.
  std::vector<ScreenDepthData> screens;
  for (XmlNode node : root.Children()) {
    ScreenDepthData screen;
    screen.mScreenName = TrimmedText(node.Child("screenName"));
    screen.mScreenPath = TrimmedText(node.Child("screenPath"));
    XmlNode japanese = node.Child("screenPathJpn");
    // Screens without a Japanese path get the common one here, which spares GetScreenPath a
    // fallback.
    screen.mScreenPathJpn = japanese ? TrimmedText(japanese) : screen.mScreenPath;
    screen.mDepth = Number(node.Child("depth").Text());
    screens.push_back(std::move(screen));
  }
  screenDepthDatas_ = std::move(screens);
}

// The pointer leads into screenDepthDatas_ and is good only until the next load replaces the list.
// Of screens with the same name the first is found.
const ScreenDepthData* DataManager::FindScreen(const std::string& name) const {
  for (const ScreenDepthData& screen : screenDepthDatas_)
    if (screen.mScreenName == name) return &screen;
  return nullptr;
}

int32 DataManager::GetScreenDepth(const std::string& screenName) {
  // With no screens loaded each one gets depth 1; once there is a list, an unknown name gets 0.
  if (screenDepthDatas_.empty()) return 1;
  const ScreenDepthData* screen = FindScreen(screenName);
  return screen ? screen->mDepth : 0;
}

std::string DataManager::GetScreenPath(const std::string& screenName) {
  const ScreenDepthData* screen = FindScreen(screenName);
  if (!screen) return "";
  // The language is read at each call, so a switch takes effect without another load.
  return AppGlobal::WordsLanguage == LanguageType::ja ? screen->mScreenPathJpn : screen->mScreenPath;
}

// ---- Monster minds, models, opponents

Ptr<XmlFSMData> DataManager::mXmlFSMData() {
  if (!xmlFSMData_) {
    // xmlFSMData_ keeps ownership; callers get a plain view of it, and later calls reuse the
    // loaded data.
    xmlFSMData_ = MakeShared<XmlFSMData>();
    xmlFSMData_->Load();
  }
  return xmlFSMData_.Get();
}

Ptr<Data::RoleResource> DataManager::FindActor(const std::string& actorName) {
  // Looks for the name with its extension anywhere in the path, so "boss" finds "npc/boss.prefab".
  // The rows are tried one by one and the first match wins.
  for (auto row : _roleResourceDatas())
    if (row->prefab().find(actorName + ".prefab") != std::string::npos) return row;
  Logger::Error(LoggerChannel::LOADING_CHANNEL, "There is no actor " + actorName);
  return nullptr;
}

std::string DataManager::GetActorPath(const std::string& actorName) {
  auto row = FindActor(actorName);
  return row ? row->prefab() : "";
}
std::string DataManager::GetActorActionXml(const std::string& actorName) {
  auto row = FindActor(actorName);
  return row ? row->action_xml() : "";
}

std::string DataManager::GetAIXMl(int32 rank, int32 level) {
  auto row = pvpRankData.First<&Data::PVPRank::rank, &Data::PVPRank::level>(rank, level);
  // Ranks and levels without a row still get an opponent, through this fixed name.
  if (!row) return "monster_player_pvp_01";
  auto names = Split(row->ai_hard(), ';');
  // Picks one of the names at random. This relies on Range leaving out its upper end: "a;b;c" must
  // give 0, 1 or 2.
  return names[static_cast<size_t>(Random::Range(0, static_cast<int32>(names.size())))];
}

// ---- Settings

bool DataManager::CheckDebugModel() { return GetGlobalValue(GlobalType::IS_DEBUG_MODE, "") == "1"; }

// Returns the list itself by reference, without copying the rows.
const Rows<Data::Setting>& DataManager::GetGraphDefaultSettings() { return _setting(); }
Ptr<Data::Setting> DataManager::GetGraphDefaultSettingsWithLevel(int32 level) {
  return _setting.First<&Data::Setting::level>(level);
}
Ptr<Data::PCsetting> DataManager::GetGraphDefaultPCSettingsWithLevel(int32 level) {
  return _PCsetting.First<&Data::PCsetting::level>(level);
}
const Rows<Data::PopupWindow>& DataManager::GetPopWindow() { return _popupWindows(); }
