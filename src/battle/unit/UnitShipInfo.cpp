/*
 * Fills a ship and its weapons from their table rows. The ship takes HP and MP from the summed
 * attributes of the role, while a weapon's row depends on its level. The Name methods read the
 * row, so init must come first.
 */
#include "battle/unit/UnitShipInfo.h"

#include "battle/unit/RoleAttrLayer.h"
#include "com/com_role.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/data_player_ship.pb.h"
#include "data/data_ship_weapon.pb.h"
#include "net/NetDataMgr.h"

void UnitRoleShipInfo::init(int32 uid) {
  UnitBaseInfo::init(uid);
  unitType = UnitType::PlayerShip;
  ShipData = DataManager::Instance()->GetPlayerShip(uid, 1);
  const Layer role = BaseSumLayer(*Store()->RoleAttackInfo);
  RoleNetInfo().mutable_base_layer()->set_hp(role.hp());
  SetHp(role.hp());
  mp = mpMax = role.mp();
  InitRoleResource(ShipData->resource_id());
}
std::string UnitRoleShipInfo::Name() { return GetUIText(ShipData->name()); }

void UnitShipWeaponInfo::init(int32 uid) {
  UnitBaseInfo::init(uid);
  unitType = UnitType::ShipWeapon;
  LevelUp(1);
}
// Replaces the whole row, so name and resource follow the level; init uses it for level 1.
void UnitShipWeaponInfo::LevelUp(int32 level) {
  ShipWeaponData = DataManager::Instance()->GetShipWeapon(property_id, level);
  InitRoleResource(ShipWeaponData->resource_id());
}
std::string UnitShipWeaponInfo::Name() { return GetUIText(ShipWeaponData->name()); }
