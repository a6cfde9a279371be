/*
 * Turns chat messages of the channels and of friends into ChatMessage lines and files them in the
 * store. Live lines go through File, which also tells the screens; histories are added line by
 * line and shown in one go at the end. Friend chats are kept only once their history has been
 * loaded, and an entry in friendMessageListDic is the sign of that. The older chat screen's
 * messages arrive as JSON texts and take a way of their own through ReadText. Bans, unread counts
 * and replies to GM commands are handled here as well.
 */
#include "net/records/Chat.h"
#include "com/com_role.pb.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/UIMsg.h"
#include "cs/cs_chat.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_gm_cmd.pb.h"
#include "data/Language.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/HeadIconInfo.h"
#include "features/friends/PlayerInfoItem.h"
#include "features/friends/SocialScreen.h"
#include "features/friends/SocialScreenControl.h"
#include "features/friends/chat/ChatPanel.h"
#include "features/guild/chat/ChatManager.h"
#include "features/guild/chat/ChatScreen.h"
#include "net/NetDataMgr.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Has to be a form that DateTime::Parse reads, since SetTime parses the text again.
constexpr const char* kTime = "yyyy-MM-dd HH:mm:ss";

// A text that is no date gives 0 instead of an error.
int64 SecondsOf(const std::string& time) {
  auto date = DateTime::Parse(time);
  return date ? TimeUtil::ConvertDateTime2Long(*date) : 0;
}
void SetTime(ChatMessage& line, const std::string& time) {
  line.sendTime = time;
  line.crTime = SecondsOf(time);
}
// Stored first, so that a listener finds the line in the store already.
void File(Shared<ChatMessage> line) {
  Store()->AddMessageToList(line);
  Tell<UIMsg::Chat_MsgTrap>(line);
}

// ---- Channels

Shared<ChatMessage> LineOf(const TrapChatCampMsg& trap, int32 channel) {
  // World and guild traps pass as this type too, so only the fields they share with the camp's are
  // copied; FileWithHead adds the head and title. Mind the two types: the trap's msgType says what
  // the content is and goes to contextType, while the line's msgType is the channel.
  auto line = MakeShared<ChatMessage>();
  line->fromRoleId = trap.fromRoleId;
  line->fromName = trap.fromName;
  line->fromJob = trap.fromJob;
  line->fromSkillType = trap.skilltype;
  line->fromLevel = trap.fromLevel;
  line->fromTopLevel = trap.fromTopLevel;
  line->fromCamp = trap.camp;
  line->content = trap.content;
  line->contextType = trap.msgType;
  line->msgType = channel;
  SetTime(*line, trap.crTime);
  return line;
}
void FileWithHead(const TrapChatWorldMsg& trap, int32 channel) {
  auto line = LineOf(trap, channel);
  line->headshotId = trap.headshotId;
  line->headframeId = trap.headframeId;
  line->titleId = trap.titlId;
  File(line);
}
void HandleChatWorldMsgTrap(Shared<TrapChatWorldMsg> trap) { FileWithHead(*trap, CT_WorldChannel); }
void HandleChatGuildMsgTrap(Shared<TrapChatGuildMsg> trap) { FileWithHead(*trap, CT_GuildChannel); }
void HandleChatCampMsgTrap(Shared<TrapChatCampMsg> trap) { File(LineOf(*trap, CT_CampChannel)); }

