/*
 * Declares the requests for duels between roles and for the scores and ranks of invasions. A duel
 * opens with a start request and closes with a finish request, which takes the whole outcome as
 * one struct.
 */
#pragma once
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Lang.h"
#include "net/Answers.h"

namespace CClientSendMessage {

// Duels.
void SendPVPStartReq(int32 pvpMode, int32 matchMode, const std::vector<uint64>& roles, Action<> granted);
// An unset field looks like a real value: hasRole1Won stays false, which reads as a loss for
// role1, and success stays 0. Fill in the fields before passing it to SendPVPFinishReq.
struct DuelResult {
  Shared<Proto::CS::PVPRoleInfo> role1, role2;
  bool hasRole1Won = false;
  int32 time = 0;
  int32 pvpMode = 0, matchMode = 0;
  int32 success = 0;
  std::string uniqid;
  int32 season = 0;
};
void SendPVPFinishReq(const DuelResult& result, Action<> granted);

void SendPVPSeasonInfoReq(const std::string& channel, bool isWaitSeen = true);
void SendGetPVPHistoryInfoReq(uint64 role, Action<> granted = nullptr);
void SendPVPClickLikeReq(uint64 role);
void SendPVPGetRoleRankInfoReq(uint64 role, Answered known);
void SendPvpgetTotalRankRewardReq();

void SendInvadeUpdateReq(int32 seasonid, int32 addscore, int32 addsacrifice, int32 addhelp);  // coins of a level
void SendInvadeRankListReq(int32 season, int32 camp, int32 rankType);                         // camp 0: all
void SendInvadeSeasonInfoReq(const std::string& channel);                                     // of invasions

}  // namespace CClientSendMessage
