#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

// What the friend screen asks for. The server has another friend list by now: these are only logged.
namespace CClientSendMessage {

void SendFriendGetRecommendListReq();  // the player is told when it is too soon
double SecondsToNextRecommendation();  // 0: now

void SendFriendAddReq(const std::vector<std::string>& names);
void SendFriendReplyReq(int32 reply, const std::vector<uint64>& roles);  // 0 agrees, 1 refuses
void SendFriendRemoveReq(const std::vector<uint64>& roles);
void SendFriendAddToBlackReq(const std::vector<uint64>& roles);
void SendFriendSendPowerReq(const std::vector<uint64>& roles);
void SendFriendReceivePowerReq(const std::vector<uint64>& roles);
void SendFriendInviteToGuildReq(uint64 role);
void SendFriendApplyToGuildReq(uint64 role);

}  // namespace CClientSendMessage
