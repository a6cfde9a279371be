#pragma once
#include "localserver/Reply.h"

namespace local {

void TellGrace(Session& session);   // when the soul core of the guilds has its gift
std::vector<Reply> AltarReplies();  // with rewards and the daily box: part of the guilds' table

}  // namespace local
