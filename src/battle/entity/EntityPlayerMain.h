#pragma once

#include "battle/entity/EntityBase.h"

// A hero: the local player's and those of others.
class EntityPlayerMain : public EntityBase {
 public:
  bool bIsNetPlayer = false;
  bool bIsPVEArenaPlayer = false;

  bool IsSelfEntity() const { return !bIsNetPlayer && !bIsPVEArenaPlayer; }
};
