#pragma once
#include "core/Singletons.h"

class UnitMonsterInfo;

// A god challenge of one player alone.
class COGOfflineManager {
 public:
  static Ptr<COGOfflineManager> Instance() { return Singleton<COGOfflineManager>::Instance(); }
  Handle<UnitMonsterInfo> bossInfo;
};
