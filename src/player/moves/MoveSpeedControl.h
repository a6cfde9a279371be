#pragma once
#include "engine/scene/Component.h"

class Animator;
class EntityBase;

// Lets a fighter's animation play as fast as it moves.
class MoveSpeedControl final : public Component {
 public:
  static void Create(Handle<EntityBase> entity);
  static void Remove(Handle<EntityBase> entity, int32 delay = 0);  // ms

  Handle<Animator> animator;
  Handle<EntityBase> owner;
  void SetAnimator(float speed);

  void Awake() override;
  void Update() override;
};
