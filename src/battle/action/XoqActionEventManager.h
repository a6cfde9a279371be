#pragma once
#include "battle/action/RoleActionData.h"
#include "lang/Map.h"

// The files of models and of actions that several models share. Each is read once.
class XoqActionEventManager {
 public:
  static std::string PathOf(const std::string& fileName) { return "/data/xml/ActionDatas/" + fileName + ".xml"; }
  static void LoadData(const std::string& fileName, const std::string& path) { NOT_BUILT; }
  static void LoadActionItemData(const std::string& fileName, const std::string& path) { NOT_BUILT; }

  // A copy for one entity; without points and actions when there is no such file.
  static RoleActionData GetRoleActionData(const std::string& fileName) { return roleActionDataDic.Or(fileName); }
  static inline Map<std::string, RoleActionData> roleActionDataDic;  // by file
};
