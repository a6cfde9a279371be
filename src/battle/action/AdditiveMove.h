#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Moves a fighter on top of what its animation does.
class AdditiveMove final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  void EndMove() { NOT_BUILT; }
  void HandleGrab(Handle<EntityBase> attacker) { NOT_BUILT; }
  void EndGrab(Handle<EntityBase> attacker = nullptr) { NOT_BUILT; }  // absent: whoever holds it

 private:
  Handle<EntityBase> entity_;
};
