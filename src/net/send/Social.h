#pragma once
#include <string>

#include "lang/Lang.h"

namespace CClientSendMessage {
inline void SendChatWorldMsgSendReq(const std::string& text, int32 kind) { NOT_BUILT; }

// What the role's friends, applications, blocked players and chats are.
inline void SendFriendListGetReq() { NOT_SHOWN; }
inline void SendFriendApplyListGetReq() { NOT_SHOWN; }
inline void SendFriendBlackListGetReq() { NOT_SHOWN; }
inline void SendFriendAddListGetReq() { NOT_SHOWN; }
inline void SendChatMsgListGet(int32 channel) { NOT_SHOWN; }  // 1 world, 2 camp, 3 guild
}  // namespace CClientSendMessage
