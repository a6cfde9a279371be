#pragma once
#include "localserver/Session.h"

namespace local {

void InviteGuild(Session& session, const std::string& line);  // into the room that this line of the guild's chat names

}  // namespace local
