/*
 * Draws the player's own attributes from the local store on top of what RoleAttributes offers.
 * UpdateRoleInfo can be called again whenever the data changes.
 */
#include "features/forge/RoleInfoInEquipBag.h"

#include "battle/entries/EntryMgr.h"
#include "com/com_role.pb.h"
#include "core/ExUIEvent.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "net/NetDataMgr.h"
#include "ui/SmallWords.h"

void RoleInfoInEquipBag::Fields(FieldList& f) {
  RoleAttributes::Fields(f);
  f("lbCareer", lbCareer)("lbFight", lbFight)("btnBattleLevel", btnBattleLevel)("battleLevelTips", battleLevelTips);
}

void RoleInfoInEquipBag::InitLanguage() { lbFight->SetText(GetUIText("uiRoleCombatPower")); }

void RoleInfoInEquipBag::CloseAllTips() {
  RoleAttributes::CloseAllTips();
  Show(battleLevelTips, false);
}

void RoleInfoInEquipBag::OnClickBattleLevel() {
  Click();
  Show(battleLevelTips, true);
  battleLevelTips->UpdateInfo();
}

void RoleInfoInEquipBag::UpdateRoleInfo() {
  // exchange returns the old value, so the button is bound and the tips are set up on the first
  // call only.
  if (!std::exchange(isInit, true)) {
    BindClick(btnBattleLevel, On<&RoleInfoInEquipBag::OnClickBattleLevel>(this));
    battleLevelTips->Init();
  }
  auto store = Store();
  auto& role = *store->RoleBaseInfo;
  ShowRole(role);
  lbCareer->SetText(DataManager::Instance()->GetJobName(role.role_job(), role.skill_type()));
  lbFightForce->SetText(std::to_string(store->FightLevel()));
  ShowAttributes(store->RoleAttrInfo(), role);
  // The affixes go below the attributes, so they come after ShowAttributes; without an entry
  // manager that part is left out.
  if (auto entries = store->EntryMgr()) ShowEntries(entries->DicEntry);
}
