#pragma once
#include "localserver/Session.h"

namespace local {

void TellGhostGods(Session& session);                  // all that the hero has
void BringGhostGod(Session& session, const Run& won);  // the last level of a chapter brings one

}  // namespace local
