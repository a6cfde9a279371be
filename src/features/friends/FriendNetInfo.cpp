/*
 * Keeps the player's social lists in step with the server: friends by role id, applications,
 * players asked, recent chats and blocked players. Each handler takes one reply or notice and
 * edits the lists. Records are shared pointers, and one record may stand in several lists or be
 * held by a row on screen. That is why replies for friends and the black list write into known
 * records instead of replacing them.
 */
#include "features/friends/FriendNetInfo.h"

#include "com/com_role.pb.h"
#include "core/TimeUtil.h"
#include "core/common/Parsing.h"
#include "core/ex/Parse.h"
#include "core/time/DateTime.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "net/NetDataMgr.h"
#include "net/records/Friends.h"
#include "net/send/Social.h"

// ---- A player

Shared<FriendCacheInfo> FriendCacheInfo::Of(const FriendInfoTemp& info) {
  // The initialisers must follow the order of the struct's fields. skillType and unreadMsgCount
  // aren't set here and stay 0.
  return MakeShared<FriendCacheInfo>(FriendCacheInfo{.roleId = info.UserId,
                                                     .roleJob = info.JOB,
                                                     .level = info.UserLv,
                                                     .topLevel = info.TopLv,
                                                     .name = info.UserName,
                                                     .isOnline = info.IsOnLine,
                                                     .offLineTime = info.offlineTime,
                                                     .fightForce = info.ZDL,
                                                     .camp = info.CampId,
                                                     .headshotId = info.HeadshotId,
                                                     .headframeId = info.HeadframeId,
                                                     .titleId = info.TitleId});
}

int32 FriendCacheInfo::CompareTo(const FriendCacheInfo& other) const {
  // False sorts before true, so both conditions are negated. An offline friend with two unread
  // messages gives (false, true, id) and stands before an online one with none, (true, false, id).
  // The role id settles ties, which keeps the order steady between calls.
  auto place = [](const FriendCacheInfo& info) {
    return std::tuple(info.unreadMsgCount <= 0, !info.isOnline, info.roleId);
  };
  return place(*this) < place(other) ? -1 : place(other) < place(*this) ? 1 : 0;
}

FriendCacheInfos FriendsOf(const std::vector<FriendInfoTemp>& infos) {
  FriendCacheInfos list;
  for (auto& info : infos) list.push_back(FriendCacheInfo::Of(info));
  return list;
}

// ---- Looking them up

Shared<FriendCacheInfo> FriendNetInfo::In(const List& list, uint64 role) {
  auto found = std::ranges::find_if(list, [&](auto& info) { return info->roleId == role; });
  return found == list.end() ? nullptr : *found;
}
// Removes the record from the list, but the returned pointer keeps it alive for the caller to put
// elsewhere.
Shared<FriendCacheInfo> FriendNetInfo::Take(List& list, uint64 role) {
  auto found = In(list, role);
  if (found) list.erase(std::ranges::find(list, found));
  return found;
}

// The value is read on first use and kept. As 0 means not read, a setting of 0 would be looked up
// on every call.
static int32 ReadOnce(int32& limit, GlobalType type) {
  if (limit == 0) limit = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(type, ""));
  return limit;
}
int32 FriendNetInfo::FriendMaxCount() { return ReadOnce(friendMaxCount, GlobalType::FriendCountMax); }
int32 FriendNetInfo::RecentChatMaxCount() { return ReadOnce(recentChatMaxCount, GlobalType::RecentChatCountMax); }
int32 FriendNetInfo::BlackListMaxCount() { return ReadOnce(blackListMaxCount, GlobalType::BlackListCountMax); }

// The list is new but its records are the ones in FriendDic, so changing one changes the friend.
FriendNetInfo::List FriendNetInfo::GetFriendInfoList() const {
  List list;
  for (auto& [role, info] : FriendDic) list.push_back(info);
  std::ranges::sort(list, [](auto& a, auto& b) { return a->CompareTo(*b) < 0; });
  return list;
}
bool FriendNetInfo::IfHaveUnreadMsg() const {
  return std::ranges::any_of(FriendDic, [](auto& entry) { return entry.value->unreadMsgCount > 0; });
}
// Friends come first, then recent chats, then the black list. Applicants and players already asked
// aren't searched.
Shared<FriendCacheInfo> FriendNetInfo::GetCachInfoById(uint64 role) const {
  if (auto* found = FriendDic.Find(role)) return *found;
  auto recent = In(RecentChatList, role);
  return recent ? recent : In(FriendBlackList, role);
}

// ---- What the server says

