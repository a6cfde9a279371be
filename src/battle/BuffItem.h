#pragma once
#include "Forward.h"
#include "lang/Pointers.h"

// A buff that a unit has.
struct BuffItem {
  Ptr<Data::BuffEntry> buffData;
};
