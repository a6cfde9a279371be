#pragma once
#include "localserver/Session.h"

namespace local {

struct Leftovers;

void LeaveCards(Role& role, Leftovers& left);  // what cards and daily offers have brought since the role was here

}  // namespace local
