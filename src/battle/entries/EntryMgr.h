#pragma once
#include <vector>

#include "core/ex/EntryMap.h"
#include "net/StoreRecords.h"

// All affixes of the role.
class EntryMgr {
 public:
  Map<EntryType, EntryMap> DicSpeEntry;                   // by where they come from
  float fightLevel = 0;                                   // what they add to the role's combat power
  Map<int32, EntryAdd> soulSkillCdLess, soulSkillSpLess;  // by skill

  // All are gathered anew first, if so wished.
  void AddEntryAttr(Proto::Com::RoleAttrInfo& attributes, bool refreshEntry) { NOT_BUILT; }
  const std::vector<Shared<Proto::Com::EntryAttr>>& GetRoleTrggierEntry(bool refreshEntry) { NOT_BUILT; }

  // An attribute of a soul core: so much more than its affix grants.
  static Shared<Proto::Com::EntryAttr> GetSoulCoreEntryAttr(int32 entryId, int32 valueAdd) { NOT_BUILT; }
};
