#pragma once
#include "features/friends/chat/ConverseItem.h"

// A chat line that invites into a room: a click joins it, for 15 minutes.
class InviteConverseInfo final : public ConverseInfo {
 public:
  InviteConverseInfo(Handle<ConverseItem> item, const std::string& sendTime);
  void SetConverseContext(const std::string& context) override;

  struct Invitation {
    uint64 sender = 0;
    std::string roomName, roomPassword;
    int32 playMode = 0;  // a MultiplayerType
    int32 maxNum = 2;
    int32 fightForceLimit = 0;
    int64 sendTime = 0;  // ticks; 0: nobody knows
  };

 private:
  Invitation invitation_;
};
