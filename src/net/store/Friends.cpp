/*
 * Keeps the lists of friends, applicants, recommendations, strangers and team invitations up to
 * date from server messages. A handler changes its list first and then refreshes the friend screen
 * if that is open; for several kinds of news a closed screen gets a mark instead. Friends and
 * blacklisted roles share mFriendInfoList and differ by is_black, so code that walks the list has
 * to check that flag. Invitations are announced by message, not through the screen.
 */
#include "com/com_social.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "cs/cs_friend.pb.h"
#include "cs/cs_role.pb.h"
#include "engine/scene/Time.h"
#include "features/friends/FriendScreen.h"
#include "features/guide/GuideTypes.h"
#include "net/NetDataMgr.h"
#include "net/store/Parts.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;
using Proto::Com::FriendInfo;
using Infos = std::vector<Shared<FriendInfo>>;

namespace {

Handle<FriendScreen> Page() { return GameUIRoots::Get<FriendScreen>(); }

// Returns the shared entry itself, not a copy, so flags set on it change the list; null when the
// role isn't there.
Shared<FriendInfo> In(const Infos& infos, uint64 role) {
  auto found = std::ranges::find_if(infos, [&](auto& info) { return info->role_id() == role; });
  return found == infos.end() ? nullptr : *found;
}
void Remove(Infos& infos, uint64 role) {
  std::erase_if(infos, [&](auto& info) { return info->role_id() == role; });
}

// Those who are online come first, the strongest before the others.
void SortFriends(Infos& infos) {
  // Compares online state, then combat power, then level, all descending. An online friend with
  // 100 stands before an offline one with 900. Equal ones keep their order.
  std::ranges::stable_sort(infos, std::greater(), [](auto& info) {
    return std::tuple(!info->offline_flag(), info->fighting_force(), info->level());
  });
}

}  // namespace

// ---- The friends of the friend screen. Nothing of this comes from the present server

void NetDataMgr::HandleFriendGetListRes(Shared<FriendGetListRes> reply) {
  mFriendInfoList = PartsOf(reply, reply->mutable_friend_infos());
  FriendPowerReciveTime = reply->receive_times();
  SortFriends(mFriendInfoList);
  if (auto screen = Page()) screen->Update();
  // Has to follow the new list, because it looks there for friends who can still get stamina.
  CheckIfCanSendEnergy();
}

void NetDataMgr::HandleFriendInfosTrap(Shared<FriendFriendInfosTrap> trap) {
  const bool isOpen = static_cast<bool>(Page());
  for (auto& info : PartsOf(trap, trap->mutable_infos())) {
    if (auto known = In(mFriendInfoList, info->role_id())) {
      // Name and job are saved because the assignment below overwrites the whole entry; they are
      // put back afterwards.
      const std::string name = known->role_name();
      const int32 job = known->job_id();
      *known = *info;
      known->set_role_name(name);
      known->set_job_id(job);
      // By now this is the flag just received: 1 means a gift waits to be taken. An open screen
      // shows it by itself, so a mark is set just for a closed one.
      if (!isOpen && known->receive_flag() == 1) FriendScreen::SetNew(FriendScreen::S_BFirendPowerHaveNew, true);
    } else {
      mFriendInfoList.push_back(info);
      if (!isOpen) FriendScreen::SetNew(FriendScreen::S_BFirendListHaveNew, true);
    }
  }
  // Combat power or online state may have changed and new entries stand at the end, so the list is
  // sorted again before the screen reads it.
  SortFriends(mFriendInfoList);
  if (auto screen = Page()) {
    screen->UpdateFriendInfoList();
    screen->UpdateFriendPowerList();
  }
  CheckIfCanSendEnergy();
}

void NetDataMgr::HandleFriendRemoveRes(Shared<FriendRemoveRes> reply) {
  for (uint64 role : reply->object_id()) Remove(mFriendInfoList, role);
  if (auto screen = Page()) {
    screen->UpdateFriendInfoList();
    // The removed role may have been a blacklisted one, since both views draw on the same list.
    screen->UpdateFriendBlackList();
  }
}
void NetDataMgr::HandleFriendAddToBlackRes(Shared<FriendAddToBlackRes> reply) {
  // A known friend stays in the list and gets the flag; an unknown role is added as it came.
  for (auto& info : PartsOf(reply, reply->mutable_infos())) {
    if (auto known = In(mFriendInfoList, info->role_id()))
      known->set_is_black(true);
    else
      mFriendInfoList.push_back(info);
  }
  auto screen = Page();
  if (!screen) return FriendScreen::SetNew(FriendScreen::S_BFirendBlackHaveNew, true);
  screen->UpdateFriendInfoList();
  screen->UpdateFriendBlackList();
}

