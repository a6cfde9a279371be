/*
 * Sorts chat lines into lists by channel, keeps the day's round notices on the device as JSON, and
 * turns server chat messages into entries for ChatManager. Notices go through the store's list: a
 * new one is appended and the whole list written again, and ChatMessageCacheClear empties the chat
 * lists and then reloads the notices. Server chat takes another path and goes straight to
 * ChatManager without touching these lists.
 */
#include "net/records/Chat.h"
#include "account/ProxyUser.h"
#include "account/RoleKey.h"
#include "com/com_role.pb.h"
#include "core/QevPlayerPrefs.h"
#include "core/TimeUtil.h"
#include "cs/cs_chat.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/friends/FriendNetInfo.h"
#include "features/guild/chat/ChatManager.h"
#include "net/Json.h"
#include "net/NetDataMgr.h"

using namespace Proto::CS;

// Picks the list by channel and drops a line whose channel has none. The pause is measured against
// the last line before anything is removed, so the order of the steps matters.
void NetDataMgr::AddMessageToList(Shared<ChatMessage> line) {
  constexpr int64 kPause = 300;  // s without a line: then the time is shown
  std::vector<Shared<ChatMessage>>* lines = nullptr;
  if (line->msgType == CT_WorldChannel) lines = &worldMessageList;
  if (line->msgType == CT_GuildChannel) lines = &guildMessageList;
  if (line->msgType == CT_CampChannel) lines = &campMessageList;
  const bool isPrivate = line->msgType == CT_FriendChannel, isOwn = line->fromRoleId == RoleBaseInfo->id();
  // A private talk is filed under the other person's id, whichever side wrote the line. The first
  // line of a talk creates its list.
  if (isPrivate) lines = &friendMessageListDic[isOwn ? line->toRoleId : line->fromRoleId];
  if (!lines) return;
  // The pause must be longer than 300 s: after a line at 1000, one at 1300 shows no time and one
  // at 1301 does.
  if (lines->empty() || line->crTime - lines->back()->crTime > kPause) line->ifShowSendTime = true;
  // Private talks are not cut; the channel lists drop their oldest line to make room.
  if (!isPrivate && lines->size() >= messageMaxCount) lines->erase(lines->begin());
  lines->push_back(line);
  lines->front()->ifShowSendTime = true;  // the one before it may have carried the time
}

std::string NetDataMgr::GetFriendName(uint64 role) {
  auto* info = FriendInfo()->FriendDic.Find(role);
  return info ? (*info)->name : "";
}

// ---- Notices of the day's multiplayer rounds, kept on this device

namespace {

std::string KeyOfNotices() { return RoleKey("MultiSystemMessage"); }

void WriteNotices() { QevPlayerPrefs::Instance()->SetString(KeyOfNotices(), ToJson(Store()->multiSystemMessageList)); }

void InitMultiSystemMessage() {
  auto store = Store();
  auto prefs = QevPlayerPrefs::Instance();
  store->multiSystemMessageList.clear();
  const std::string timeKey = RoleKey("MultiSystemMessageTime");
  const int32 today = static_cast<int32>(ProxyUser::Instance()->ServerTime());
  // Without a stored time the default is now, which counts as the same day, and the missing list
  // then reads as "[]". Text that can't be parsed leaves the list empty.
  if (TimeUtil::CompareTimeStampOnSameDay(prefs->GetInt(timeKey, today), today)) {
    if (auto kept = FromJson<std::vector<Shared<ChatMessage>>>(prefs->GetString(KeyOfNotices(), "[]")))
      store->multiSystemMessageList = *kept;
  } else {
    // The list was cleared above, so this overwrites yesterday's notices with an empty one.
    WriteNotices();
  }
  prefs->SetInt(timeKey, today);
}

}  // namespace

void NetDataMgr::ChatMessageCacheClear() {
  friendMessageListDic.clear();
  for (auto* lines : {&worldMessageList, &guildMessageList, &campMessageList}) lines->clear();
  InitMultiSystemMessage();
}

void NetDataMgr::AddNewMultiplaySystemMessage(Shared<ChatMessage> line) {
  multiSystemMessageList.push_back(line);
  WriteNotices();
}
void NetDataMgr::SetChatMessageContextByLanguage() {
  // Kept notices carry the text of the language they were stored in, so it is looked up again; the
  // copy on the device stays as it is.
  for (auto& line : multiSystemMessageList)
    line->content = GetUIText(line->isRankHelp ? "uiInstanceRankHelpMsg" : "uiInstanceRankPhotobombMsg");
}

// ---- For the chat manager

void NetDataMgr::RecvChatMsg(Shared<RecvMsgRes> reply) {
  auto& said = reply->diy_msg();
  if (said.sender_role_id() == RoleBaseInfo->id()) return;
  ChatManager::Instance()->UpdateList({.channelType = static_cast<::ChannelType>(reply->channel_type()),
                                       .msgContent = said.msg_content(),
                                       .senderName = said.sender_name(),
                                       .senderRoleID = said.sender_role_id(),
                                       .sendTime = said.when()});
}
void NetDataMgr::RecvChatSysMsg(Shared<SendSysMsgTrap> trap) {
  auto& said = trap->sys_msg();
  if (said.sender_role_id() == RoleBaseInfo->id()) return;
  // A system line has no text of its own: its type and parameters are passed on instead.
  ChatManager::Instance()->UpdateSysMsg({.channelType = ::ChannelType::TeamSys,
                                         .msgContent = {},
                                         .senderName = said.sender_name(),
                                         .senderRoleID = said.sender_role_id(),
                                         .sendTime = said.when(),
                                         .msgType = said.type(),
                                         .lstParam = {said.param_list().begin(), said.param_list().end()}});
}
