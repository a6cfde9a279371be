#pragma once
#include <string>
#include <vector>

#include "lang/Lang.h"

struct FriendInfoTemp;
struct ResFriendAddListGet;
struct ResFriendAgreeAll;
struct ResFriendApplyListGet;
struct ResFriendBlackList;
struct ResFriendBlackListAdd;
struct ResFriendBlackListRemove;
struct ResFriendDelete;
struct ResFriendDisAgree;
struct ResFriendList;
struct ResFriendRecentChatListGet;
struct TrapFriendApply;
struct TrapFriendApplyAgree;
struct TrapFriendOffline;
struct TrapFriendOnline;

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

  static Shared<FriendCacheInfo> Of(const FriendInfoTemp& info);
  int32 CompareTo(const FriendCacheInfo& other) const;  // below 0: it stands before the other
};
using FriendCacheInfos = std::vector<Shared<FriendCacheInfo>>;
FriendCacheInfos FriendsOf(const std::vector<FriendInfoTemp>& infos);

// Friends, who would like to be one, and who is blocked.
class FriendNetInfo {
 public:
  using List = FriendCacheInfos;
  Map<uint64, Shared<FriendCacheInfo>> FriendDic;  // by role
  List FriendApplyList;                            // oldest first
  List FriendBlackList, RecentChatList;
  List FriendAddList;  // whom the player has asked

  int32 FriendMaxCount();
  int32 RecentChatMaxCount();
  int32 BlackListMaxCount();

  List GetFriendInfoList() const;  // who has written first, then who is online
  bool IfHaveUnreadMsg() const;
  bool IsInFriendDic(uint64 role) const { return FriendDic.contains(role); }
  bool IsInBlackList(uint64 role) const { return static_cast<bool>(In(FriendBlackList, role)); }
  Shared<FriendCacheInfo> GetFromFriendApplyList(uint64 role) const { return In(FriendApplyList, role); }
  Shared<FriendCacheInfo> GetFromFriendAddList(uint64 role) const { return In(FriendAddList, role); }
  Shared<FriendCacheInfo> GetCachInfoById(uint64 role) const;

  void AddToFriendAddList(Shared<FriendCacheInfo> info) { FriendAddList.push_back(info); }
  void RemoveFromFriendAddList(uint64 role) { Take(FriendAddList, role); }
  void RemoveFromFriendApplyList(uint64 role) { Take(FriendApplyList, role); }
  void RemoveFromFriendDic(uint64 role) { FriendDic.erase(role); }

  void AskForBlackList();
  void Block(Shared<FriendCacheInfo> info);  // lists him at once, whatever the server will say

  void HandleFriendListGetRes(Shared<ResFriendList> reply);
  void HandleFriendApplyListGetRes(Shared<ResFriendApplyListGet> reply);
  void HandleFriendApplyTrap(Shared<TrapFriendApply> trap);
  void HandleFriendRecentChatListGet(Shared<ResFriendRecentChatListGet> reply);
  void HandleFriendApplyPassedRes(Shared<TrapFriendApplyAgree> trap);
  void HandleFriendAgreeAllRes(Shared<ResFriendAgreeAll> reply);  // greets each new friend
  void HandleFriendDisagreeRes(Shared<ResFriendDisAgree> reply);
  void HandleFriendBlackListGetRes(Shared<ResFriendBlackList> reply);
  void HandleFriendBlackListAddRes(Shared<ResFriendBlackListAdd> reply);
  void HandleFriendBlackListRemoveRes(Shared<ResFriendBlackListRemove> reply);
  void HandleFriendAddListGetRes(Shared<ResFriendAddListGet> reply);
  void HandleFriendDeleteRes(Shared<ResFriendDelete> reply);
  void HandleFriendOnlineTrap(Shared<TrapFriendOnline> trap);
  void HandleFriendOfflineTrap(Shared<TrapFriendOffline> trap);

 private:
  static Shared<FriendCacheInfo> In(const List& list, uint64 role);
  static Shared<FriendCacheInfo> Take(List& list, uint64 role);             // the first; absent when there is none
  List blockedSince_;                                                       // the black list was asked for
  int32 friendMaxCount = 0, recentChatMaxCount = 0, blackListMaxCount = 0;  // 0: not read yet
};
