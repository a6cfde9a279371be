#pragma once
#include "features/friends/ConverseItem.h"

// A chat line that invites into a room: a click joins it, for 15 minutes.
class InviteConverseInfo final : public ConverseInfo {
 public:
  InviteConverseInfo(Handle<ConverseItem> item, const std::string& sendTime) : ConverseInfo(item) {}
  void SetConverseContext(const std::string& context) override { NOT_SHOWN; }
};
