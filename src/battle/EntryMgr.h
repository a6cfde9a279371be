#pragma once
#include "core/EntryMap.h"

// All affixes of the role.
class EntryMgr {
 public:
  Map<EntryType, EntryMap> DicSpeEntry;  // by where they come from
};
