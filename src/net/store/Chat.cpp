#include "net/NetDataMgr.h"

void NetDataMgr::AddMessageToList(Shared<ChatMessage> line) { NOT_BUILT; }
std::string NetDataMgr::GetFriendName(uint64 roleId) { NOT_BUILT; }
void NetDataMgr::ChatMessageCacheClear() {
  friendMessageListDic.clear();
  for (auto* lines : {&worldMessageList, &guildMessageList, &campMessageList}) lines->clear();
}
void NetDataMgr::AddNewMultiplaySystemMessage(Shared<ChatMessage> line) { NOT_BUILT; }
void NetDataMgr::SetChatMessageContextByLanguage() { NOT_BUILT; }
void NetDataMgr::RecvChatMsg(Shared<Proto::CS::RecvMsgRes> reply) { NOT_BUILT; }
void NetDataMgr::RecvChatSysMsg(Shared<Proto::CS::SendSysMsgTrap> trap) { NOT_BUILT; }