void HandleChatMsgListGetRes(Shared<ResChatMsgListGet> reply) {
  struct Channel {
    int32 type;
    std::vector<Shared<ChatMessage>> NetDataMgr::*lines;
  };
  // The reply numbers the channels in its own way, so each number is tied to the line type and to
  // the store's list, named by a member pointer. An unknown number returns before any list is
  // cleared.
  static const Map<int32, Channel> channels = {{1, {CT_WorldChannel, &NetDataMgr::worldMessageList}},
                                               {2, {CT_CampChannel, &NetDataMgr::campMessageList}},
                                               {3, {CT_GuildChannel, &NetDataMgr::guildMessageList}}};
  const auto* channel = channels.Find(reply->type);
  if (!channel) return;
  auto& lines = (*Store()).*channel->lines;
  lines.clear();  // whatever has been said is in the history
  // Walked from the back: the log's last entry is added first, which turns the order round.
  for (auto log = reply->chatLog.rbegin(); log != reply->chatLog.rend(); ++log) {
    auto line = MakeShared<ChatMessage>();
    line->fromRoleId = log->RoleId;
    line->fromName = log->Name;
    line->fromJob = log->Job;
    line->fromSkillType = log->skilltype;
    line->fromLevel = log->Level;
    line->fromTopLevel = log->TopLevel;
    line->fromCamp = log->Camp;
    line->content = log->CONTENT;
    line->contextType = log->MsgType;
    line->msgType = channel->type;
    SetTime(*line, log->CrTime);
    // Not through File, which would tell the screens once for each old line; the open page gets
    // the whole list below.
    Store()->AddMessageToList(line);
  }
  auto page = GameUIRoots::Get<SocialScreen>();  // it has missed what was said while the line was broken
  if (page && page->control)
    page->control->chatScreen->GetChatPanelByChannelType(channel->type)->InitMessageList(lines);
}

// Returns whether there is one.
bool NoteBan(int32 beBanned, const std::string& until) {
  auto store = Store();
  // Set on each reply, so one that reports no ban also lifts an earlier one.
  store->isBanned = beBanned == 1;
  if (!store->isBanned) return false;
  // If the date can't be read, the former time stays, while the ban itself still holds.
  if (auto date = DateTime::Parse(until)) store->bannedTime = date->Ticks();
  Tip("PushTipYouAlreadyBeBanned");
  return true;
}
// The result isn't needed, as nothing is filed here: the line comes back to its sender as a trap
// of the channel.
void HandleBannedMsgRes(Shared<ResBanned> reply) { NoteBan(reply->beBanned, reply->btBannedTime); }

// ---- Friends

void SetSelfAsSender(ChatMessage& line) {
  // The role's base info must have been loaded. The recipient is left to the caller, and so are
  // job and skill type.
  auto& role = *Store()->RoleBaseInfo;
  auto head = Store()->HeadIconInfo();
  line.fromRoleId = role.id();
  line.fromName = role.name();
  line.fromLevel = role.level();
  line.fromTopLevel = role.top_level();
  line.fromCamp = role.camp();
  line.headshotId = head->EquipHeadshotId();
  line.headframeId = head->EquipHeadframeId();
  line.titleId = head->EquipTitleId();
  line.msgType = CT_FriendChannel;
}
// The counterpart of SetSelfAsSender: the partner speaks and the own role is the recipient.
void SetSender(ChatMessage& line, uint64 role, const FriendCacheInfo& info) {
  line.fromRoleId = role;
  line.fromName = info.name;
  line.fromJob = info.roleJob;
  line.fromSkillType = info.skillType;
  line.fromLevel = info.level;
  line.fromTopLevel = info.topLevel;
  line.fromCamp = info.camp;
  line.headshotId = info.headshotId;
  line.headframeId = info.headframeId;
  line.titleId = info.titleId;
  line.toRoleId = Store()->RoleBaseInfo->id();
  line.toName = Store()->RoleBaseInfo->name();
  line.msgType = CT_FriendChannel;
}

// Only chats that have been opened are kept here: the first opening asks the server for all.
void FileIfOpen(uint64 partner, Shared<ChatMessage> line) {
  // Neither message brings a time, so the present one is written as text and read back, like the
  // times in a history.
  SetTime(*line, TimeUtil::GetDate().Format(kTime));
  if (Store()->friendMessageListDic.contains(partner)) File(line);
}

