#pragma once
#include "data/TableEnums.h"

// The floors of the endless cloister, of skills or of talents.
class EndlessCloisterScreen {
 public:
  static inline EndlessType EndlessTypeCur = EndlessType::skill;
  static inline int32 SelectFloor = 0;
};
