#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "fx/FadeTimer.h"

class WeaponAnimCtrl;

// Fades a weapon in or out. It is used for one weapon at a time.
class WeaponVisibleAnim final : public Object {
 public:
  // Is there one? Points of the fade's path, its offset and scale are not needed so far.
  bool Init(Handle<WeaponAnimCtrl> weapon, Vector3 start, Vector3 bezier, Vector3 offset, Vector3 scale);
  void PlayAnimShow(float interval, float startPercent, Action<> ended);
  void PlayAnimHide(float interval, Action<> ended);

 private:
  void Play(float from, float to, float interval, Action<> ended);
  void OnTime(float passed);
  void Set(float shown);  // 0 to 1

  FadeTimer timer_;
  Handle<WeaponAnimCtrl> weapon_;
  float from_ = 0, to_ = 0, interval_ = 0, time_ = 0;
  Action<> ended_;
};
