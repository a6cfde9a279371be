#pragma once
#include "lang/Handle.h"

class EntityBase;

// Equipment and attributes of a role.
class RoleInfoScreen {
 public:
  static void SetNpcRoleInfo(Handle<EntityBase> entity) { NOT_BUILT; }  // shows one that plays a hero
};
