#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Slows the hero in shallow water and draws rings around its feet.
class WalkInWaterControl final : public Component {
 public:
  static inline bool IsInWater = false;
  void Init(Handle<EntityBase> entity) { NOT_SHOWN; }
};
