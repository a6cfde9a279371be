#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Keeps a fighter's animations and effects at the speed of its attacks, whatever else would change it.
class AttackSpeedControl final : public Component {
 public:
  static void Create(Handle<EntityBase> entity);
  static void Remove(Handle<EntityBase> entity, int32 delay = 0);  // ms

  void Update() override;

 private:
  void SetSpeed(float speed) const;
  Handle<EntityBase> owner_;
};
