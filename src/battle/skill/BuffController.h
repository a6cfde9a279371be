#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Runs the buffs that a fighter's attribute set has reached.
class BuffController final : public Component {
 public:
  Handle<EntityBase> enemy;  // the last who hit it with an element

  void SetEntity(Handle<EntityBase> entity) { entity_ = entity; }
  void FinishBuff(int32 endType) { NOT_BUILT; }  // those whose row has this duration
  void FinishAllBuffers() { NOT_BUILT; }

 private:
  Handle<EntityBase> entity_;
};
