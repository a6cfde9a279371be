#pragma once
#include "lang/Map.h"
#include "level/XoqComplexBase.h"
#include "level/XoqSceneObjData.h"

// What can be broken in a level. It stands there from the start; it becomes part of the fight in groups.
class XoqSceneObjManager final : public XoqComplexBase {
 public:
  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;

 private:
  std::vector<XoqSceneObjData> GetSceneObjDataByGroup(int32 group) const;
  void SetSODinvincible(const std::string& name, bool isInvincible);
  std::vector<std::pair<std::string, XoqSceneObjData>> sceneObjs_;  // by name, which several may have
};
