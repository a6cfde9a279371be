#pragma once
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

class EntityMonsterNormal;

// Guild members are called together against a boss that attacks.
class DefBossManager {
 public:
  static Ptr<DefBossManager> Instance() { return Singleton<DefBossManager>::Instance(); }
  static inline bool IsOpenUI = false;                       // the player is choosing them
  bool BattleStart = false;                                  // it has come
  std::vector<Handle<EntityMonsterNormal>> OtherPlayerList;  // images that fight in the level

  std::vector<uint64> InviteMemberList;                      // roles that are asked to come
  void Init(int32 building, int32 seconds) { NOT_SHOWN; }    // until it is gone
  void ReqDefBossBattle(bool one) { NOT_BUILT; }             // alone, or with them
  void DefBossBattleStart(const std::vector<Shared<Proto::CS::OtherRoleInfoRes>>& members) { NOT_BUILT; }
  void DefBossBattleFinish(Vector3 place) { NOT_BUILT; }  // its rewards fall there
};
