/*
 * Turns a table row and the player's current attributes into one damage number, using the battle
 * formula so that texts and fights share a calculation. It is a template because it works for any
 * row type with these accessors.
 */
#pragma once
#include "app/AppGlobal.h"
#include "battle/unit/CalculationFormula.h"
#include "com/com_role.pb.h"
#include "net/NetDataMgr.h"

// The damage that a row describes, with the role's attributes, against somebody without a defence.
template <class Row>
float DescribedHurt(const Row& row) {
  const auto role = Store()->RoleAttrInfo();
  SimpleHurt hurt;
  // Slot 0 stays 0. All three arrays must keep the order plain, ice, fire, poison, electric.
  hurt.atk = {0, role.attack(), role.ice_bonus(), role.fire_bonus(), role.poison_bonus(), role.electric_bonus()};
  hurt.skillRadio = {0,
                     row.skill_ratio(),
                     row.skill_ratio_ice(),
                     row.skill_ratio_fire(),
                     row.skill_ratio_poison(),
                     row.skill_ratio_electric()};
  hurt.extraDamage = {0,
                      row.extra_damage(),
                      row.extra_damage_ice(),
                      row.extra_damage_fire(),
                      row.extra_damage_poison(),
                      row.extra_damage_electric()};
  hurt.buffRadio = row.buff_radio();
  bool isCrit = false, isCritDef = false;
  return CalculationFormula::CalculationHurt(hurt, isCrit, isCritDef);
}
