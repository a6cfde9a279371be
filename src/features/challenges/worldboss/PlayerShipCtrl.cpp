/*
 * Turns joystick moves into an aim point and passes the direction on to the ship's weapon. The aim
 * is kept relative to the middle of the screen; ShootHitPos converts it for shooting and the front
 * sight follows it each frame.
 */
#include "features/challenges/worldboss/PlayerShipCtrl.h"

#include "app/AppGlobal.h"
#include "battle/entity/EntityShipWeapon.h"
#include "battle/entity/player/EntityPlayerShip.h"
#include "battle/unit/UnitShipInfo.h"
#include "engine/render/Camera.h"
#include "features/challenges/worldboss/WorldBossManager.h"
#include "player/input/InputManager.h"

static constexpr int32 kDragonWeapon = 101003;  // a weapon that strikes in the middle

void PlayerShipCtrl::Awake() {
  InputManager::OnMove.Set(On<&PlayerShipCtrl::HandleOn_JoystickMove>(this));
  InputManager::OnMoveEnd.Set(On<&PlayerShipCtrl::HandleOn_JoystickMoveEnd>(this));
}
void PlayerShipCtrl::Update() {
  if (owner_) owner_->Update();
}

void PlayerShipCtrl::HandleOn_JoystickMove(const JoystickMove& move) {
  constexpr float kSpeed = 5;  // pixels a call
  if (!owner_) return;
  // Only the direction counts, not how far the stick is pushed. Pushing straight up gives (0, 1)
  // and lowers shootPos.y by 5, as y runs downwards there.
  const Vector2 way = move.joystickAxis.Normalized();
  shootPos = {shootPos.x + way.x * kSpeed, shootPos.y - way.y * kSpeed};
  owner_->MoveWeaponForward({way.y, way.x, 0});
}

Vector3 PlayerShipCtrl::ShootHitPos() const {
  const Rect screen = AppGlobal::MCamera()->PixelRect();
  const auto x = static_cast<float>(ToInt(screen.width) / 2), y = static_cast<float>(ToInt(screen.height) / 2);
  auto weapon = owner_ ? owner_->InUsedWeapon() : nullptr;
  if (weapon && weapon->ShipWeaponInfo->property_id == kDragonWeapon) return {x, y, 0};
  // On a screen of 1280 by 720, an aim of (100, -50) becomes (740, 410).
  return {shootPos.x + x, y - shootPos.y, 0};
}

void WorldBossFightingFrontSight::Start() { ship = WorldBossManager::Instance()->PlayerShip; }
void WorldBossFightingFrontSight::Update() { object->localPosition = ship->shipCtrl->ShootUIPos(); }
