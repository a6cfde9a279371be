#pragma once
#include "core/Singletons.h"

// What the role has collected in the handbook.
class HandbookDataMgr {
 public:
  static Ptr<HandbookDataMgr> Instance() { return Singleton<HandbookDataMgr>::Instance(); }

  // Material for the next entry of the handbook.
  int32 MaterialInBag() const { NOT_BUILT; }
  int32 MaterialInInstance() const { NOT_BUILT; }  // picked up in this level
  int32 MaterialCost() const { NOT_BUILT; }

  bool ContainsActiveWorld(uint64 id) { NOT_BUILT; }  // that entry of the world tree is unlocked
};
