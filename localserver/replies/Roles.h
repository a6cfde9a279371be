#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

bool Describe(House& house, uint64 id, Proto::CS::OtherRoleInfoRes& profile);  // all that others may see of a role

}  // namespace local
