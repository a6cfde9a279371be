#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

void LetSableLand(Session& session);                               // if the player has earned her
bool Refuses(const Role& role, Proto::Com::SystemSetupType wish);  // what others ask of it
Proto::CS::OtherRoleInfoRes ProfileOf(House& house, Role& role);   // for others, with all that it wears and can do

}  // namespace local
