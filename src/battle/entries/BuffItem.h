#pragma once
#include "Forward.h"
#include "lang/Lang.h"

class EntityBase;

// A buff that a unit has.
struct BuffItem {
  Ptr<Data::BuffEntry> buffData;
  Handle<EntityBase> from = nullptr;  // who has given it
  int32 buffTotalCount = 0;           // how often it is there
  int32 BuffLeftCount = 0;            // of its affixes, those that have not ended
};
