#pragma once

#include <memory>

#include "battle/entity/EntityBase.h"

class EntityShipWeapon;
class PlayerShipCtrl;
class UnitRoleShipInfo;

// The ship from which the player fights the world boss. It stands in the scene, and so do its weapons.
class EntityPlayerShip final : public EntityBase {
 public:
  EntityPlayerShip();
  ~EntityPlayerShip() override;

  const std::unique_ptr<UnitRoleShipInfo> ShipInfo;
  Handle<UnitBaseInfo> GetUnitInfo() const override;
  void CreateShip(int32 uid);
  void SetHurtPercent(float hurtPercent);
  void Update();  // every frame

  void AddWeapon(int32 weaponid);
  void UseWeapon(int32 weaponid);  // one that it doesn't have changes nothing
  Handle<EntityShipWeapon> GetWeapon(int32 weaponid) const;
  Handle<EntityShipWeapon> InUsedWeapon() const { return inUsedWeapon_; }
  void MoveWeaponForward(Vector3 motion);  // by the joystick; at the edge the camera turns in its place
  void Shoot();

  Handle<PlayerShipCtrl> shipCtrl;

 private:
  Map<int32, std::unique_ptr<EntityShipWeapon>> shipWeapons_;
  Handle<EntityShipWeapon> inUsedWeapon_;
};
