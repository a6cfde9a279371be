#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

// For the quests of the season.
void CountPassportDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);

// Whether a quest counts such a deed; 0 in its row fits all.
template <class Row>
bool Fits(const Row& row, QuestCompleteType type, int32 second, int32 third) {
  return row.quest_type() == static_cast<int32>(type) && (!row.quest_param2() || row.quest_param2() == second) &&
         (!row.quest_param3() || row.quest_param3() == third);
}

}  // namespace local
