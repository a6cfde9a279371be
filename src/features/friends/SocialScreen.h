#pragma once
#include "ui/ScreenBase.h"

// Chats, friends and rooms.
class SocialScreen : public ScreenBase {
 public:
  static void OpenSocialScreenByType(int32 type) { NOT_SHOWN; }  // 1: friends
  static void ShowProfile(uint64 roleId) { NOT_SHOWN; }          // over this screen
  void ChatWithFriend(uint64 roleId) { NOT_SHOWN; }  // his row in the list of friends, as if it were clicked
};
