#pragma once
#include <string>

#include "engine/scene/SceneObject.h"

// Moves the weapon in a hero's hand along with its actions.
class WeaponAnimCtrl final : public Component {
 public:
  Handle<SceneObject> weaponDirection;  // marks where the blade points

  void SetEffectDirection(Handle<SceneObject> effect, const std::string& animName) { NOT_SHOWN; }
  void ShowWeapon() { NOT_SHOWN; }  // itself, not what it fades as
};
