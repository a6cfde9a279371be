#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

class Label;

// The channels of the chat screen. The social screen has others: those of the server.
enum class ChannelType : int32 { All, World, Union, Private, Team, TeamSys, Max };

struct ChatMessageType {
  ChannelType channelType{};
  std::string msgContent;
  std::string senderName;
  uint64 senderRoleID = 0;
  std::string sendTime;  // "20:15"
  uint32 msgType = 0;    // of a system message: which
  std::vector<std::string> lstParam = {};
};

// What the chat screen shows, which no button opens: players talk in features/friends/chat. Nothing of it reaches the
// server.
class ChatManager {
 public:
  using List = std::vector<Shared<ChatMessageType>>;

  static Ptr<ChatManager> Instance();
  static void Clear();  // forgets everything said

  List& GetMessageList(ChannelType channel);
  std::string SendChatMessage(const ChatMessageType& message);  // what to tell the player: empty when it went out
  void UpdateList(const ChatMessageType& message);
  void UpdateSysMsg(ChatMessageType message);

  static void OpenPrivateChat(const std::string& name);
  static void SendChatCOGMsg(uint64 roomID, int32 instanceID);  // invites everybody into a room
  static void SendChatChaosMsg(uint64 roomID);
  static void SendChatGuildDanceMsg(uint64 roomID);
  static void ClickContent(Handle<Label> label);  // follows the link in a line

  uint64 lPrivateRoleID = 0;  // whom the private chat is with; 0: nobody
  std::string sPrivateRoleName;
  static inline int32 isOpen = 0;       // so many views show it
  static inline bool bChatNew = false;  // something came while the screen was closed

  void Msg_RoleSearch(bool isFound);

 private:
  List lists_[static_cast<size_t>(ChannelType::Max)], none_;
};
