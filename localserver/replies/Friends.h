#pragma once
#include "localserver/Session.h"

namespace local {

FriendInfoTemp InfoOf(House& house, uint64 role);           // as others see it
void TellFriends(House& house, uint64 role, bool isThere);  // that the role comes or goes
void TellOfChange(Session& session);  // tells friends and guild when they would see the role differently than before
void RemoveFromFriends(House& house, uint64 role);  // and from all else that others keep of it

}  // namespace local
