/*
 * Takes copies of the role's level, attributes and soul core, so that a screen can set old against
 * new. Order matters: the copies have to be made while the store still holds the old values, and
 * HasRisen makes sense only once the store has the new ones. AddAllUnlockSkill also takes the
 * store's level as the old one, so it has to run before that level rises.
 */
#include "net/records/OldCacheRoleInfo.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "battle/unit/UnitRoleInfo.h"
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/data_role_upgrade.pb.h"
#include "data/data_skill_tree.pb.h"
#include "data/data_top_level.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"

bool OldCacheRoleInfo::HasRisen() const {
  auto& role = *Store()->RoleBaseInfo;
  // With BeforeLv at 0 there is nothing to compare. A rise of the top level counts even if the
  // level itself stays.
  return BeforeLv > 0 && (BeforeLv < role.level() || BeforeTopLv < role.top_level());
}

void OldCacheRoleInfo::SetBeforeRoleBaseInfo() {
  auto store = Store();
  auto& role = *store->RoleBaseInfo;
  BeforeLv = role.level();
  BeforeExp = role.exp();
  BeforeTopLv = role.top_level();
  BeforeTopExp = role.top_exp();
  if (AppGlobal::m_MainPlayer) BeforeSoulGrid = store->GetSoulCoreCostMax(BeforeLv);
  auto level = DataManager::Instance()->GetRoleUpgrade(BeforeLv);
  if (BeforeLv > 0 && level) BeforeTotalExp = level->exp_upgrade();
  // From top level 1 on, the total comes from the table of top levels; below that the ordinary
  // level's total stands in. Without a row the earlier value stays.
  if (BeforeTopLv >= 1) {
    if (auto top = DataManager::Instance()->GetTopLevel(BeforeTopLv)) BeforeTotalTopExp = top->exp();
  } else if (level) {
    BeforeTotalTopExp = level->exp_upgrade();
  }
}

void OldCacheRoleInfo::SetBeforeRoleAttr(const Proto::Com::RoleAttrLayer& layer) {
  BeforeAttrLayer = MakeShared<Proto::Com::RoleAttrLayer>(layer);
}

// From level 10 to 12 this adds skills that unlock at 11 or 12, but not at 10. It appends, so
// clear the list between changes, or older skills show up again.
void OldCacheRoleInfo::AddAllUnlockSkill(int32 newLevel) {
  if (!AppGlobal::m_MainPlayer) return;
  auto store = Store();
  const int32 level = store->RoleBaseInfo->level();
  for (auto& row : DataManager::Instance()->GetSkillTree())
    if (row->job() == store->RoleJobId() && row->job_sign() == store->JobSkillType() && row->unlock_level() != 0 &&
        level < row->unlock_level() && newLevel >= row->unlock_level() &&
        store->IsUnlockJob(row->job(), row->skill_type()))
      UnlockSkillTree.push_back(row);
}

// All of it is copied: the core goes on changing.
void OldCacheRoleInfo::SetBeforeSoulCoreInfo(const SoulCoreItemVo& core) {
  auto info = MakeShared<SoulCoreInfo>(*core.sInfo);
  // Cleared in the copy only; the core itself keeps its protection.
  info->protect = false;
  // Copying the info copies just the pointers to its skills. Without skills of its own the
  // snapshot would change along with the core.
  for (auto* skill : {&info->sk1, &info->sk2, &info->sk3, &info->sk4, &info->sk5, &info->sk6})
    if (*skill) *skill = MakeShared<SoulCoreSkill>(**skill);
  BeforeSoulCoreItemVo = MakeShared<SoulCoreItemVo>();
  BeforeSoulCoreItemVo->sInfo = info;
  BeforeSoulCoreItemVo->sData = core.sData;
}
