/*
 * Lays out the messages about friends: players, lists of them, single ids, and requests by id or
 * search word. Fields ties each member to its key, which is spelt like the member, so renaming a
 * member alone leaves the key as it was. Replies name the fields of WebRecBase before their own;
 * requests have no such base. Many replies are empty types over a shared body, alike in content
 * and told apart by type alone.
 */
#pragma once
#include <string>
#include <vector>

#include "net/records/WebRecBase.h"

// Friends, as the server tells of them.

struct FriendInfoTemp {
  uint64 UserId = 0;
  int32 ServerId = 0;
  std::string UserName;
  int32 ZDL = 0;  // combat power
  int32 UserLv = 0, TopLv = 0;
  bool IsOnLine = false;
  std::string offlineTime;  // "2021-11-01 17:08:08"
  int32 JOB = 0, CampId = 0;
  int32 HeadshotId = 0, HeadframeId = 0, TitleId = 0;

  void Fields(FieldList& f) {
    f("UserId", UserId)("ServerId", ServerId)("UserName", UserName)("ZDL", ZDL)("UserLv", UserLv)("TopLv", TopLv);
    f("IsOnLine", IsOnLine)("offlineTime", offlineTime)("JOB", JOB)("CampId", CampId)("HeadshotId", HeadshotId);
    f("HeadframeId", HeadframeId)("TitleId", TitleId);
  }
};
struct MyFriendInfo {
  // Held as a member and not as a base, so the player's fields sit one level deeper, under
  // FriendInfo, than in the plain lists of players.
  FriendInfoTemp FriendInfo;
  int32 IsQueue = 0;
  int32 OfflineNum = 0;  // lines that wait to be read
  void Fields(FieldList& f) { f("FriendInfo", FriendInfo)("IsQueue", IsQueue)("OfflineNum", OfflineNum); }
};

struct ResFriendList : WebRecBase {
  std::vector<MyFriendInfo> FriendList;
  void Fields(FieldList& f) {
    // A type's own Fields hides the base's, so without this call the base's fields would be left
    // out.
    WebRecBase::Fields(f);
    f("FriendList", FriendList);
  }
};
// Lists of players; each has a type of its own, since each reply is taken by another function.
struct FriendListReply : WebRecBase {
  std::vector<FriendInfoTemp> FriendList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("FriendList", FriendList);
  }
};
struct ResFriendApplyListGet : FriendListReply {};
struct ResFriendRecommendListGet : FriendListReply {};
struct ResFriendBlackList : FriendListReply {};
struct ResFriendAddListGet : FriendListReply {};
struct ResFriendSearch : WebRecBase {
  // A list under the key that holds a single player in FriendTrap.
  std::vector<FriendInfoTemp> FriendInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("FriendInfo", FriendInfo);
  }
};
struct ResFriendRecentChatListGet : WebRecBase {
  std::vector<FriendInfoTemp> chatInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("chatInfo", chatInfo);
  }
};

// One player: who applies, or has accepted.
struct FriendTrap : WebRecBase {
  FriendInfoTemp FriendInfo;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("FriendInfo", FriendInfo);
  }
};
struct TrapFriendApply : FriendTrap {};
struct TrapFriendApplyAgree : FriendTrap {};

struct FriendIdReply : WebRecBase {
  uint64 UserId = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("UserId", UserId);
  }
};
struct ResFriendDelete : FriendIdReply {};
struct ResFriendBlackListAdd : FriendIdReply {};
struct ResFriendBlackListRemove : FriendIdReply {};

struct FriendIdsReply : WebRecBase {
  // One text for several ids, under the key that is a number in FriendIdReply; it has to be split
  // at the commas before an id can be compared.
  std::string UserId;  // "5,12"
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("UserId", UserId);
  }
};
struct ResFriendApplyAll : FriendIdsReply {};
struct ResFriendAgreeAll : FriendIdsReply {};

struct ResFriendDisAgree : WebRecBase {
  std::vector<uint64> Ids;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("Ids", Ids);
  }
};

struct TrapFriendOnline : WebRecBase {
  uint64 roleId = 0;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("roleId", roleId);
  }
};
// Being derived, it also converts to TrapFriendOnline: code that takes the base by reference
// accepts it too, so the exact type must decide which of the two came.
struct TrapFriendOffline : TrapFriendOnline {};

// ---- Requests

struct ReqFriendSearch {
  std::string key_word;
  void Fields(FieldList& f) { f("key_word", key_word); }
};
struct ReqFriendIds {
  std::string be_uids;  // "5,12"
  void Fields(FieldList& f) { f("be_uids", be_uids); }
};
struct ReqFriendDisAgree {
  std::vector<uint64> Ids;
  void Fields(FieldList& f) { f("Ids", Ids); }
};
struct ReqFriendDelete {
  uint64 TargetUserId = 0;
  void Fields(FieldList& f) { f("TargetUserId", TargetUserId); }
};
struct ReqFriendBlackList {
  uint64 UserId = 0;
  void Fields(FieldList& f) { f("UserId", UserId); }
};
