#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

// Carries what happens to a monster of a relay room from the host to everybody else.
class NetworkMonsterServer final : public Component {
 public:
  void Show() { NOT_BUILT; }  // the host makes it visible everywhere
  void SetEntryId(int32 monsterGroupID, int32 monsterID, Vector3 mPos, int32 fetureId, bool bloodEnable,
                  uint64 cliendId, int32 objectId, int32 UID, bool userAttr) {
    NOT_BUILT;
  }
  void JXCreateEntryMonsterServerRpc(int32 monsterGroupID, int32 monsterID, Vector3 mPos, int32 fetureId,
                                     bool bloodEnable, uint64 cliendId, int32 objectId, int32 UID, bool useRoleAttr) {
    NOT_BUILT;
  }
  void Spawn(uint64 cliendId) { NOT_BUILT; }  // for every client; owned by this one
};