void NetDataMgr::HandleFriendGetRecommendListRes(Shared<FriendGetRecommendListRes> reply) {
  FriendRecommendList = PartsOf(reply, reply->mutable_recommend_list());
  if (auto screen = Page()) screen->ShowFriendRecommendList();
}
void NetDataMgr::DeleteFriendFromRecommendList(uint64 playerId) {
  Remove(FriendRecommendList, playerId);
  if (auto screen = Page()) screen->ShowFriendRecommendList();
}

// ---- Who would like to be one

void NetDataMgr::HandleFriendApplyTrap(Shared<FriendApplyTrap> trap) {
  FriendApplyInfoList = PartsOf(trap, trap->mutable_applier_infos());
  if (auto screen = Page()) screen->UpdateFriendApplyList();
}
void NetDataMgr::HandleFriendReplyRes(Shared<FriendReplyRes> reply) {
  for (uint64 role : reply->object_ids()) Remove(FriendApplyInfoList, role);
  if (auto screen = Page()) screen->UpdateFriendApplyList();
}
void NetDataMgr::HandleFriendApplierInfosTrap(Shared<FriendApplierInfosTrap> trap) {
  const Infos infos = PartsOf(trap, trap->mutable_infos());
  // Earlier entries of the same roles go first, so a renewed application replaces the old one and
  // moves to the end: 7, 9 and a new 7 give 9, 7.
  for (auto& info : infos) Remove(FriendApplyInfoList, info->role_id());
  FriendApplyInfoList.insert(FriendApplyInfoList.end(), infos.begin(), infos.end());
  if (auto screen = Page())
    screen->UpdateFriendApplyList();
  else
    FriendScreen::SetNew(FriendScreen::S_BFirendApplyHaveNew, true);
}

// ---- Gifts of stamina

void NetDataMgr::HandleFriendSendPowerRes(Shared<FriendSendPowerRes> reply) {
  for (uint64 role : reply->object_id())
    if (auto info = In(mFriendInfoList, role)) info->set_send_flag(true);
  if (auto screen = Page()) screen->UpdateFriendInfoList();
}
void NetDataMgr::HandleFriendReceivePowerRes(Shared<FriendReceivePowerRes> reply) {
  constexpr int32 kTaken = 2;
  // Counts every id in the reply, also one that isn't in the friend list.
  FriendPowerReciveTime += reply->object_id_size();
  for (uint64 role : reply->object_id())
    if (auto info = In(mFriendInfoList, role)) info->set_receive_flag(kTaken);
  if (auto screen = Page()) {
    screen->UpdateFriendInfoList();
    screen->UpdateFriendPowerList();
  }
}
void NetDataMgr::CheckIfCanSendEnergy() {
  // The guide event fires when at least one friend can still be sent stamina.
  if (!OnClickFriendOneKeySend().empty()) TriggerGuideEvent(GuideStartType::GuideStartType_Energy, "");
}
// Sends nothing itself: it collects the friends who aren't blacklisted and haven't been sent a
// gift yet.
std::vector<uint64> NetDataMgr::OnClickFriendOneKeySend() {
  std::vector<uint64> ids;
  for (auto& info : mFriendInfoList)
    if (!info->is_black() && !info->send_flag()) ids.push_back(info->role_id());
  return ids;
}
std::vector<uint64> NetDataMgr::OnClickFriendOneKeyGet() {
  std::vector<uint64> ids;
  for (auto& info : mFriendInfoList)
    if (!info->is_black() && info->receive_flag() == 1) ids.push_back(info->role_id());
  return ids;
}

// ---- Strangers and invitations

void NetDataMgr::HandleGetStrangerList(Shared<RoleGetStrangerListRes> reply) {
  StrangerInfoList = PartsOf(reply, reply->mutable_stranger_infos());
}

static void TellInvites() { MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_ReceiveInvite, 0); }

void NetDataMgr::DeleteInvite(const InviteMsgItem& item) {
  // An invitation has no id of its own here, so type, team and time together identify it.
  auto found = std::ranges::find_if(InviteMessages, [&](auto& invite) {
    return invite.type == item.type && invite.teamid == item.teamid && invite.time == item.time;
  });
  // Erasing end() isn't allowed, so a missing invitation is skipped; listeners are told all the
  // same.
  if (found != InviteMessages.end()) InviteMessages.erase(found);
  TellInvites();
}
void NetDataMgr::DeleteTimeoutInvite() {
  // At time 100 an invitation from 39 goes and one from 40 stays. Listeners hear of it just when
  // something was removed.
  const float oldest = static_cast<float>(Time::time) - 60;
  if (std::erase_if(InviteMessages, [=](auto& invite) { return invite.time < oldest; }) > 0) TellInvites();
}
