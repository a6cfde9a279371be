#pragma once
#include "ui/ScreenBase.h"

// Chats and friends.
class SocialScreen : public ScreenBase {
 public:
  static void OpenSocialScreenByType(int32 type) { NOT_SHOWN; }  // 1: friends
};
