#pragma once
#include "lang/Types.h"

// A floor of the endless cloister in its selection screen.
class EndlessCloisterFloor {
 public:
  static inline int32 curSelectedFloorNo = 0;
  static inline int32 curEnterFloorNo = 0;  // being entered
};
