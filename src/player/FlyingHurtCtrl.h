#pragma once
#include "engine/scene/Component.h"

class EntityBase;

// Carries a fighter that has been thrown.
class FlyingHurtCtrl final : public Component {
 public:
  void SetEntity(Handle<EntityBase> entity) { _entity = entity; }

 private:
  Handle<EntityBase> _entity;
};
