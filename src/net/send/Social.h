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

}  // namespace CClientSendMessage
