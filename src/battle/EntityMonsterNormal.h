#pragma once

#include "battle/EntityBase.h"

class EntityMonsterNormal : public EntityBase {
 public:
  bool isPreload = false;  // loaded ahead, waits to be used

  virtual void logicDie() { NOT_BUILT; }
};
