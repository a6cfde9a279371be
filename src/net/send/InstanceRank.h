#pragma once
#include <string>

#include "lang/Lang.h"

namespace CClientSendMessage {

// Ranked levels: records of a level, and of this role in it.
void SendGetInstanceRankBestInfoReq(int32 level, int32 difficulty, int32 rank, Action<> known = {});
void SendGetInstanceRankInfoReq(int32 level, int32 difficulty);
void SendPassLevelRefreshTimeReq(int32 level, int32 difficulty, int32 rank, int32 passTime);  // ms

// The end of one that another player owns: the role has helped, or invaded.
void SendInstanceRankLeave(int32 level, int32 difficulty, int32 rank, bool isDead);
void SendInstanceRankLeaveContaminate(int32 level, int32 difficulty, int32 rank, bool isSuccess, bool isIntruder);

void SendInstanceRankContaminateCost();                    // of an invasion
void SendInstanceRankContaminateCost(int32 targetNumber);  // energy for tickets

void SendInstanceRankSeasonInfoReq(const std::string& channel);
void SendInstanceRankSynthRankInfoReq(int32 season, int32 stage);
void SendCombatRankListReq(const std::string& channel);  // the roles of most combat power

}  // namespace CClientSendMessage
