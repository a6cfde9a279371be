#pragma once

#include "Forward.h"
#include "lang/Lang.h"

class EntryControl;
enum class ELEMENT_RESIST_STATUS : int32;
enum class ELEMENT_RESIST_TYPE : int32;
enum class UnitType : int32 { SceneObject = 0, Monster, Player, SceneItem, Npc, PlayerShip, ShipWeapon };

// The attributes of an entity, which owns them.
class UnitBaseInfo : public Object {
 public:
  UnitType unitType{};
  int32 property_id = 0;  // row of its property table
  uint64 FightObjId = 0;  // its key in fights, also over the network
  int32 hp = 0;
  int32 mp = 0;
  bool IsDie = false;
  Data::Camp Kyv2NewCamp{};

  // By its number in Proto::CS::EquipWashType: the present value, or its maximum where it has one.
  virtual float GetAttr(int32 type, bool getMax) { NOT_BUILT; }
  virtual Ptr<::EntryControl> EntryControl() { return nullptr; }

  virtual int32 BuffState() { return 0; }
  virtual bool CheckRoleBuffState(int32 state) { return false; }
  virtual bool IsInElementResistStatus(ELEMENT_RESIST_TYPE element, ELEMENT_RESIST_STATUS status) { return false; }
};
