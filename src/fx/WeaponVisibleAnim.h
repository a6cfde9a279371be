#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

class WeaponAnimCtrl;

// Fades a weapon in or out. It is used for one weapon at a time.
class WeaponVisibleAnim final : public Object {
 public:
  // Is there one? Points of the fade's path, its offset and scale.
  bool Init(Handle<WeaponAnimCtrl> weapon, Vector3 start, Vector3 bezier, Vector3 offset, Vector3 scale) { NOT_BUILT; }
  void PlayAnimShow(float interval, float startPercent, Action<> ended) { NOT_SHOWN; }
  void PlayAnimHide(float interval, Action<> ended) { NOT_SHOWN; }
};
