#pragma once
#include <string>

#include "lang/Lang.h"

class EntityBase;

// What happens at which moment of each action of a model, and where the model can be hit.
class RoleActionData {
 public:
  Handle<EntityBase> entity;  // on whose behalf it happens
  int32 currentLevel = 0;     // some of it only at that level
  float beHittedRadius = 0;

  void Update(const std::string& actionName, float normalTime) { NOT_BUILT; }
  void Reset(const std::string& actionName) { NOT_BUILT; }  // it begins anew
  void LoadActionItem(const std::string& actionName, const std::string& fileName, const std::string& path) {
    NOT_BUILT;
  }
};
