#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

// Chats and friends.
namespace CClientSendMessage {

inline void SendChatWorldMsgSendReq(const std::string& text, int32 kind) { NOT_BUILT; }

void SendFriendApplyAllReq(const std::vector<uint64>& roles);  // asks for their friendship
void SendFriendDeleteReq(uint64 role);
void SendFriendBlackListAddReq(uint64 role);
void SendFriendBlackListRemove(uint64 role);

inline void SendOpenHeadIconInfoPanelReq() { NOT_BUILT; }  // its reply opens their screen

// What the role's friends, applications, blocked players and chats are.
inline void SendFriendListGetReq() { NOT_SHOWN; }
inline void SendFriendApplyListGetReq() { NOT_SHOWN; }
inline void SendFriendBlackListGetReq() { NOT_SHOWN; }
inline void SendFriendAddListGetReq() { NOT_SHOWN; }
inline void SendChatMsgListGet(int32 channel) { NOT_SHOWN; }  // 1 world, 2 camp, 3 guild
}  // namespace CClientSendMessage
