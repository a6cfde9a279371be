#pragma once
#include <string>

#include "net/relay/RelayBehaviour.h"

// What everybody in a battle between members sees of one hero, as the host has it.
class NetworkRoleData final : public RelayBehaviour {
 public:
  RelayValue<std::string> RoleNameVariable{this};
  RelayValue<uint64> RoleUIDVariable{this};  // the role; only in trials
  RelayValue<int32> RoleHpVariable{this};    // below 1 it is dead
  RelayValue<int32> RoleHpMaxVariable{this};
  RelayValue<int32> RoleElementsVariable{this};  // how far each has come
  RelayValue<int32> RoleJobVariable{this};
  RelayValue<bool> RoleInitVariable{this};                           // has its first values
  RelayValue<float> RoleEnduranceVariable{this, RelayRight::Owner};  // of whoever keeps the gauge
  RelayValue<int32> RoleStanceVariable{this, RelayRight::Owner};
  RelayValue<int32> RoleWeaponVariable{this, RelayRight::Owner};  // WeaponState
  RelayValue<bool> IsInRage{this, RelayRight::Owner};
  RelayValue<int32> RoleMountVariable{this, RelayRight::Owner};     // which only its player's window has
  RelayValue<uint64> SharedMountVariable{this, RelayRight::Owner};  // or one that all have
  RelayValue<bool> IsAutomatic{this, RelayRight::Owner};            // it fights by itself
  RelayValue<bool> LacksTreasure{this, RelayRight::Owner};          // which everybody has of his own
  RelayValue<bool> RoleWeakStateVariable{this};                     // only in duels
  RelayValue<bool> NetworkRoleCamp{this};
};
