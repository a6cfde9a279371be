#pragma once

#include "lang/Lang.h"

enum class UnitType : int32 { SceneObject = 0, Monster, Player, SceneItem, Npc, PlayerShip, ShipWeapon };

// The attributes of an entity, which owns them.
class UnitBaseInfo : public Object {
 public:
  UnitType unitType{};
  int32 property_id = 0;  // row of its property table
  uint64 FightObjId = 0;  // its key in fights, also over the network
  int32 hp = 0;
  bool IsDie = false;
};
