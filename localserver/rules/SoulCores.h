#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

// A new one for the role, as its row of the table begins.
Shared<SoulCoreInfo> AddSoulCore(Role& role, const Data::Soulcore& row);

// Those that are placed on skills learn from what the role has done.
void TrainSoulCores(Session& session, int32 experience);

}  // namespace local
