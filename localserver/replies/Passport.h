/*
 * Declares how deeds are counted for the passport, beside the quests, and how a role's passport is
 * left and settled.
 */
#pragma once
#include "localserver/Session.h"
#include "net/send/Quests.h"

namespace local {

struct Leftovers;

inline constexpr int32 kCoresOfSeason[] = {130010, 230010, 330010};  // each tenth level brings one

void CountPassportDeed(Session& session, QuestCompleteType type, int32 count, int32 second, int32 third);
void LeavePassport(Role& role, Leftovers& left);
void SettlePassport(Role& role);

}  // namespace local
