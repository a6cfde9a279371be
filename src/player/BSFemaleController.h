#pragma once
#include "engine/scene/Component.h"
#include "player/WeaponState.h"

class EntityPlayerMain;

// Changes the model with the weapon in hand, for the job that switches weapons.
class BSFemaleController final : public Component {
 public:
  WeaponState CurWeaponState = WeaponState::NORMAL;

  void Init(Handle<EntityPlayerMain> player) { NOT_BUILT; }
};
