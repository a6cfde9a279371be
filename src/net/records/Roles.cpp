/*
 * Helpers on the protocol's role messages: they add camp experience, reset the VIP state, sum up
 * fight force and copy a table row into a message.
 */
#include "net/records/Roles.h"

#include "com/com_area.pb.h"
#include "com/com_role.pb.h"
#include "com/com_skill_upgrade.pb.h"
#include "data/data_camp_level.pb.h"
#include "data/data_skill_hurt.pb.h"

void AddCampExp(Proto::Com::RoleInfo& role, int32 camp_Exp, const CampLevelLookup& getCampLevelByCamp) {
  auto current = getCampLevelByCamp(role.camp(), role.camp_level());
  auto next = getCampLevelByCamp(role.camp(), role.camp_level() + 1);
  // Added before the check, so the gain is kept even at the last level or without a table row.
  role.set_camp_exp(role.camp_exp() + camp_Exp);
  if (!current || !next || role.camp_exp() < current->groupexp()) return;
  // Only the current level's need is taken off. If it is 100, then 90 with a gain of 250 becomes
  // 340, and the role enters the next level with 240, whatever that one needs.
  role.set_camp_exp(role.camp_exp() - current->groupexp());
  role.set_camp_level(next->grouplevel());
}

void Init(Proto::Com::VIPInfo& vip) {
  // Clears first, so that nothing but the level differs from the defaults.
  vip.Clear();
  vip.set_vip_level(15);
}

int32 TotalFightForce(const Proto::Com::RoleBattleInfo& role) {
  auto& attributes = role.attr_info();
  // A layer that isn't set reads as its default message and adds 0.
  return attributes.base_layer().fight_force() + attributes.equip_layer().fight_force() +
         attributes.equip_append_layer().fight_force();
}

bool HaveGetChest(const Proto::Com::AreaInfo& area) { return area.is_chest_get() == 1; }

Proto::Com::SkillHurtInfo MakeSkillHurtInfo(const Data::SkillHurt& hurt) {
  Proto::Com::SkillHurtInfo info;
  info.set_id(hurt.id());
  info.set_skill_ratio(hurt.skill_ratio());
  info.set_extra_damage(hurt.extra_damage());
  info.set_extra_pecent_damage(hurt.extra_pecent_damage());
  info.set_buff_add(hurt.buff_add());
  return info;
}
