#pragma once
#include "Forward.h"
#include "localserver/Roles.h"

namespace local {

// A new one for the role, as its row of the table begins.
Shared<SoulCoreInfo> AddSoulCore(Role& role, const Data::Soulcore& row);

}  // namespace local
