#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

// Counts it for the role's quests and tells the client. The numbers are those of the quests' rows; 0 in a row fits all.
void CountDeed(Session& session, QuestCompleteType type, int32 count, int32 second = 0, int32 third = 0);

}  // namespace local
