#pragma once
#include "Forward.h"
#include "localserver/Session.h"

namespace local {

bool HasEvent(const Role& role, Proto::CS::RandomEventType type, int32 level, int32 difficulty);
void EndEvents(Session& session, const Run& run, bool isFirst);  // the level has been won: something else may open

// Levels that a victory opens for some minutes.
bool IsActivity(const Data::Instance& level);
bool EnterActivity(Role& role, const Data::Instance& level);  // once; false when it isn't open

}  // namespace local
