#pragma once
#include "features/quests/tasks/TaskInfo.h"
#include "localserver/Session.h"

namespace local {

struct Leftovers;

RecDailyTask DailyTasks();              // of today: what the web service tells of them
void TellDailyTasks(Session& session);  // how far the role is with them
void CountLevelOfTheDay(Role& role);    // for a client that has gone before it could say so
void LeaveTaskBook(Role& role, Leftovers& left);

}  // namespace local
