#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

// What the server has to tell everybody: starter/sales/notices.txt, where a new notice has the highest id.

namespace local {

struct Role;
class Session;

// At a login, only what is new since any hero of this account has played: that page opens by itself.
int32 TellNotices(Session& session, Proto::CS::GetAnnouncementInfoRes& reply);
void KnowNotices(Role& role);  // he plays

// A text of the language table, as this player reads it. What his game looks up by itself is sent as its key.
std::string Translated(const std::string& key, const Session& session);

}  // namespace local
