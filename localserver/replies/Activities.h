#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

struct Leftovers;

void CountVersionDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);
void LeaveVersion(Role& role, Leftovers& left);  // rewards of an earlier day or month that weren't claimed then

}  // namespace local
