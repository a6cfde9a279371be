#pragma once
#include <string>

#include "core/Singletons.h"

class EntityBase;

// Launches what flies through a fight.
class EmissionManager {
 public:
  static Ptr<EmissionManager> Instance() { return Singleton<EmissionManager>::Instance(); }

  void PlayEmissionGroup(Handle<EntityBase> attacker, Handle<EntityBase> defender, const std::string& name,
                         const std::string& param) {
    NOT_BUILT;
  }
};
