#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

// Chats and friends.
namespace CClientSendMessage {

// To a channel. Kind 0 is what the player has typed; 1 invites into a room: the text says into which.
void SendChatWorldMsgSendReq(const std::string& text, int32 kind);
void SendChatGuildMsgSendReq(const std::string& text, int32 kind);
void SendChatCampMsgSendReq(const std::string& text, int32 kind);
void SendChatMsgListGet(int32 channel);  // what was said last: 1 world, 2 camp, 3 guild

// To a friend.
void SendChatFriendSendMsgReq(uint64 role, const std::string& text, const std::string& myName,
                              const std::string& friendName);
void SendChatFriendMsgListGetReq(uint64 role, int32 page, int32 pageSize);  // pages from 1
void SendChatOfflintMsgConfirm(uint64 role);                                // has read all that he wrote

void SendFriendListGetReq();
void SendFriendApplyListGetReq();
void SendFriendBlackListGetReq();
void SendFriendAddListGetReq();  // whom the player has asked
void SendFriendRecommendListGetReq();
void SendFriendRecentChatListGetReq();
void SendFriendSearchReq(const std::string& name);

void SendFriendApplyAllReq(const std::vector<uint64>& roles);  // asks for their friendship; of nobody: nothing is sent
void SendFriendAgreeAllReq(const std::vector<uint64>& roles);  // the same
void SendFriendDisagreeReq(const std::vector<uint64>& roles);
void SendFriendDeleteReq(uint64 role);
void SendFriendBlackListAddReq(uint64 role);
void SendFriendBlackListRemove(uint64 role);

}  // namespace CClientSendMessage
