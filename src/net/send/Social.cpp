/*
 * Sends chat messages and friend requests, under CT_Chat and CT_Friend. Chat sends and most list
 * requests go quietly, while searching and some lists are readings; changes to friends and the
 * black list use Ask's default wait. Many bodies are plain records filled by position, so their
 * braces must follow the record's field order, not the parameters'.
 */
#include "net/send/Social.h"

#include "cs/cs_chat.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_friend.pb.h"
#include "net/records/Chat.h"
#include "net/records/Friends.h"
#include "net/send/Common.h"

namespace CClientSendMessage {

using namespace Proto::CS;

// ---- Chats

void SendChatWorldMsgSendReq(const std::string& text, int32 kind) {
  Ask(CT_Chat, CC_ChatWorldMsgSendReq, ReqChatMsgSend{text, kind}, Quietly());
}
void SendChatGuildMsgSendReq(const std::string& text, int32 kind) {
  Ask(CT_Chat, CC_ChatGuildMsgSendReq, ReqChatMsgSend{text, kind}, Quietly());
}
void SendChatCampMsgSendReq(const std::string& text, int32 kind) {
  Ask(CT_Chat, CC_ChatCampMsgSendReq, ReqChatMsgSend{text, kind}, Quietly());
}
void SendChatMsgListGet(int32 channel) { Ask(CT_Chat, CC_ChatMsgListGetReq, ReqChatMsgListGet{channel}, Quietly()); }

void SendChatFriendSendMsgReq(uint64 role, const std::string& text, const std::string& myName,
                              const std::string& friendName) {
  // The friend's name goes before the player's own, the reverse of the parameters. Both are
  // strings, so a swap would compile and only show in the chat.
  Ask(CT_Chat, CC_ChatFriendMsgSendReq, ReqChatFriendMsgSend{text, role, friendName, myName}, Quietly());
}
void SendChatFriendMsgListGetReq(uint64 role, int32 page, int32 pageSize) {
  // The record starts with the page size: page 2 of 20 messages is sent as {20, 2, role}.
  Ask(CT_Chat, CC_ChatFriendMsgListGetReq, ReqChatFriendMsgListGet{pageSize, page, role}, ReadingQuietly());
}
void SendChatOfflintMsgConfirm(uint64 role) {
  Ask(CT_Chat, CC_ChatFriendOfflineMsgCheckReq, ReqChatOfflineMsgConfirm{role}, Quietly());
}

// ---- Friends

void SendFriendListGetReq() { Ask(CT_Friend, CC_FriendListGetReq, "", Quietly()); }
void SendFriendApplyListGetReq() { Ask(CT_Friend, CC_FriendApplyListGetReq, "", Quietly()); }
void SendFriendBlackListGetReq() { Ask(CT_Friend, CC_FriendBlackListGetReq, "", Quietly()); }
void SendFriendAddListGetReq() { Ask(CT_Friend, CC_FriendAddListGetReq, "", Quietly()); }
void SendFriendRecommendListGetReq() { Ask(CT_Friend, CC_FriendRecommendListGetReq, "", ReadingQuietly()); }
void SendFriendRecentChatListGetReq() { Ask(CT_Friend, CC_FriendRecentChatListGetReq, "", ReadingQuietly()); }
void SendFriendSearchReq(const std::string& name) {
  Ask(CT_Friend, CC_FriendSearchReq, ReqFriendSearch{name}, Reading());
}

// Joins the ids into one text with commas between them: 7, 8 and 9 grow from "7" over "7,8" to
// "7,8,9". The comma is put before an id once the text has something in it, so none is left at
// either end. With no roles, nothing is sent and no answer will come.
static void AskFor(int32 code, const std::vector<uint64>& roles) {
  ReqFriendIds request;
  for (uint64 role : roles) request.be_uids += (request.be_uids.empty() ? "" : ",") + std::to_string(role);
  if (!roles.empty()) Ask(CT_Friend, code, request);
}
void SendFriendApplyAllReq(const std::vector<uint64>& roles) { AskFor(CC_FriendApplyAllReq, roles); }
void SendFriendAgreeAllReq(const std::vector<uint64>& roles) { AskFor(CC_FriendAgreeAllReq, roles); }
void SendFriendDisagreeReq(const std::vector<uint64>& roles) {
  // Unlike AskFor, this hands over the list as it is and sends it even when empty.
  Ask(CT_Friend, CC_FriendDisagreeReq, ReqFriendDisAgree{roles});
}
void SendFriendDeleteReq(uint64 role) { Ask(CT_Friend, CC_FriendDeleteReq, ReqFriendDelete{role}); }
void SendFriendBlackListAddReq(uint64 role) { Ask(CT_Friend, CC_FriendBlackListAddReq, ReqFriendBlackList{role}); }
// Adding and removing share a record; the direction lies in the code alone.
void SendFriendBlackListRemove(uint64 role) { Ask(CT_Friend, CC_FriendBlackListRemoveReq, ReqFriendBlackList{role}); }

}  // namespace CClientSendMessage
