#pragma once
#include <algorithm>
#include <vector>

#include "lang/Lang.h"

// What is known of a player in one of the lists.
struct FriendCacheInfo {
  uint64 roleId = 0;
  int32 unreadMsgCount = 0;
};

// Friends, and who would like to be one.
class FriendNetInfo {
 public:
  Map<uint64, Shared<FriendCacheInfo>> FriendDic;        // by role
  std::vector<Shared<FriendCacheInfo>> FriendApplyList;  // oldest first

  bool IfHaveUnreadMsg() const {
    return std::ranges::any_of(FriendDic, [](auto& entry) { return entry.value->unreadMsgCount > 0; });
  }
};
