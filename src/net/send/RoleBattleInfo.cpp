/*
 * Gathers the player's own role into one RoleBattleInfo from the local store and the data tables;
 * no request is sent. GetRoleBattleInfo copies the base record and attributes, then settles which
 * fashions show beside the equipment. After that it adds changed skills, ghost gods and equipped
 * skills. The job id has to be set before AddSkillUpgrades runs, as that picks unchanged skills by
 * it.
 */
#include "net/send/RoleBattleInfo.h"

#include <algorithm>

#include "battle/unit/RoleAttrLayer.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "com/com_skill_upgrade.pb.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/data_equip.pb.h"
#include "data/data_skill_hurt.pb.h"
#include "data/data_skill_upgrade.pb.h"
#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"
#include "net/records/Roles.h"

using namespace Proto::Com;

namespace {

// Reads the comma-separated ids in their order, leaving out empty pieces and repeats: "12,,7,12"
// gives 12 and 7. The list may come out empty.
std::vector<int32> Hurts(const Data::SkillUpgrade& skill) {
  std::vector<int32> ids;
  for (auto& piece : Split(skill.skillhurt_id(), ',')) {
    if (piece.empty()) continue;
    const int32 id = Ex::ParseInt(piece);
    if (!Has(ids, id)) ids.push_back(id);
  }
  return ids;
}

// Only hurts found in the given map are written: with hurts 12 and 7 and a map that holds just 7,
// the info carries one.
SkillUpgradeInfo UpgradeInfo(const Data::SkillUpgrade& skill, const std::vector<int32>& hurts,
                             const Map<int32, Ptr<Data::SkillHurt>>& changed) {
  SkillUpgradeInfo info;
  info.set_id(skill.id());
  info.set_cd(skill.cd());
  info.set_mp_use(skill.mp_use());
  info.set_hurt_judge(skill.hurt_judge());
  auto& imprint = *info.mutable_imprint_infos();
  imprint.set_imprint_type(Store()->RoleImprintType);
  for (int32 id : hurts)
    if (auto hurt = changed.Or(id)) *imprint.add_skill_hurt_infos() = MakeSkillHurtInfo(*hurt);
  return info;
}

// What the skill tree has changed. Each changed hurt goes to the changed skill that uses it; of those left over, only
// the first goes to unchanged skills.
void AddSkillUpgrades(RoleBattleInfo& role) {
  auto data = DataManager::Instance();
  // A copy, as entries are erased from it below; the manager's own map must keep them.
  auto left = data->SkillHurtDatasRun();
  auto& changed = data->SkillUpgradeDatasRun();
  for (auto& [id, skill] : changed) {
    auto hurts = Hurts(*skill);
    // A changed skill without hurts is not sent at all, even if its cooldown or cost differs.
    if (hurts.empty()) continue;
    *role.add_skill_upgrades() = UpgradeInfo(*skill, hurts, left);
    // Erased only after the info is built from them. A later skill that shares a hurt then does
    // not carry it again.
    for (int32 hurt : hurts) left.erase(hurt);
  }
  // Without this, begin() below would be read from an empty map.
  if (left.empty()) return;
  // This hurt only decides which skills are picked. A picked skill also carries the other leftover
  // hurts it uses, since it is given the whole of left.
  const int32 first = left.begin()->key;
  for (auto& [id, skill] : data->SkillUpgradeDatas()) {
    // Changed skills had their turn above; adding them here would list them twice.
    if (skill->job() != role.job_id() || changed.contains(id)) continue;
    auto hurts = Hurts(*skill);
    if (Has(hurts, first)) *role.add_skill_upgrades() = UpgradeInfo(*skill, hurts, left);
  }
}

ItemInfo Worn(const RoleBagItemVo& item) {
  ItemInfo info;
  info.set_id(item.eInfo->item_info().id());
  info.set_data_id(item.eInfo->item_info().data_id());
  info.set_bag_pos(item.eData->wear_pos());
  return info;
}

}  // namespace

RoleBattleInfo CClientSendMessage::GetRoleBattleInfo() {
  auto store = Store();
  auto& record = *store->RoleBaseInfo;
  RoleBattleInfo role;
  role.set_id(record.id());
  role.set_name(record.name());
  role.set_level(record.level());
  role.set_job_id(record.role_job());
  role.set_fight_force(FightForce(*store->RoleAttackInfo));
  *role.mutable_attr_info() = *store->RoleAttackInfo;

  // Keyed by wear position, so that equipment can strike out the fashion in its own place. Stays
  // empty when the record does not show fashions.
  Map<int32, ItemInfo> fashions;  // that no armour or weapon hides
  if (record.show_equip())
    for (auto& [id, fashion] : store->FashionsOnBodyByJob()) fashions[fashion->eData->wear_pos()] = Worn(*fashion);
  for (auto& [id, equip] : store->EquipsOnBodyByJob()) {
    const int32 pos = equip->eData->wear_pos();
    // Only these two positions hide a fashion. The fashions are written after this loop, when it
    // is settled which remain.
    if (pos == EWP_Clothes || pos == EWP_Weapon) fashions.erase(pos);
    *role.add_equip_infos() = Worn(*equip);
  }
  for (auto& [pos, fashion] : fashions) *role.add_fashion_infos() = fashion;

  AddSkillUpgrades(role);
  for (auto& god : store->GhostGodList()) {
    auto& skill = *role.add_ghost_god_skills();
    skill.set_id(god->id());
    skill.set_type_id(god->type_id());
    skill.set_level(ToInt(god->level()));
    skill.set_pos(god->pos());
    skill.set_skill_id(god->skill_id());
  }
  for (auto& skill : store->GetEquipSkillInfos()) *role.add_skill_infos() = *skill;
  return role;
}
