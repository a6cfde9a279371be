#pragma once
#include "battle/action/RoleActionData.h"

class XoqActionEventInterface;

// The files of models and of actions that several models share. Each is read once; what is wrong in one gives it up.
class XoqActionEventManager {
 public:
  static inline Handle<XoqActionEventInterface> ActionEventHandler;  // does what the events say

  static std::string PathOf(const std::string& fileName) { return "/data/xml/ActionDatas/" + fileName + ".xml"; }
  static void LoadData(const std::string& fileName, const std::string& path);
  static void LoadActionItemData(const std::string& fileName, const std::string& path);
  static void ClearRoleActionData(const std::string& fileName) { roleActionDataDic.erase(fileName); }

  // A copy for one entity; without points and actions when there is no such file.
  static RoleActionData GetRoleActionData(const std::string& fileName);
  static void GetActionItemData(const std::string& fileName, ActionEventList& result);  // adds copies

  static inline Map<std::string, RoleActionData> roleActionDataDic;  // by file

 private:
  static inline Map<std::string, ActionEventList> roleActionItemDataDic_;  // by file
};
