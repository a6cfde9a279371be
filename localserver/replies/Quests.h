#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

struct Leftovers;

// Counts what the role has done for all quests, tasks and events that ask for it, and tells the client. The numbers are
// those of the quests' rows; 0 in a row fits all.
void CountDeed(Session& session, QuestCompleteType type, int32 count, int32 second = 0, int32 third = 0);
void LeaveQuests(Role& role, Leftovers& left);
void SettleQuests(Role& role);

// Whether a quest counts such a deed.
template <class Row>
bool Fits(const Row& row, QuestCompleteType type, int32 second, int32 third) {
  return row.quest_type() == static_cast<int32>(type) && (!row.quest_param2() || row.quest_param2() == second) &&
         (!row.quest_param3() || row.quest_param3() == third);
}

}  // namespace local
