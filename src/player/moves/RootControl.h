#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Moves a fighter as its animation moves, only level, for as long as an action wants that.
class RootControl final : public Component {
 public:
  static void Create(Handle<EntityBase> entity, float speed);      // again: another speed
  static void Remove(Handle<EntityBase> entity, int32 delay = 0);  // ms of real time

  float speed = 1;
  Handle<EntityBase> owner;

  void OnAnimatorMove() override;

 private:
  bool hitHeroInSync() const;
};
