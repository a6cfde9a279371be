#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

void BringKeepsakes(Role& role);   // what a role keeps for ever of some deeds, for those from before there was any
void SettleTasks(Role& role);      // and achievements
void TellTasks(Session& session);  // all of them, and the role's achievements
void CountTaskDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);  // for both
bool IsBadge(int32 reward);
bool ClaimBadge(Session& session, int32 reward);  // false when it isn't complete, or claimed

}  // namespace local
