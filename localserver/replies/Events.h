#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

struct Leftovers;

void CountEventDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);
void NoteCharge(Session& session);              // something has been bought for money
void LeaveEvents(Role& role, Leftovers& left);  // rewards of events that have ended since the role was here

// Each step of the old tree but the first of a world brings a gem: six of each world, for the door in the city.
inline int32 GemOf(int32 step) {
  constexpr int32 kFirstGem = 10161, kInWorld = 6;
  const int32 world = step / 100, place = step % 100;
  return place > 1 ? kFirstGem + (world - 1) * kInWorld + place - 2 : 0;
}

}  // namespace local
