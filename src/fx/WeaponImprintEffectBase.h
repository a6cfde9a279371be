#pragma once
#include "engine/scene/Component.h"

// The glow of a weapon with an element; it grows with its owner's combo.
class WeaponImprintEffectBase : public Component {
 public:
  uint64 fightObjId = 0;  // the owner

  void Init(uint64 owner) { fightObjId = owner; }
};
