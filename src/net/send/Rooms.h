#pragma once
#include <string>

#include "Forward.h"
#include "lang/Lang.h"

namespace CClientSendMessage {

// Invitations into rooms: sent, refused, and forgotten.
void SendRoomSingleInviteReq(uint64 role, const std::string& room, const std::string& password, int32 mode,
                             int32 maxMembers);
void SendRoomSingleInviteRefuseReq(uint64 inviter, int32 mode);
void SendRoomSingleInviteTimeoutReq(uint64 inviter, int32 mode);
void SendMemberInfoReq(uint64 role, Action<const Shared<Proto::CS::OtherRoleInfoRes>&> known);  // of who knocks
void BadwordsTestReq(const std::string& text, Action<bool> isFit);  // may a room be called so, or this be said in one

}  // namespace CClientSendMessage
