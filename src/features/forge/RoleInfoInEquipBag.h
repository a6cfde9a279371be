/*
 * Adds career, fight force and the battle level tips to the common list of attributes;
 * UpdateRoleInfo fills it, and InitLanguage sets the fixed caption separately.
 */
#pragma once
#include "features/forge/RoleAttributes.h"
#include "features/skills/BattleLevelTips.h"

// The player's own attributes, beside the bag.
class RoleInfoInEquipBag final : public RoleAttributes {
 public:
  void UpdateRoleInfo();
  void InitLanguage();
  void CloseAllTips() override;
  void Fields(FieldList& f) override;

 private:
  void OnClickBattleLevel();
  Handle<Label> lbCareer, lbFight;
  Handle<SceneObject> btnBattleLevel;
  Handle<BattleLevelTips> battleLevelTips;
  bool isInit = false;
};
