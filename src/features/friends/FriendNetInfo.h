#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "lang/Lang.h"

// What is known of a player in one of the lists.
struct FriendCacheInfo {
  uint64 roleId = 0;
  int32 roleJob = 0, skillType = 0, level = 0, topLevel = 0;
  std::string name;
  bool isOnline = false;
  std::string offLineTime;  // "2021-11-01 17:08:08"
  int32 fightForce = 0, camp = 0;
  int32 unreadMsgCount = 0;
  int32 headshotId = 0, headframeId = 0, titleId = 0;
};

// Friends, who would like to be one, and who is blocked.
class FriendNetInfo {
 public:
  using List = std::vector<Shared<FriendCacheInfo>>;
  Map<uint64, Shared<FriendCacheInfo>> FriendDic;  // by role
  List FriendApplyList;                            // oldest first
  List FriendBlackList, RecentChatList;
  List FriendAddList;  // whom the player has asked

  bool IfHaveUnreadMsg() const {
    return std::ranges::any_of(FriendDic, [](auto& entry) { return entry.value->unreadMsgCount > 0; });
  }
  bool IsInFriendDic(uint64 role) const { return FriendDic.contains(role); }
  bool IsInBlackList(uint64 role) const { return static_cast<bool>(In(FriendBlackList, role)); }
  Shared<FriendCacheInfo> GetFromFriendAddList(uint64 role) const { return In(FriendAddList, role); }
  Shared<FriendCacheInfo> GetCachInfoById(uint64 role) const {
    if (auto* found = FriendDic.Find(role)) return *found;
    auto recent = In(RecentChatList, role);
    return recent ? recent : In(FriendBlackList, role);
  }

 private:
  static Shared<FriendCacheInfo> In(const List& list, uint64 role) {
    auto found = std::ranges::find_if(list, [&](auto& info) { return info->roleId == role; });
    return found == list.end() ? nullptr : *found;
  }
};
