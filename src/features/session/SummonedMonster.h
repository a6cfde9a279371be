#pragma once
#include "engine/scene/Maths.h"

// A monster that an affix summons in a relay room.
struct SummonedMonster {
  int32 monsterGroupID = 0;
  int32 monsterID = 0;
  Vector3 mPos;
  int32 fetureId = 0;
  bool bloodEnable = false;  // with a bar above its head
  uint64 cliendId = 0;       // who drives it
  int32 objectId = -1;
  int32 UID = 0;
  bool useRoleAttr = false;  // it has its summoner's attributes
};
