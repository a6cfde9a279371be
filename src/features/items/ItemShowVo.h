#pragma once
#include "lang/Types.h"

// An item and how many of it, as an icon shows them.
struct ItemShowVo {
  int32 itemId = 0;
  int32 itemNum = 0;
  friend bool operator==(ItemShowVo, ItemShowVo) = default;
};
