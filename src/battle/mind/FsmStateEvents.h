#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

class EntityAIBase;

// What happens when monsters enter and leave their states.
class FsmStateEvents {
 public:
  // False when the kind is unknown or has found nothing to do.
  bool Run(const std::string& kind, Handle<EntityAIBase> entity, const std::vector<std::string>& params) { NOT_BUILT; }
};
