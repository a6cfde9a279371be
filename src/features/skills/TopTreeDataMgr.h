#pragma once
#include "core/Singletons.h"
#include "core/ex/EntryMap.h"

// The role's talents.
class TopTreeDataMgr {
 public:
  static Ptr<TopTreeDataMgr> Instance() { return Singleton<TopTreeDataMgr>::Instance(); }

  // Into each map that is given, merged by kind.
  void GetTopTreeEntry(EntryMap* topTreeEntry, EntryMap* entries) { NOT_BUILT; }
};
