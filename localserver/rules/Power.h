#pragma once
#include "lang/Types.h"

namespace local {

struct Role;

// The combat power that a hero can have: by his levels, and by what he wears as if a master had forged it. Clients
// reckon the same, and say how much it is.
int32 MostPower(const Role& role);

}  // namespace local
