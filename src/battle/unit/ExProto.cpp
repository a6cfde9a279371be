/*
 * Fills, adds up and copies the attribute layers of a role, and copies the fields that identify a
 * role. Two column lists serve every table operation: one for attributes that add up, one for
 * states. The caller hands each list a merge function that decides whether the row's value
 * replaces the old one, is added, or is first multiplied by a number of levels. Neither list names
 * fight_force, so merging leaves it alone.
 */
#include "battle/unit/ExProto.h"

#include "com/com_role.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/data_role_exlv_property.pb.h"
#include "data/data_role_property.pb.h"
#include "features/session/NetworkUserData.h"

namespace {

using Proto::Com::RoleAttrLayer;

// Both tables name their columns alike. `merge` makes the new value out of the layer's and the row's.
#define ATTRIBUTE(name, value) layer.set_##name(merge(layer.name(), value))

// Compiled for RoleProperty and for RoleExlvProperty, so a column listed here must exist under the
// same name in both. An attribute missing from both lists is carried by none of the table
// operations.
template <class Row, class Merge>
void MergeSums(RoleAttrLayer& layer, const Row& row, Merge merge) {
  ATTRIBUTE(hp, row.hp());
  ATTRIBUTE(mp, row.mp());
  ATTRIBUTE(speed, row.speed());
  ATTRIBUTE(attack, row.attack());
  ATTRIBUTE(defense, row.defense());
  ATTRIBUTE(crit, row.crit());
  ATTRIBUTE(phy_bonus, row.phy_bonus());
  ATTRIBUTE(ice_bonus, row.ice_bonus());
  ATTRIBUTE(fire_bonus, row.fire_bonus());
  ATTRIBUTE(poison_bonus, row.poison_bonus());
  ATTRIBUTE(electric_bonus, row.electric_bonus());
  ATTRIBUTE(phy_reduction, row.phy_reduction());
  ATTRIBUTE(ice_reduction, row.ice_reduction());
  ATTRIBUTE(fire_reduction, row.fire_reduction());
  ATTRIBUTE(poison_reduction, row.poison_reduction());
  ATTRIBUTE(electric_reduction, row.electric_reduction());
  // The layer and the rows name this attribute differently, as they do several below, so each pair
  // has to be matched by hand.
  ATTRIBUTE(crit_resis, row.crit_def());
  ATTRIBUTE(hp_recovery, row.hp_recover());
  ATTRIBUTE(mp_recovery, row.mp_recover());
  ATTRIBUTE(crit_damage, row.crit_damage_value());
  ATTRIBUTE(crit_damage_resis, row.crit_damage_resis_value());
  ATTRIBUTE(extra_damage, row.extra_damage_value());
  ATTRIBUTE(extra_damage_resis, row.extra_damage_resis_value());
  ATTRIBUTE(item_drop_probability, row.item_drop_probability());
  ATTRIBUTE(gold_drop_probability, row.gold_drop_probability());
  ATTRIBUTE(hit_probability, row.hit_probability());
  ATTRIBUTE(defence_pen, row.defence_pen());
  ATTRIBUTE(crit_rating, row.critrating());
}

template <class Row, class Merge>
void MergeStates(RoleAttrLayer& layer, const Row& row, Merge merge) {
  // Base and growth reach merge as one value: 100 and 20 overwrite as 120, or add 120.
  ATTRIBUTE(sp, row.sp_base() + row.sp_growup());
  ATTRIBUTE(sp_recovery, row.sp_restore());
  ATTRIBUTE(toughness, row.toughness_base() + row.toughness_growup());
  ATTRIBUTE(energy, row.energy_max() + row.energy_growup());
  ATTRIBUTE(frost_resistance, row.frost_resistance());
  ATTRIBUTE(burn_resistance, row.burn_resistance());
  ATTRIBUTE(poison_resistance, row.poison_resistance());
  ATTRIBUTE(electrified_resistance, row.electrified_resistance());
  ATTRIBUTE(frost_abnormal, row.frost_status());
  ATTRIBUTE(burn_abnormal, row.burn_status());
  ATTRIBUTE(poison_abnormal, row.poison_status());
  ATTRIBUTE(electrified_abnormal, row.electrified_status());
}
#undef ATTRIBUTE

// The old value is taken but ignored, so that this fits the same call as Add. T is the type of the
// layer's field.
auto Overwrite = []<class T>(T, int32 value) { return static_cast<T>(value); };
auto Add = []<class T>(T old, int32 value) { return old + static_cast<T>(value); };

}  // namespace

