/*
 * Reads data files as parsed XML or as raw bytes. Both ways go through Find, which asks the data
 * bundle first and tries the persistent folder only when that fails, so a bundled file hides one
 * there.
 */
#include "core/common/DataFiles.h"

#include "app/AppGlobal.h"
#include "core/LuaFileUtil.h"
#include "core/Xml.h"
#include "data/DataManager.h"

namespace {

std::optional<std::string> Find(const std::string& path) {
  std::string bytes;
  if (DataManager::LoadCfg(path, bytes)) return bytes;
  return LuaFileUtil::GetFileBuffer(CommonVariable::PERSISTENT_DATA_PATH() + path);
}

}  // namespace

void CommonUtil::LoadXml(XmlDocument& document, const std::string& path) {
  if (auto bytes = Find(path)) document.Parse(*bytes);
}

std::string CommonUtil::loadBin(const std::string& path) {
  auto bytes = Find(path);
  if (!bytes) Give(CommonVariable::PERSISTENT_DATA_PATH() + path + " not exist");
  return std::move(*bytes);
}
