#pragma once
#include <string>
#include <vector>

#include "ui/UIControlBase.h"

class Grid;
class TeamBattleInviteChannelItem;
class TeamBattleInviteFriendItem;
class Toggle;
enum class UISoundID : int32;
namespace Proto::CS {
enum ChannelType : int;
}
struct CustomRoomProperty;

// The invitations of a room's screen: friends, and channels of the chat. The screen moves it in and out.
class GameInviteControl final : public UIControlBase {
 public:
  struct Options {
    bool withMirrors = false;  // friends who are away can be invited, too: their likeness comes
    bool isForGuild = false;   // its members who are there stand below the channels, and no friends
    std::vector<Proto::CS::ChannelType> channels;
    UISoundID tabSound{};
  };
  void Init(Options options);  // friends are shown first
  void RefreshFriends();       // after members have come or gone; nothing before Init
  bool IsOfUse() const;        // a seat is free, and somebody is listed who could take it
  void ShowFriends(bool on);   // or the channels
  // Its screen moves it out though nobody has asked for that. A copy of its shade stays for a moment: whoever was about
  // to close it himself would leave his room.
  void CloseBefore(Handle<SceneObject> shade, const Action<>& close);

  static bool IsInRoom(const std::string& userName);
  static std::vector<Proto::CS::ChannelType> OpenChannels();          // the world's, and the camp's for who has one
  static std::vector<Proto::CS::ChannelType> AllChannels();           // the guild's, too, for its members
  static void InviteChannel(Proto::CS::ChannelType channel);          // everybody there, into the present room
  static std::string InvitationText(const CustomRoomProperty& room);  // as such a chat line has it

  Handle<Toggle> toggleFriend, toggleChannel;
  Handle<TeamBattleInviteFriendItem> itemFriend;
  Handle<TeamBattleInviteChannelItem> itemChannel;
  Handle<Grid> gridFriend, gridChannel;
  void Fields(FieldList& f) override;

 private:
  void OnToggle(bool friends);
  Options options_;
  std::vector<Handle<TeamBattleInviteFriendItem>> friends_;  // rows, for the next list again
  bool isInit_ = false;
};
