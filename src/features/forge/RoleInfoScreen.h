#pragma once
#include "lang/Action.h"

class EntityBase;
class SceneObject;

// Equipment and attributes of a role.
class RoleInfoScreen {
 public:
  // That of another player, in place of the previous screen. The action runs when a chat with him begins.
  static void ShowOtherRoleInfo(uint64 roleId, Handle<SceneObject> previous, Action<> onSendMsg, bool isNpc) {
    NOT_SHOWN;
  }
  static void SetNpcRoleInfo(Handle<EntityBase> entity) { NOT_BUILT; }  // shows one that plays a hero
};
