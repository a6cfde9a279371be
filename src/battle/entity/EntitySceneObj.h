#pragma once

#include "battle/entity/EntityBase.h"

// Something in a level that can be broken.
class EntitySceneObj : public EntityBase {
 public:
  virtual void DirectDie() { NOT_BUILT; }  // breaks at once
};
