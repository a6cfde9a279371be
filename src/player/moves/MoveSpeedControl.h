#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Keeps a fighter's animation as fast as he moves.
class MoveSpeedControl final : public Component {
 public:
  static void Create(Handle<EntityBase> entity);
  static void Remove(Handle<EntityBase> entity, int32 delay = 0);  // ms of real time

  Handle<EntityBase> owner;

  void Update() override;
  void OnDestroy() override;
};
