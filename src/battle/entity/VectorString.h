#pragma once
#include <string_view>

#include "engine/scene/Maths.h"

// Offsets as monster tables write them: three numbers in hundredths of a unit, "150|0|-50"; a fourth may say which way
// to face, 1 or -1. Anything shorter is zero.
Vector3 ParseVectorString(std::string_view text, int32* direc = nullptr);