void HandleChatFriendMsgSendRes(Shared<ResChatFriendMsgSend> reply) {
  // A banned sender's words weren't delivered, so no line may be filed for them.
  if (NoteBan(reply->beBanned, reply->beBannedTime)) return;
  auto line = MakeShared<ChatMessage>();
  SetSelfAsSender(*line);
  line->toRoleId = reply->UserId;
  line->toName = Store()->GetFriendName(reply->UserId);
  line->content = reply->Content;
  FileIfOpen(reply->UserId, line);
  if (auto* partner = Store()->FriendInfo()->FriendDic.Find(reply->UserId))
    Tell<UIMsg::Friend_RecentChatList_Add>(*partner);
}

void HandleChatFriendMsgTrap(Shared<TrapChatFriendMsg> trap) {
  // A message from somebody outside the friends' dictionary is dropped, without a line or an
  // unread count.
  auto* found = Store()->FriendInfo()->FriendDic.Find(trap->UserId);
  if (!found) return;
  // A copy of the pointer, so the partner can still be used should the dictionary change while
  // listeners run.
  auto partner = *found;
  auto line = MakeShared<ChatMessage>();
  SetSender(*line, trap->UserId, *partner);
  line->content = trap->Content;
  // Counts whether or not the chat is kept here; HandleChatOfflineMsgConfirm sets it back to 0.
  partner->unreadMsgCount++;
  FileIfOpen(trap->UserId, line);
  Tell<UIMsg::Friend_RecentChatList_Add>(partner);
  Tell<UIMsg::Friend_Redpoint>();
}

// The partner of a chat, out of the lists or of the row that was clicked.
Shared<FriendCacheInfo> PartnerOf(uint64 role) {
  if (auto known = Store()->FriendInfo()->GetCachInfoById(role)) return known;
  // The clicked row counts only if it shows the role asked for, as another may have been clicked
  // before the reply came.
  auto row = PlayerInfoItem::selectPlayer;
  return row && row->friendInfo && row->friendInfo->roleId == role ? row->friendInfo : nullptr;
}

void HandleChatFriendMsgListGetRes(Shared<ResChatFriendMsgListGet> reply) {
  auto& role = *Store()->RoleBaseInfo;
  auto partner = PartnerOf(reply->roleId);
  if (!partner) return;
  // The index creates the entry even for an empty history, and from then on FileIfOpen keeps this
  // partner's lines. Clearing avoids doubles when the history comes again.
  Store()->friendMessageListDic[reply->roleId].clear();
  // From the back, as with the channels.
  for (auto said = reply->FriendMsg.rbegin(); said != reply->FriendMsg.rend(); ++said) {
    auto line = MakeShared<ChatMessage>();
    // The sender's id decides the direction: the own id makes the partner the recipient, any other
    // makes the partner the sender.
    if (said->FROMUID == role.id()) {
      SetSelfAsSender(*line);
      line->fromJob = Store()->RoleJobId();
      line->fromSkillType = role.skill_type();
      line->toRoleId = reply->roleId;
      line->toName = partner->name;
    } else {
      SetSender(*line, said->FROMUID, *partner);
    }
    line->content = said->CONTENT;
    SetTime(*line, said->CRTIME);
    Store()->AddMessageToList(line);
  }
  // Told after the loop, so the chat opens with its full list.
  Tell<UIMsg::Chat_Player_Select>(reply->roleId);
}

void HandleChatOfflineMsgConfirm(Shared<ResChatOfflineMsgConfirm> reply) {
  // Both messages below go out even if the partner isn't among the friends.
  if (auto* info = Store()->FriendInfo()->FriendDic.Find(reply->be_uid)) (*info)->unreadMsgCount = 0;
  Tell<UIMsg::Chat_Player_Msg_Confirm>(reply->be_uid);
  Tell<UIMsg::Friend_Redpoint>();
}

// ---- The chat screen

