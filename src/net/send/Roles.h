#pragma once
#include <string>

#include "lang/Types.h"

// Making, choosing and leaving a role, and what the server keeps of it.
namespace CClientSendMessage {
void SendRoleLoginReq(const std::string& roleId);
void SaveRoleSignStrValue(const std::string& key, const std::string& value);  // a small text kept for the role
void SendGetOtherRoleInfoReq(uint64 role, bool showsWait);  // everybody hears of the answer
void SendSyncRoleInfoReq(int32 combatPower, int32 fightLevel);
}  // namespace CClientSendMessage
