#pragma once
#include "Forward.h"
#include "lang/Lang.h"

namespace local {

// Who is in no camp yet keeps it for the first one.
void RiseInCamp(Proto::Com::RoleInfo& role, int32 experience);

}  // namespace local
