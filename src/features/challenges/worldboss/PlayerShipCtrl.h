#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityPlayerShip;
struct JoystickMove;

// Aims the ship of the world-boss fight by joystick.
class PlayerShipCtrl final : public Component {
 public:
  Vector2 shootPos;  // where it aims, in pixels from the middle of the screen, y downwards

  void Init(Handle<EntityPlayerShip> owner) { owner_ = owner; }
  Vector3 ShootHitPos() const;  // the same as a point of the screen, for the weapon in use
  Vector3 ShootUIPos() const { return {shootPos.x, -shootPos.y, 0}; }
  void HandleOn_JoystickMove(const JoystickMove& move);
  void HandleOn_JoystickMoveEnd(const JoystickMove&) {}  // the aim stays

  void Awake() override;
  void Update() override;

 private:
  Handle<EntityPlayerShip> owner_;
};

// The mark on the screen that shows it.
class WorldBossFightingFrontSight final : public Component {
 public:
  void Start() override;
  void Update() override;

 private:
  Handle<EntityPlayerShip> ship;
};
