#pragma once
#include "lang/Map.h"
#include "lang/Pointers.h"

struct BuffItem;

// The affixes and buffs of a unit at work.
class EntryControl {
 public:
  Map<int32, Shared<BuffItem>> BuffDic;  // by buff id
};