// Whoever shows a friend already sees him change.
void FriendNetInfo::HandleFriendListGetRes(Shared<ResFriendList> reply) {
  // The map is emptied first, so a friend missing from the reply is gone afterwards.
  const auto before = std::exchange(FriendDic, {});
  for (auto& entry : reply->FriendList) {
    auto info = FriendCacheInfo::Of(entry.FriendInfo);
    // This has to come before the copy into the known record, which overwrites every field, the
    // unread count included.
    info->unreadMsgCount = entry.OfflineNum;
    auto known = before.Or(info->roleId);
    if (known) *known = *info;
    FriendDic[info->roleId] = known ? known : info;
  }
}
void FriendNetInfo::HandleFriendApplyListGetRes(Shared<ResFriendApplyListGet> reply) {
  FriendApplyList = FriendsOf(reply->FriendList);
}
void FriendNetInfo::HandleFriendApplyTrap(Shared<TrapFriendApply> trap) {
  FriendApplyList.push_back(FriendCacheInfo::Of(trap->FriendInfo));
}
void FriendNetInfo::HandleFriendRecentChatListGet(Shared<ResFriendRecentChatListGet> reply) {
  RecentChatList = FriendsOf(reply->chatInfo);
}

// For someone who is already a friend nothing changes, so the existing record stays in place.
void FriendNetInfo::HandleFriendApplyPassedRes(Shared<TrapFriendApplyAgree> trap) {
  const uint64 role = trap->FriendInfo.UserId;
  if (IsInFriendDic(role)) return;
  RemoveFromFriendAddList(role);
  FriendDic[role] = FriendCacheInfo::Of(trap->FriendInfo);
}

void FriendNetInfo::HandleFriendAgreeAllRes(Shared<ResFriendAgreeAll> reply) {
  const std::string greeting = GetUIText("Friend_FirstTalk");
  // UserId is a list in text form. With "12,x,15" the middle part gives no number and is skipped,
  // as is an id that isn't among the applicants. Take removes the application even if the player
  // is already a friend; he is then neither added nor greeted again.
  for (auto& part : Split(reply->UserId, ',')) {
    auto role = ParseNumber<uint64>(part);
    auto info = role ? Take(FriendApplyList, *role) : nullptr;
    if (!info || IsInFriendDic(*role)) continue;
    FriendDic[*role] = info;
    CClientSendMessage::SendChatFriendSendMsgReq(*role, greeting, Store()->RoleBaseInfo->name(), info->name);
  }
}
void FriendNetInfo::HandleFriendDisagreeRes(Shared<ResFriendDisAgree> reply) {
  for (uint64 role : reply->Ids) RemoveFromFriendApplyList(role);
}

// From here on blockedSince_ gathers whoever is blocked while the reply is on its way, so it must
// be cleared before asking.
void FriendNetInfo::AskForBlackList() {
  blockedSince_.clear();
  CClientSendMessage::SendFriendBlackListGetReq();
}
void FriendNetInfo::Block(Shared<FriendCacheInfo> info) {
  FriendBlackList.push_back(info);
  // The same record goes into both lists, so the reply to an earlier request can't drop it.
  blockedSince_.push_back(info);
  CClientSendMessage::SendFriendBlackListAddReq(info->roleId);
}
void FriendNetInfo::HandleFriendBlackListGetRes(Shared<ResFriendBlackList> reply) {
  const auto before = std::exchange(FriendBlackList, FriendsOf(reply->FriendList));
  // Bound by reference, so that the fresh record can be swapped for the known one within the list.
  for (auto& info : FriendBlackList)
    if (auto known = In(before, info->roleId)) {
      *known = *info;
      info = known;
    }
  // If the reply names 3 and 5 and 7 was blocked after asking, the list ends as 3, 5, 7. The check
  // keeps out a second entry when the reply already has 7.
  for (auto& info : blockedSince_)  // the server didn't know of them yet
    if (!IsInBlackList(info->roleId)) FriendBlackList.push_back(info);
}
void FriendNetInfo::HandleFriendBlackListAddRes(Shared<ResFriendBlackListAdd> reply) {
  // Looked up before the removal, since FriendDic may be the only place that has the record. A
  // player in none of the lists searched can't be added.
  auto info = GetCachInfoById(reply->UserId);
  RemoveFromFriendDic(reply->UserId);
  // Block may have listed him already.
  if (info && !IsInBlackList(reply->UserId)) FriendBlackList.push_back(info);
}
void FriendNetInfo::HandleFriendBlackListRemoveRes(Shared<ResFriendBlackListRemove> reply) {
  Take(FriendBlackList, reply->UserId);
}

void FriendNetInfo::HandleFriendAddListGetRes(Shared<ResFriendAddListGet> reply) {
  FriendAddList = FriendsOf(reply->FriendList);
}
void FriendNetInfo::HandleFriendDeleteRes(Shared<ResFriendDelete> reply) { RemoveFromFriendDic(reply->UserId); }

void FriendNetInfo::HandleFriendOnlineTrap(Shared<TrapFriendOnline> trap) {
  if (auto* info = FriendDic.Find(trap->roleId)) (*info)->isOnline = true;
}
// The time is taken when the notice is handled, in the same format as the other offline times.
// Notices about anyone but a friend are ignored.
void FriendNetInfo::HandleFriendOfflineTrap(Shared<TrapFriendOffline> trap) {
  auto* info = FriendDic.Find(trap->roleId);
  if (!info) return;
  (*info)->isOnline = false;
  (*info)->offLineTime = TimeUtil::GetTime("yyyy-MM-dd HH:mm:ss");
}
