#pragma once
#include "core/Singletons.h"
#include "core/ex/EntryMap.h"

// The role's talents.
class TopTreeDataMgr {
 public:
  static Ptr<TopTreeDataMgr> Instance() { return Singleton<TopTreeDataMgr>::Instance(); }

  // Into each map that is given, merged by kind.
  void GetTopTreeEntry(EntryMap* topTreeEntry, EntryMap* entries) { NOT_BUILT; }
  int32 GetTopTreeAllLevel(int32 treeId) { NOT_BUILT; }  // of all its talents together
};
