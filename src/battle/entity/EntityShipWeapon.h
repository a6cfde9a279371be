#pragma once

#include <memory>

#include "battle/entity/EntityBase.h"

class Animator;
class EntityPlayerShip;
class UnitShipWeaponInfo;

// A weapon of the ship. Its shots only show what they would do: the server decides.
class EntityShipWeapon final : public EntityBase {
 public:
  EntityShipWeapon();
  ~EntityShipWeapon() override;

  const std::unique_ptr<UnitShipWeaponInfo> ShipWeaponInfo;
  Handle<UnitBaseInfo> GetUnitInfo() const override;
  Handle<EntityPlayerShip> PlayerShip;  // that carries it
  void CreateShipWeapon(int32 uid);
  bool IsWeaponInUse() const { return isWeaponInUse_; }
  void SetIsWeaponInUse(bool inUse);
  void Update();  // every frame
  void OnLeaveWorld() override;

  float GetCDValue() const;  // s
  float CurrentCDPercent() const { return currentCDTimes_ / GetCDValue(); }
  void Shoot(Vector3 screenPos);
  // Whom a shot hits, and where.
  struct Target {
    Handle<EntityBase> entity;
    Vector3 pos;
    bool isWeakness = false;  // the boss's weak point
  };
  Target HitEnermy(Vector3 screenPos) const;

 private:
  float Damage(Handle<EntityBase> monster, bool isWeakness, bool& isCrit) const;

  float currentCDTimes_ = 0;  // s left
  Handle<Animator> weaponAnimator_;
  bool isWeaponInUse_ = false;
};