RoleAttrLayer ExProto::GetRoleAttrLayer(const Data::RoleProperty& property) {
  RoleAttrLayer layer;
  InitRoleAttrLayer(layer, property);
  return layer;
}
void ExProto::InitRoleAttrLayer(RoleAttrLayer& layer, const Data::RoleProperty& property) {
  MergeSums(layer, property, Overwrite);
  MergeStates(layer, property, Overwrite);
}
void ExProto::InitRoleAttrLayer(RoleAttrLayer& layer, const RoleAttrLayer& from) {
  // Assigning the whole message would replace the force as well, so it is set aside and put back.
  int32 fightForce = layer.fight_force();
  layer = from;
  layer.set_fight_force(fightForce);
}
// A layer with attack 100 and sp 50 joined with a row of attack 30 and sp 40 ends with attack 130
// and sp 40. With several rows, the states of the last one stay, so the order of calls matters.
void ExProto::UnionRoleAttrLayer(RoleAttrLayer& layer, const Data::RoleProperty& property) {
  MergeSums(layer, property, Add);
  MergeStates(layer, property, Overwrite);
}
void ExProto::RoleAttrLayerAddExlvAttr(RoleAttrLayer& layer, Ptr<const Data::RoleExlvProperty> gains, int32 exlv) {
  if (!gains) return;
  // Here the states add up too, unlike in UnionRoleAttrLayer: 3 levels at a gain of 5 add 15. Each
  // call adds again, so it must run once for each fresh layer.
  auto addAll = [exlv]<class T>(T old, int32 gain) { return old + static_cast<T>(exlv * gain); };
  MergeSums(layer, *gains, addAll);
  MergeStates(layer, *gains, addAll);
}
// Copying an empty layer resets the attributes while the copy still keeps the force.
void ExProto::ClearRoleAttrLayer(RoleAttrLayer& layer) { InitRoleAttrLayer(layer, RoleAttrLayer()); }

// A layer that is not set in the source reads as an empty one, so its counterpart is cleared
// instead of keeping old values.
void ExProto::InitRoleAttrInfo(RoleAttrInfo& info, const RoleAttrInfo& from) {
  InitRoleAttrLayer(*info.mutable_base_layer(), from.base_layer());
  InitRoleAttrLayer(*info.mutable_equip_layer(), from.equip_layer());
  InitRoleAttrLayer(*info.mutable_equip_append_layer(), from.equip_append_layer());
}

// Fields that are not named here keep what info already had.
void ExProto::InitRoleInfo(Proto::Com::RoleInfo& info, const Proto::Com::RoleInfo& from) {
  info.set_name(from.name());
  info.set_level(from.level());
  info.set_role_job(from.role_job());
  info.set_show_equip(from.show_equip());
  info.set_skill_type(from.skill_type());
  info.set_top_level(from.top_level());
}

Shared<Proto::CS::PVPRoleInfo> ExProto::GetPVPRoleInfo(Handle<NetworkUserData> user) {
  if (!user) return nullptr;
  // A new message that the caller shares; later changes to the user do not reach it.
  auto info = MakeShared<Proto::CS::PVPRoleInfo>();
  info->set_uid(user->UID);
  info->set_job(user->RoleId);
  info->set_job_sign(user->JobId);
  info->set_name(user->UserName);
  info->set_camp(user->Camp);
  info->set_lv(user->UserLevel);
  info->set_is_real_role(true);
  return info;
}
