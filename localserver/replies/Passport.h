#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

struct Leftovers;

void CountPassportDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);
void LeavePassport(Role& role, Leftovers& left);

}  // namespace local
