#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class EntityPlayerShip;

// Aims and drives the ship of the world-boss fight by joystick.
class PlayerShipCtrl final : public Component {
 public:
  Vector2 shootPos;  // where it aims, in pixels from the middle of the screen

  void Init(Handle<EntityPlayerShip> owner) { owner_ = owner; }
  Vector3 ShootHitPos() const { NOT_BUILT; }  // the same as a point of the screen, for the weapon in use

 private:
  Handle<EntityPlayerShip> owner_;
};
