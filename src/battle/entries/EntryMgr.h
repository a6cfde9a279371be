#pragma once
#include "core/ex/EntryMap.h"

// All affixes of the role.
class EntryMgr {
 public:
  Map<EntryType, EntryMap> DicSpeEntry;  // by where they come from

  // An attribute of a soul core: so much more than its affix grants.
  static Shared<Proto::Com::EntryAttr> GetSoulCoreEntryAttr(int32 entryId, int32 valueAdd) { NOT_BUILT; }
};
