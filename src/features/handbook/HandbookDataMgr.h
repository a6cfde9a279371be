#pragma once
#include "core/Singletons.h"

// What the role has collected in the handbook.
class HandbookDataMgr {
 public:
  static Ptr<HandbookDataMgr> Instance() { return Singleton<HandbookDataMgr>::Instance(); }

  void SendHandbookInfoReq() { NOT_SHOWN; }  // the newest state
  bool ContainsActiveWorld(uint64 id) { NOT_BUILT; }  // that entry of the world tree is unlocked
};
