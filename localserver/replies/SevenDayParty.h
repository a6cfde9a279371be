#pragma once
#include "localserver/Session.h"

namespace local {

struct Leftovers;

void LeaveParty(Role& role, Leftovers& left);

}  // namespace local
