/*
 * Keeps the chat's lines by channel in memory and decides whether what the player writes may go
 * out. A written message passes the checks of its channel in SendChatMessage, is handed to
 * CClientSendMessage and then filed by UpdateList; a system message first gets its text and link
 * from UpdateSysMsg and ends in UpdateList too. UpdateList tells open views through
 * Msg_ChatMsgRecv, and they read the lists back through GetMessageList. The partner of a private
 * chat, lPrivateRoleID with sPrivateRoleName, is shared with the chat screen and the role search.
 */
#include "features/guild/chat/ChatManager.h"

#include "com/com_role.pb.h"
#include "com/com_social.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/common/Parsing.h"
#include "core/common/Typed.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "engine/ui/Label.h"
#include "features/friends/FriendNetInfo.h"
#include "features/guild/chat/ChatScreen.h"
#include "lang/Statics.h"
#include "net/NetDataMgr.h"
#include "net/send/GMCommands.h"
#include "net/send/GodChallenge.h"
#include "net/send/Unsent.h"
#include "ui/GameUIRoots.h"

using enum ChannelType;
static constexpr size_t kMostLines = 100;
static constexpr int32 kWorldLevel = 20;  // of the role, to talk to everybody

static std::unique_ptr<ChatManager>& Current() { return Global<std::unique_ptr<ChatManager>>(); }
// Looks the manager up when the message comes, so the listener holds no pointer to a manager that
// Clear has dropped.
static void HearRoleSearch(const Message<MsgConst>& message) {
  ChatManager::Instance()->Msg_RoleSearch(message.data.Or(false));
}

Ptr<ChatManager> ChatManager::Instance() {
  if (!Current()) {
    Current() = std::make_unique<ChatManager>();
    MessageDispatcher<MsgConst>::AddListener(MsgConst::Msg_ChatRoleSearch, On<&HearRoleSearch>());
  }
  return Current().get();
}
// The next Instance() builds an empty manager. isOpen and bChatNew are static and outlive this.
void ChatManager::Clear() { Current() = nullptr; }

ChatManager::List& ChatManager::GetMessageList(ChannelType channel) {
  if (channel >= All && channel < Max) return lists_[static_cast<size_t>(channel)];
  Console::Error("There is no such chat channel");
  none_.clear();
  return none_;
}

// ---- What is said

std::string ChatManager::SendChatMessage(const ChatMessageType& message) {
  auto text = [](const char* key) { return GetUIText(key); };
  // Commands leave before the channel checks and enter no list: "#abc" is sent as "abc".
  if (message.msgContent.starts_with("#")) {
    CClientSendMessage::SendGMCommandReq(message.msgContent.substr(1));
    return "";
  }
  auto store = Store();
  switch (message.channelType) {
    case World:
      if (store->RoleBaseInfo->level() < kWorldLevel)
        return GetUIText("UIChatLevelNotEnough", {std::to_string(kWorldLevel)});
      break;
    case Team: break;
    case Union:
      if (!store->RoleSocialInfo->guild_id()) return text("UIChatNoGuild");
      break;
    case Private:
      if (!lPrivateRoleID) return text("UIChatNoPrivateChatTarget");
      break;
    case TeamSys: return text("UIChatCantSendMsgHere");
    default: Console::Error("There is no such chat channel"); return "";
  }
  CClientSendMessage::SendChatMsgReq(message, lPrivateRoleID);
  UpdateList(message);
  return "";
}

