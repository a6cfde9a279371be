#pragma once

#include "battle/unit/UnitBaseInfo.h"

// The attributes of the ship in the world-boss fight. It has the role's own health.
class UnitRoleShipInfo final : public UnitBaseInfo {
 public:
  Ptr<Data::PlayerShip> ShipData;
  float HurtAddPercent = 0;  // a fraction: more damage of all its weapons

  void init(int32 uid) override;
  std::string Name() override;
};

// The attributes of one of its weapons.
class UnitShipWeaponInfo final : public UnitBaseInfo {
 public:
  Ptr<Data::ShipWeapon> ShipWeaponData;

  void init(int32 uid) override;
  void LevelUp(int32 level);
  std::string Name() override;
};
