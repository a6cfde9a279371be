/*
 * Reads and raises the attributes of a role's layers by type number, and sums up how strong a role
 * is. Two tables tie each type to the getter and setter of its field. Raise walks them and lets
 * its caller work out the gain field by field, which is how flat, per mille and copied gains share
 * one loop. Tables of the game fill a base layer through RoleBaseLayer, ghost gods are added on
 * top, and CalFightforce weighs the outcome by score.
 */
#include "battle/unit/RoleAttrLayer.h"

#include <cmath>

#include "battle/unit/ExProto.h"
#include "com/com_ghost_god.pb.h"
#include "com/com_item.pb.h"
#include "com/com_role.pb.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/data_attribute_score.pb.h"
#include "data/data_ghost_god_base.pb.h"
#include "data/data_ghost_god_grade_attr.pb.h"
#include "data/data_role_exlv_property.pb.h"
#include "data/data_role_property.pb.h"
#include "features/skills/ghostgods/GhostGodScreen.h"

using namespace Proto::CS;
using Proto::Com::RoleAttrInfo;
using Proto::Com::RoleAttrLayer;

namespace {

// A field of a layer and the attribute type that names it.
template <class T>
struct Field {
  // An EWT_ number. It must be unique over both tables, as GetAttrByType stops at the first match
  // while Raise would change every one.
  int32 type;
  T (RoleAttrLayer::*get)() const;
  void (RoleAttrLayer::*set)(T);
};
#define FIELD(type, name) \
  { EWT_##type, &RoleAttrLayer::name, &RoleAttrLayer::set_##name }

// The whole-number fields. One listed here is at once found by GetAttrByType, raised by Raise and
// summed by BaseSumLayer; for the fight force it must stand in kFightForce too.
constexpr Field<int32> kPoints[] = {
    FIELD(Hp, hp),
    FIELD(Mp, mp),
    FIELD(Speed, speed),
    FIELD(Damage, attack),
    FIELD(Defence, defense),
    FIELD(Crit, crit),
    FIELD(IceAttack, ice_bonus),
    FIELD(FireAttack, fire_bonus),
    FIELD(PoisonAttack, poison_bonus),
    FIELD(ElectricAttack, electric_bonus),
    FIELD(IceResis, ice_reduction),
    FIELD(FireResis, fire_reduction),
    FIELD(PoisonResis, poison_reduction),
    FIELD(ElectricResis, electric_reduction),
    FIELD(CritResis, crit_resis),
    FIELD(HpRecovery, hp_recovery),
    FIELD(MpRecovery, mp_recovery),
    FIELD(CritDamage, crit_damage),
    FIELD(CritDamageResis, crit_damage_resis),
    FIELD(ExtraDamage, extra_damage),
    FIELD(ExtraDamageResis, extra_damage_resis),
    FIELD(PhyBonus, phy_bonus),
    FIELD(PhyReduction, phy_reduction),
    FIELD(SP, sp),
    FIELD(SP_Recovery, sp_recovery),
    FIELD(Toughness, toughness),
    FIELD(Energy, energy),
    FIELD(FrostResistance, frost_resistance),
    FIELD(BurnResistance, burn_resistance),
    FIELD(PoisonResistance, poison_resistance),
    FIELD(ElectrifiedResistance, electrified_resistance),
    FIELD(DefensePenetration, defence_pen),
    FIELD(CritRating, crit_rating),
};
// Kept apart because their getters and setters deal in float.
constexpr Field<float> kProbabilities[] = {
    FIELD(ItemDropProbability, item_drop_probability),
    FIELD(GoldDropProbability, gold_drop_probability),
    FIELD(HitProbability, hit_probability),
};
#undef FIELD

// Three types stand for four others each.
int32 GroupOf(int32 type) {
  // The physical bonus and reduction belong to no group, so EWT_FullAttack and EWT_FullResis leave
  // them as they are.
  switch (type) {
    case EWT_IceAttack:
    case EWT_FireAttack:
    case EWT_PoisonAttack:
    case EWT_ElectricAttack: return EWT_FullAttack;
    case EWT_IceResis:
    case EWT_FireResis:
    case EWT_PoisonResis:
    case EWT_ElectricResis: return EWT_FullResis;
    case EWT_FrostResistance:
    case EWT_BurnResistance:
    case EWT_PoisonResistance:
    case EWT_ElectrifiedResistance: return EWT_AllResistance;
    default: return EWT_None;
  }
}

// Raises every field that the type names by what `gain` makes of it.
template <class Gain>
void Raise(RoleAttrLayer& layer, int32 type, Gain gain) {
  // Needed because GroupOf answers EWT_None for fields without a group: without this line that
  // type would raise all of those.
  if (type == EWT_None) return;
  auto raise = [&](auto& field) {
    // A field answers to its own type and to its group's: EWT_FullResis reaches the ice, fire,
    // poison and electric reductions, EWT_IceResis the first alone.
    if (field.type != type && GroupOf(field.type) != type) return;
    (layer.*field.set)((layer.*field.get)() + gain(field));
  };
  for (auto& field : kPoints) raise(field);
  for (auto& field : kProbabilities) raise(field);
}

// What counts for the fight force. The order matters: the products are added in single precision.
constexpr int32 kFightForce[] = {EWT_Hp,
                                 EWT_Mp,
                                 EWT_Damage,
                                 EWT_Crit,
                                 EWT_CritResis,
                                 EWT_IceAttack,
                                 EWT_IceResis,
                                 EWT_PoisonAttack,
                                 EWT_PoisonResis,
                                 EWT_ElectricAttack,
                                 EWT_ElectricResis,
                                 EWT_HpRecovery,
                                 EWT_CritDamage,
                                 EWT_CritDamageResis,
                                 EWT_ExtraDamage,
                                 EWT_ExtraDamageResis,
                                 EWT_FireAttack,
                                 EWT_FireResis,
                                 EWT_Defence,
                                 EWT_PhyBonus,
                                 EWT_PhyReduction,
                                 EWT_CritRating};

}  // namespace

// A group type ends in -1 as well, since its four fields may differ. A caller that multiplies or
// adds the answer must rule that out first.
int32 GetAttrByType(const RoleAttrLayer& layer, int32 type) {
  for (auto& field : kPoints)
    if (field.type == type) return (layer.*field.get)();
  if (type == EWT_GoldDropProbability) return ToInt(layer.gold_drop_probability());
  if (type == EWT_HitProbability) return ToInt(layer.hit_probability());
  return -1;
}

// With a group type each of the four fields gets the whole value; it isn't shared out. A negative
// value lowers.
void AddAttrByEquipWashType(RoleAttrLayer& layer, int32 type, int32 value) {
  Raise(layer, type, [value](auto&) { return value; });
}

void AddAttrByEquipWashType(RoleAttrLayer& layer, const Proto::Com::EquipAttr& attribute) {
  AddAttrByEquipWashType(layer, attribute.type(), attribute.val());
}

// Each field draws on its own counterpart: 30 in the other layer, 3 times, adds 90. A negative
// count takes away. Probabilities lose their fraction before they are multiplied.
void AddAttrOfLayer(RoleAttrLayer& layer, int32 type, const RoleAttrLayer& other, int32 times) {
  Raise(layer, type, [&](auto& field) { return static_cast<int32>((other.*field.get)()) * times; });
}

// Rounds up, which for a loss means towards zero: 500 per mille of 101 adds 51, while -500 takes
// off only 50. The basis is the present value, so a second call works on what the first one left.
void AddAttrPercentByEquipWashType(RoleAttrLayer& layer, int32 type, int32 value) {
  const float share = static_cast<float>(value) / 1000;
  if (share < -90) return;
  Raise(layer, type, [&](auto& field) { return ToInt(std::ceil(share * static_cast<float>((layer.*field.get)()))); });
}

void AddAttrPercentByEquipWashType(RoleAttrLayer& layer, const RoleAttrLayer& baseLayer,
                                   const RoleAttrLayer& equipLayer, int32 type, int32 value) {
  // Rounded before the sign comes in, so that the same share taken off again leaves nothing behind.
  const float share = std::abs(static_cast<float>(value)) / 1000;
  // The gain is measured on the two given layers: 100 and 101 at 500 per mille make 100.5, so 101
  // is added, and -500 takes off the same 101. While the raised layer is neither of them, several
  // shares add up without compounding.
  Raise(layer, type, [&](auto& field) {
    const auto sum = (baseLayer.*field.get)() + (equipLayer.*field.get)();
    const int32 gain = ToInt(std::ceil(share * static_cast<float>(sum)));
    return value > 0 ? gain : -gain;
  });
}

// An attribute without a row counts one for one.
float GetAttbuiteScore(int32 type) {
  auto row = DataManager::Instance()->GetAttributeScoreInfo(type);
  return row ? row->score() : 1;
}

// The fraction is dropped only at the end, from the whole sum: two attributes worth 10.5 each make
// 21, not 20. Types listed in kFightForce must be single fields of kPoints, for a group would come
// in as -1.
int32 CalFightforce(const RoleAttrLayer& layer) {
  float force = 0;
  for (int32 type : kFightForce) force += static_cast<float>(GetAttrByType(layer, type)) * GetAttbuiteScore(type);
  return ToInt(std::floor(force));
}

// The tables must have a row for this job, skill type and level, as it is dereferenced at once.
// The row for extra levels is looked up only when topLevel is above 0.
RoleAttrLayer RoleBaseLayer(int32 job, int32 skillType, int32 level, int32 topLevel) {
  auto tables = DataManager::Instance();
  auto layer = ExProto::GetRoleAttrLayer(*tables->GetRoleProperty(job, skillType, level));
  if (topLevel > 0) ExProto::RoleAttrLayerAddExlvAttr(layer, tables->GetRoleExlvProperty(job, skillType), topLevel);
  return layer;
}

void AddGhostGod(RoleAttrLayer& layer, const Proto::Com::GhoestGodBaseInfo& ghost) {
  auto tables = DataManager::Instance();
  auto row = tables->GetGhostGodAttr(ghost.id(), ghost.quailty(), static_cast<int32>(ghost.level()));
  // Without a row for this id, quality and level the layer stays untouched.
  if (!row) return;
  AddAttrByEquipWashType(layer, EWT_Damage, row->enhance_damage());
  AddAttrByEquipWashType(layer, EWT_Defence, row->enhance_defense());
  AddAttrByEquipWashType(layer, EWT_Hp, row->enhance_hp());
  // Below position 1 the ghost god gives only the three plain gains above.
  if (ghost.pos() < 1) return;
  const int32 property = tables->GetGhostGodInfo(ghost.id())->property_type();
  const auto element = GhostGodScreen::ElementOf(property, *row);
  // Property 0 strengthens plain damage and defence. Others count from the ice types: 1 is ice
  // itself, 3 the type two numbers on. This relies on the attack types, and likewise the
  // resistances, having consecutive numbers in the order of the properties.
  AddAttrByEquipWashType(layer, property ? EWT_IceAttack + property - 1 : EWT_Damage, element.attack);
  AddAttrByEquipWashType(layer, property ? EWT_IceResis + property - 1 : EWT_Defence, element.resistance);
}

// Takes the info unguarded by const because FightForce writes into its base layer. The sum carries
// that same force, which leaves both equipment layers out, though its attributes include them.
RoleAttrLayer BaseSumLayer(RoleAttrInfo& info) {
  RoleAttrLayer sum;
  auto addUp = [&](auto& field) {
    (sum.*field.set)((info.base_layer().*field.get)() + (info.equip_layer().*field.get)() +
                     (info.equip_append_layer().*field.get)());
  };
  for (auto& field : kPoints) addUp(field);
  for (auto& field : kProbabilities) addUp(field);
  sum.set_fight_force(FightForce(info));
  return sum;
}

// Stores the force in the layer it was worked out from. The stored number isn't among the
// attributes weighed, so calling again gives the same result.
int32 FightForce(RoleAttrInfo& info) {
  auto* base = info.mutable_base_layer();
  base->set_fight_force(CalFightforce(*base));
  return base->fight_force();
}
