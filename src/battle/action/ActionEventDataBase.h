#pragma once
#include "lang/Handle.h"

class EntityBase;

// What an action does at one point of its time or over a span of it.
class ActionEventDataBase {
 public:
  virtual ~ActionEventDataBase() = default;

  Handle<EntityBase> entity;  // who acts
};
