#pragma once
#include "lang/Types.h"

// The role as it was before its last change, for screens that show both.
class OldCacheRoleInfo {
 public:
  int32 BeforeLv = 0, BeforeExp = 0, BeforeTotalExp = 0;  // 0: no change to show
  int32 BeforeTopLv = 0, BeforeTopExp = 0, BeforeTotalTopExp = 0;
};
