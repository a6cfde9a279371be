#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {
void CountEventDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);
void CountVersionDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);
void NoteCharge(Session& session);  // something has been bought for money
}  // namespace local
