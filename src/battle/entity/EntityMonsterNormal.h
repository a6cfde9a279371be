#pragma once

#include "battle/entity/EntityBase.h"

class EntityMonsterNormal : public EntityBase {
 public:
  int32 monsterTag = 0;    // 0: none
  bool isPreload = false;  // loaded ahead, waits to be used

  virtual void logicDie() { NOT_BUILT; }
};
