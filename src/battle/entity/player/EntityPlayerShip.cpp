/*
 * Lets the player aim and fire the guns of a ship that already stands in the scene. CreateShip has
 * to come first, since it finds the model and adds the control that holds the aim. AddWeapon fills
 * the map that owns the weapons, UseWeapon picks one of them, and MoveWeaponForward and Shoot act
 * on that one. Aiming near the side of the screen turns the camera through a level event and not
 * the gun.
 */
#include "battle/entity/player/EntityPlayerShip.h"

#include "app/AppGlobal.h"
#include "app/GameWorld.h"
#include "battle/entity/EntityShipWeapon.h"
#include "battle/unit/UnitShipInfo.h"
#include "core/common/SceneSearch.h"
#include "data/data_role_resource.pb.h"
#include "features/challenges/worldboss/PlayerShipCtrl.h"
#include "level/XoqEventManager.h"
#include "level/XoqTriggerActionType.h"

namespace {

struct Span {
  float min, max;
};
// Of the aim, in pixels from the middle of the screen.
constexpr Span kAimX = {-300, 400}, kAimY = {-250, 0};
constexpr Span kStillX = {-250, 300};  // beyond it the camera turns

// How far the camera turns when the ship's gun aims to the side, in degrees.
float CameraTurn(float aim) {
  // The left side turns twice as fast but is half as wide: an aim of -300 gives -10 degrees, and
  // 400 gives 10. From -250 to 300 the result is 0, which the caller takes as leave to turn the
  // gun.
  if (aim < kStillX.min) return (aim - kStillX.min) / 5;
  return aim > kStillX.max ? (aim - kStillX.max) / 10 : 0;
}

}  // namespace

EntityPlayerShip::EntityPlayerShip() : ShipInfo(std::make_unique<UnitRoleShipInfo>()) { ShipInfo->owner = this; }
EntityPlayerShip::~EntityPlayerShip() = default;

Handle<UnitBaseInfo> EntityPlayerShip::GetUnitInfo() const { return ShipInfo.get(); }

void EntityPlayerShip::CreateShip(int32 uid) {
  ShipInfo->init(uid);
  // Found in the scene by name, not loaded.
  m_EntityGo = CommonUtil::Find(ShipInfo->roleResource->prefab());
  shipCtrl = m_EntityGo->Add<PlayerShipCtrl>();
  shipCtrl->Init(this);
  AppGlobal::ActiveGameWrold->AddEntity(this);
  mInitCB(m_EntityGo, nullptr);
}

void EntityPlayerShip::SetHurtPercent(float hurtPercent) { ShipInfo->HurtAddPercent = hurtPercent; }

void EntityPlayerShip::Update() {
  for (auto& weapon : shipWeapons_) weapon.value->Update();
}

// ---- Weapons

void EntityPlayerShip::AddWeapon(int32 weaponid) {
  auto weapon = std::make_unique<EntityShipWeapon>();
  weapon->CreateShipWeapon(weaponid);
  weapon->PlayerShip = this;
  weapon->GetUnitInfo()->camp = ShipInfo->camp;
  shipWeapons_[weaponid] = std::move(weapon);
}

void EntityPlayerShip::UseWeapon(int32 weaponid) {
  if (auto chosen = GetWeapon(weaponid)) inUsedWeapon_ = chosen;
  // Runs over the whole map, so that the weapon used before is told that it no longer is.
  for (auto& weapon : shipWeapons_) weapon.value->SetIsWeaponInUse(inUsedWeapon_ == Handle(weapon.value.get()));
}

Handle<EntityShipWeapon> EntityPlayerShip::GetWeapon(int32 weaponid) const {
  auto* weapon = shipWeapons_.Find(weaponid);
  return weapon ? weapon->get() : nullptr;
}

void EntityPlayerShip::MoveWeaponForward(Vector3 motion) {
  if (!inUsedWeapon_ || !inUsedWeapon_->m_EntityGo) return;
  // A reference, so the clamped aim is written back to the control and can't drift beyond the
  // edge.
  Vector2& aim = shipCtrl->shootPos;
  aim = {std::clamp(aim.x, kAimX.min, kAimX.max), std::clamp(aim.y, kAimY.min, kAimY.max)};
  if (const float turn = CameraTurn(aim.x); turn != 0) {
    XoqEventManager::SendToLevel("AllCameraStartEvents", XoqTriggerActionType::FixedCameraRotate,
                                 {"0", ToText(turn), "0"});
    return;
  }
  inUsedWeapon_->m_EntityGo->Rotate(inUsedWeapon_->m_EntityGo->Up(), motion.y * 0.4f);
}

void EntityPlayerShip::Shoot() {
  if (inUsedWeapon_) inUsedWeapon_->Shoot(shipCtrl->ShootHitPos());
}
