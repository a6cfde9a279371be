#pragma once
#include "data/TableEnums.h"

// What opens a place for equipment: four of them open later than the others. No piece may promise to fit there sooner,
// so that ContentLinks compares the levels.
constexpr FunctionType OpensPlace(RoleEquipType place) {
  switch (place) {
    case RoleEquipType::RoleEquipType_Remains: return FunctionType::EquipPosTen;
    case RoleEquipType::RoleEquipType_Relic: return FunctionType::EquipPosRelic;
    case RoleEquipType::RoleEquipType_Chaos: return FunctionType::EquipPosEight;
    case RoleEquipType::RoleEquipType_Creature: return FunctionType::EquipPosLife;
    default: return FunctionType::EquipPosSix;
  }
}
