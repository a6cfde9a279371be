#pragma once
#include <vector>

#include "Forward.h"
#include "core/Singletons.h"

// Guild members are called together against a boss that attacks.
class DefBossManager {
 public:
  static Ptr<DefBossManager> Instance() { return Singleton<DefBossManager>::Instance(); }
  static inline bool IsOpenUI = false;  // the player is choosing them
  void DefBossBattleStart(const std::vector<Shared<Proto::CS::OtherRoleInfoRes>>& members) { NOT_BUILT; }
};
