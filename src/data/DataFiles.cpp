/*
 * Finds configuration data by path, in the bundle before the persistent folder, and feeds it to
 * the XML parser or returns the bytes.
 */
#include "data/DataFiles.h"

#include "app/AppGlobal.h"
#include "core/Xml.h"
#include "data/DataManager.h"
#include "engine/files/Files.h"

namespace CommonUtil {

static std::string PathOf(const std::string& path) { return CommonVariable::PERSISTENT_DATA_PATH() + path; }

static std::optional<std::string> Find(const std::string& path) {
  std::string asset;
  // An empty asset still counts as found when LoadCfg says true, so the folder is not asked then.
  return DataManager::LoadCfg(path, asset) ? asset : ReadFile(PathOf(path));
}

void LoadXml(XmlDocument& document, const std::string& path) {
  if (auto text = Find(path)) load(document, *text);
}

void load(XmlDocument& document, std::string_view asset) { document.Parse(asset); }

std::string loadBin(const std::string& path) {
  auto bytes = Find(path);
  if (!bytes) Give(PathOf(path) + " not exist");
  return *bytes;
}

}  // namespace CommonUtil
