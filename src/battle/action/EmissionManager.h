#pragma once
#include <string>
#include <vector>

#include "core/Singletons.h"

class EntityBase;
struct EntryItem;

// Launches what flies through a fight.
class EmissionManager {
 public:
  static Ptr<EmissionManager> Instance() { return Singleton<EmissionManager>::Instance(); }

  void PlayEmissionGroup(Handle<EntityBase> attacker, Handle<EntityBase> defender, const std::string& name,
                         const std::string& param) {
    NOT_BUILT;
  }
  // The group's name, and "1" if its emissions are to end with the affix.
  void PlayEmissionGroupByEntry(Handle<EntityBase> attacker, Handle<EntityBase> defender,
                                const std::vector<std::string>& info, Shared<EntryItem> entry) {
    NOT_BUILT;
  }
  std::vector<int32> GetEmissionGroupEffects(const std::vector<std::string>& groups) { NOT_BUILT; }
};