void ChatManager::UpdateList(const ChatMessageType& message) {
  if (Store()->FriendInfo()->IsInBlackList(message.senderRoleID)) return;
  const ChannelType channel = message.channelType;
  // One shared copy of the line serves both its channel's list and the list of all channels. At
  // 101 lines the oldest goes.
  auto add = [line = MakeShared<ChatMessageType>(message)](List& list) {
    list.push_back(line);
    if (list.size() > kMostLines) list.erase(list.begin());
  };
  // All is refused as a channel to send on, since it only gathers the lines of the others; those
  // of a team stay out of it.
  if (channel > All && channel < Max) {
    add(GetMessageList(channel));
    if (channel != Team) add(GetMessageList(All));
  } else {
    Console::Error("There is no such chat channel");
  }
  if (isOpen > 0) MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ChatMsgRecv, 0, channel);
  if (channel != Team && !GameUIRoots::Get<ChatScreen>()) bChatNew = true;
}

// The text belongs to the kind; its link carries the parameters.
void ChatManager::UpdateSysMsg(ChatMessageType message) {
  static const Map<uint32, size_t> parameters = {{1, 2}, {2, 1}, {3, 1}};
  // The number is how many parameters the link needs; further ones are ignored. Kind 1 with "77"
  // and "3" gives the link "1_77_3", which ClickContent takes apart again.
  if (auto* needed = parameters.Find(message.msgType)) {
    if (message.lstParam.size() < *needed) return Console::Error("A system message of the chat lacks parameters");
    std::string link = std::to_string(message.msgType);
    for (size_t i = 0; i < *needed; i++) link += "_" + message.lstParam[i];
    const std::string key = DataManager::Instance()->GetChatCfgLanguageByID(message.msgType);
    message.msgContent =
        "[u]" + GetUIText(key, {CommonUtil::Typed(message.senderName)}) + "[/u][url=" + link + "][/url]";
  } else {
    Console::Error("There is no system message " + std::to_string(message.msgType));
  }
  UpdateList(message);
}

// ---- Invitations into rooms stay on this side, like all of this chat

static void Invite(uint32 kind, const std::vector<uint64>& parameters) {
  CClientSendMessage::SendChatSysMsgReq(kind, parameters);
  Console::Info("An invitation of kind " + std::to_string(kind));
}
void ChatManager::SendChatCOGMsg(uint64 room, int32 instance) { Invite(1, {room, static_cast<uint64>(instance)}); }
void ChatManager::SendChatChaosMsg(uint64 room) { Invite(2, {room}); }
void ChatManager::SendChatGuildDanceMsg(uint64 room) { Invite(3, {room}); }

void ChatManager::ClickContent(Handle<Label> label) {
  const std::string& text = label->Text();
  const size_t start = text.find("[url="), end = text.find("][/url]");
  if (start == std::string::npos || end == std::string::npos || end < start + 5) return;
  // Only links of kind 1 are followed: "1_77_3" joins room 77 with instance 3. Links of other
  // kinds, and numbers that can't be parsed, do nothing.
  auto parts = Split(text.substr(start + 5, end - start - 5), '_');
  if (parts.size() < 3 || parts[0] != "1") return;
  auto room = ParseNumber<uint64>(parts[1]);
  auto instance = ParseNumber<int32>(parts[2]);
  if (!room || !instance) return;
  CClientSendMessage::SendCOGJoin(*room, *instance);
  GameUIRoots::Close<ChatScreen>();
}

// ---- Private chats

void ChatManager::OpenPrivateChat(const std::string& name) {
  Instance()->sPrivateRoleName = name;
  // Fetches the screen anew when it runs, because it may be called after the screen was opened
  // rather than at once.
  auto choose = [] {
    if (auto screen = GameUIRoots::Get<ChatScreen>()) screen->ChangeChannelToPrivate();
  };
  if (GameUIRoots::Get<ChatScreen>()) return choose();
  GameUIRoots::Open<ChatScreen>({.post = choose});
}

void ChatManager::Msg_RoleSearch(bool isFound) {
  // Without a partner SendChatMessage refuses private messages. A search that succeeds leaves the
  // id as it is.
  if (!isFound) lPrivateRoleID = 0;
  if (auto screen = GameUIRoots::Get<ChatScreen>()) screen->UpdateRoleSearchInfo();
}
