#pragma once
#include "engine/scene/Maths.h"

// A monster that an affix summons in a relay room.
struct SummonedMonster {
  int32 monsterGroupID = 0;
  int32 monsterID = 0;
  Vector3 mPos;
  int32 fetureId = 0;
  bool bloodEnable = false;  // with a bar above its head
  uint64 cliendId = 0;       // who drives it: whoever has asked for it
  int32 objectId = -1;       // the monster that summons; -1: a hero
  int32 UID = 0;             // of the affix
  bool useRoleAttr = false;  // it has its summoner's attributes

  void Fields(FieldList& f) {
    f("monsterGroupID", monsterGroupID)("monsterID", monsterID)("mPos", mPos)("fetureId", fetureId)(
        "bloodEnable", bloodEnable)("cliendId", cliendId)("objectId", objectId)("UID", UID)("useRoleAttr", useRoleAttr);
  }
};