// Messages that come as texts, as all of this module does.
template <class T>
Shared<T> ReadText(const CNetRecvMsg& msg) {
  // Null when the body can't be parsed, so each caller tests the result before using it.
  auto message = MakeShared<T>();
  return FromJson(msg.Msg_Body1, *message) ? message : nullptr;
}
void HandleRecvChatMsgRes(const CNetRecvMsg& msg) {
  if (auto reply = ReadText<RecvMsgRes>(msg)) Store()->RecvChatMsg(reply);
}
void HandleChatSysMsgTrap(const CNetRecvMsg& msg) {
  if (auto trap = ReadText<SendSysMsgTrap>(msg)) Store()->RecvChatSysMsg(trap);
}
// Tells the outcome in every case: false after a refusal or an unreadable text, true once the
// found role's id is set for the private chat. Its row is marked Anyway so that refusals get here.
void HandleRoleSearchRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  auto reply = msg.nRetCode == 0 ? ReadText<SearchRoleRes>(msg) : nullptr;
  if (reply) ChatManager::Instance()->lPrivateRoleID = reply->role_id();
  Tell<MsgConst::Msg_ChatRoleSearch>(static_cast<bool>(reply));
}

void TellDone() { Tip("GM指令发送成功"); }
void HandleRecvGmCommandRes(Shared<GmCmdExeRes> reply) {
  Console::Info(reply->err_desc());
  // Commands that begin with 7 close the chat screen and show no tip; the others, "17" among them,
  // just report success.
  if (!reply->gm_cmd().starts_with("7")) return TellDone();
  if (auto screen = GameUIRoots::Get<ChatScreen>()) screen->OnCloseBtnClick();
}
// The reply's body isn't read; its arrival is enough.
void HandleDone(const CNetRecvMsg&) { TellDone(); }

}  // namespace

// Rows with Into name handlers that take a parsed reply; those with By get the raw message,
// because they read its text themselves or need nothing from it.
std::span<const Handler> ChatHandlers() {
  static constexpr Handler handlers[] = {
      {CT_Chat, CC_ChatWorldMsgSendRes, Into<HandleBannedMsgRes>},
      {CT_Chat, CC_ChatGuildMsgSendRes, Into<HandleBannedMsgRes>},
      {CT_Chat, CC_ChatCampMsgSendRes, Into<HandleBannedMsgRes>},
      {CT_Chat, CC_ChatWorldMsgTrap, Into<HandleChatWorldMsgTrap>},
      {CT_Chat, CC_ChatGuildMsgTrap, Into<HandleChatGuildMsgTrap>},
      {CT_Chat, CC_ChatCampMsgTrap, Into<HandleChatCampMsgTrap>, Silent},
      {CT_Chat, CC_ChatMsgListGetRes, Into<HandleChatMsgListGetRes>, Silent},
      {CT_Chat, CC_ChatFriendMsgSendRes, Into<HandleChatFriendMsgSendRes>},
      {CT_Chat, CC_ChatFriendMsgTrap, Into<HandleChatFriendMsgTrap>},
      {CT_Chat, CC_ChatFriendMsgListGetRes, Into<HandleChatFriendMsgListGetRes>},
      {CT_Chat, CC_ChatFriendOfflineMsgCheckRes, Into<HandleChatOfflineMsgConfirm>},

      {CT_Chat, CC_RecvMsgRes, By<HandleRecvChatMsgRes>},
      {CT_Chat, CC_SendSysMsgTrap, By<HandleChatSysMsgTrap>},
      {CT_Chat, CC_SearchRoleRes, By<HandleRoleSearchRes>, Anyway},
      {CT_GmCmd, CC_GmCmdExeRes, Into<HandleRecvGmCommandRes>},
      {CT_GmCmd, CC_GmCmdSystemNoticeTrap, Into<&NetDataMgr::HandleSystemNoticeTrap>},
      {CT_GmCmd, CC_GmResetDailyMissionRes, By<HandleDone>},
      {CT_GmCmd, CC_GmCompleteDailyMissionRes, By<HandleDone>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
