#pragma once
#include "lang/Abandon.h"

// Air that shimmers behind effects.
namespace Distortion {

inline void Init() { NOT_SHOWN; }

}  // namespace Distortion
