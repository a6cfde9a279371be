/*
 * Takes replies and traps about friends, applications, the black list, recent chats and head
 * icons. The stored lists, FriendNetInfo and HeadIconInfo, are changed first; then events tell the
 * screens, which can read the new state, and a tip tells the player. Players found by search or
 * recommended aren't stored here but travel inside the event. A request for several players can
 * succeed for some of them, so its handlers go by the names in the reply and not by the return
 * code alone.
 */
#include "net/records/Friends.h"
#include "audio/SoundManager.h"
#include "audio/UISoundID.h"
#include "core/UIMsg.h"
#include "core/common/Parsing.h"
#include "core/common/Typed.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_friend.pb.h"
#include "cs/cs_head_icon.pb.h"
#include "cs/cs_role.pb.h"
#include "features/friends/FriendNetInfo.h"
#include "features/friends/HeadIconInfo.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/send/Social.h"
#include "ui/SmallWords.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

Shared<FriendNetInfo> Friends() { return Store()->FriendInfo(); }

// The server may know neither job nor last visit of a player.
template <class Reply>
Shared<Reply> ReadPlayers(const CNetRecvMsg& msg) {
  // The message is const and may be read by others, so the text is mended in a copy.
  CNetRecvMsg whole = msg;
  // Works on the raw text before it is parsed and matches to the letter: "JOB":null becomes
  // "JOB":1001, while a space after the colon would leave the null in place.
  whole.Msg_Body1 = Replace(whole.Msg_Body1, R"("JOB":null)", R"("JOB":1001)");
  whole.Msg_Body1 = Replace(whole.Msg_Body1, R"("offlineTime":null)", R"("offlineTime":"2021-11-01 17:08:08")");
  return whole.GetMsgDataJson<Reply>();
}
void HandleFriendSearchRes(const CNetRecvMsg& msg) {
  // A reply that can't be read sends no event, so the search screen keeps what it shows.
  if (auto reply = ReadPlayers<ResFriendSearch>(msg)) Tell<UIMsg::Friend_Search>(FriendsOf(reply->FriendInfo));
}
void HandleFriendRecommendListGetRes(const CNetRecvMsg& msg) {
  if (auto reply = ReadPlayers<ResFriendRecommendListGet>(msg))
    Tell<UIMsg::Friend_RecommendList_LoadSuccess>(FriendsOf(reply->FriendList));
}
void HandleFriendAddListGetRes(const CNetRecvMsg& msg) {
  auto reply = ReadPlayers<ResFriendAddListGet>(msg);
  if (!reply) return;
  Friends()->HandleFriendAddListGetRes(reply);
  Tell<UIMsg::Friend_AddList_Add>();
}

// ---- Friendship

// Replies to a request for several players name those with whom it has succeeded, whatever the rest says.
std::vector<uint64> RolesOf(const FriendIdsReply& reply) {
  // Parts that are no number are skipped: "12,x,15" gives 12 and 15. One bad part must not hide
  // the others' success.
  std::vector<uint64> roles;
  for (auto& part : Split(reply.UserId, ','))
    if (auto role = ParseNumber<uint64>(part)) roles.push_back(*role);
  return roles;
}
void HandleFriendApplyAllRes(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgDataJson<ResFriendApplyAll>();
  const auto roles = reply ? RolesOf(*reply) : std::vector<uint64>();
  // No readable name means that nobody was asked. With code 0 the dialog then shows the text of
  // EC_Unknown.
  if (roles.empty()) return CommonNetErrorTips(msg);
  for (uint64 role : roles) {
    // Whoever is on the list already keeps his full entry and isn't added twice.
    if (Friends()->GetFromFriendAddList(role)) continue;
    // Only the id is known so far. The entry stands in until the list requested below arrives in
    // HandleFriendAddListGetRes.
    auto info = MakeShared<FriendCacheInfo>();
    info->roleId = role;
    Friends()->AddToFriendAddList(info);
  }
  CClientSendMessage::SendFriendAddListGetReq();  // who they are, and whether they play
  Tip("UISocialScreen_FriendApplySuccess");
  Tell<UIMsg::Friend_AddList_Add>();
  // Success for some and an error for others can come together: the player then gets both the tip
  // and the reason.
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
}

// Moves the accepted from the applicants to the friends. As with applications, a reply that names
// somebody counts as a success, and a code other than 0 adds its dialog at the end.
void HandleFriendAgreeAllRes(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgDataJson<ResFriendAgreeAll>();
  if (!reply || reply->UserId.empty()) return CommonNetErrorTips(msg);
  Friends()->HandleFriendAgreeAllRes(reply);
  Tell<UIMsg::Friend_List_Add>();
  // The player may have applied to the same people himself. This event carries a single role, so
  // "12,15" sends it twice.
  for (uint64 role : RolesOf(*reply)) Tell<UIMsg::Friend_AddList_Reduce>(role);
  Tell<UIMsg::Friend_ApplyList_Reduce>();
  SoundManager::PlayUISound(UISoundID::ShowTxt);
  Tip("UISocialScreen_FriendAddSuccess");
  Tell<UIMsg::Friend_Redpoint>();
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
}
// Refusing an applicant shortens one list only, but the red point may have been there because of
// him.
void HandleFriendDisagreeRes(Shared<ResFriendDisAgree> reply) {
  Friends()->HandleFriendDisagreeRes(reply);
  Tell<UIMsg::Friend_ApplyList_Reduce>();
  Tip("PushTipFriendRefuseSuccess");
  Tell<UIMsg::Friend_Redpoint>();
}

void HandleFriendApplyTrap(Shared<TrapFriendApply> trap) {
  Friends()->HandleFriendApplyTrap(trap);
  Tell<UIMsg::Friend_ApplyList_Add>();
  Tell<UIMsg::Friend_Redpoint>();
}
void HandleFriendApplyAgreeTrap(Shared<TrapFriendApplyAgree> trap) {
  // The new friend goes into the stored data before the events, since Friend_List_Add carries
  // nothing and its listeners have to look there.
  Friends()->HandleFriendApplyPassedRes(trap);
  Tell<UIMsg::Friend_List_Add>();
  // The player's own application is settled, so it leaves the list of those he has asked.
  Tell<UIMsg::Friend_AddList_Reduce>(trap->FriendInfo.UserId);
  Tip("UISocialScreen_FriendAgrees", {CommonUtil::Typed(trap->FriendInfo.UserName)});
}

void HandleFriendDeleteRes(Shared<ResFriendDelete> reply) {
  Friends()->HandleFriendDeleteRes(reply);
  Tell<UIMsg::Friend_List_Reduce>(reply->UserId);
  Tell<UIMsg::Friend_Redpoint>();  // what he had written is nobody's news any more
  Tip("PushTipFriendDeleteSuccess");
}

// ---- Black list and recent chats

void AskForChannels() {  // what the blocked say isn't in them
  for (int32 channel : {1, 2, 3}) CClientSendMessage::SendChatMsgListGet(channel);
}
// One blocked player can be a friend, an applied-to player or both, so the events for all these
// lists go out, whichever he was on.
void HandleFriendBlackListAddRes(Shared<ResFriendBlackListAdd> reply) {
  Friends()->HandleFriendBlackListAddRes(reply);
  Tell<UIMsg::Friend_List_Reduce>(reply->UserId);
  Tell<UIMsg::Friend_BlackList_Add>();
  Tell<UIMsg::Friend_AddList_Reduce>(reply->UserId);
  Tell<UIMsg::Friend_Redpoint>();
  // Asked for only after the black list has changed.
  AskForChannels();
  Tip("PushTipFriendAddBlack");
}
// The profile has put him on the list already.
void RefuseBlackListAdd(const CNetRecvMsg& msg) {
  CommonNetErrorTips(msg);
  // Getting the server's list anew corrects that early entry.
  Friends()->AskForBlackList();
}
void HandleFriendBlackListRemoveRes(Shared<ResFriendBlackListRemove> reply) {
  Friends()->HandleFriendBlackListRemoveRes(reply);
  Tell<UIMsg::Friend_BlackList_Reduce>(reply->UserId);
  // What he says may be shown again, and the channels held by the client lack it.
  AskForChannels();
  Tip("PushTipFriendRemoveBlack");
}
void HandleFriendRecentChatListGetRes(Shared<ResFriendRecentChatListGet> reply) {
  Friends()->HandleFriendRecentChatListGet(reply);
  // The event brings the players of this reply, converted, so listeners needn't search the store
  // for them.
  Tell<UIMsg::Friend_RecentChatList_LoadSuccess>(FriendsOf(reply->chatInfo));
}

// ---- What players show beside their names

void HandleChangeHeadshotRes(Shared<ChangeHeadshotRes> reply) {
  // Worn first, announced second: the event has no data, and whoever hears it reads the new
  // picture from HeadIconInfo. Frames and titles go the same way.
  Store()->HeadIconInfo()->SetEquipHeadshotInfo(reply->get_new_headshot());
  Tell<UIMsg::HeadIcon_ChangeHeadshotSuccess>();
}
void HandleChangeHeadframesRes(Shared<ChangeHeadframesRes> reply) {
  Store()->HeadIconInfo()->SetEquipHeadframeInfo(reply->get_new_headframes());
  Tell<UIMsg::HeadIcon_ChangeHeadframesSuccess>();
}
void HandleChangeTitleRes(Shared<ChangeTitleRes> reply) {
  Store()->HeadIconInfo()->SetEquipTitleInfo(reply->get_new_title(), true);
  Tell<UIMsg::HeadIcon_ChangeTitleSuccess>();
}
// The reply has nothing to read. Removal is announced as a change of title, so listeners need no
// case of their own for it.
void HandleRemoveTitleRes(Shared<RemoveTitleRes>) {
  Store()->HeadIconInfo()->SetDefaultTitle();
  Tell<UIMsg::HeadIcon_ChangeTitleSuccess>();
}

}  // namespace

std::span<const Handler> FriendHandlers() {
  // The rows belong to three modules: friends, the strangers' list of the role module, and head
  // icons. Friends who come online or leave reuse Friend_ListGet, the event of a freshly loaded
  // list.
  static constexpr Handler handlers[] = {
      {CT_Friend, CC_FriendListGetRes,
       Into<&FriendNetInfo::HandleFriendListGetRes, UIMsg::Friend_ListGet, UIMsg::Friend_Redpoint>},
      {CT_Friend, CC_FriendApplyListGetRes,
       Into<&FriendNetInfo::HandleFriendApplyListGetRes, UIMsg::Friend_ApplyList_Reduce, UIMsg::Friend_Redpoint>},
      {CT_Friend, CC_FriendSearchRes, By<HandleFriendSearchRes>},
      {CT_Friend, CC_FriendRecommendListGetRes, By<HandleFriendRecommendListGetRes>},
      {CT_Friend, CC_FriendAddListGetRes, By<HandleFriendAddListGetRes>},
      {CT_Friend, CC_FriendApplyAllRes, By<HandleFriendApplyAllRes>, Anyway},
      {CT_Friend, CC_FriendAgreeAllRes, By<HandleFriendAgreeAllRes>, Anyway},
      {CT_Friend, CC_FriendDisagreeRes, Into<HandleFriendDisagreeRes>},
      {CT_Friend, CC_FriendApplyTrap, Into<HandleFriendApplyTrap>},
      {CT_Friend, CC_FriendApplyAgreeTrap, Into<HandleFriendApplyAgreeTrap>},
      {CT_Friend, CC_FriendDeleteRes, Into<HandleFriendDeleteRes>},
      {CT_Friend, CC_FriendBlackListGetRes,
       Into<&FriendNetInfo::HandleFriendBlackListGetRes, UIMsg::Friend_BlackList_Add>},
      {CT_Friend, CC_FriendBlackListAddRes, Into<HandleFriendBlackListAddRes>, RefuseBlackListAdd},
      {CT_Friend, CC_FriendBlackListRemoveRes, Into<HandleFriendBlackListRemoveRes>},
      {CT_Friend, CC_FriendRecentChatListGetRes, Into<HandleFriendRecentChatListGetRes>},
      {CT_Friend, CC_FriendOnlineTrap, Into<&FriendNetInfo::HandleFriendOnlineTrap, UIMsg::Friend_ListGet>},
      {CT_Friend, CC_FriendOfflineTrap, Into<&FriendNetInfo::HandleFriendOfflineTrap, UIMsg::Friend_ListGet>},
      {CT_Role, CC_RoleGetStrangerListRes, Into<&NetDataMgr::HandleGetStrangerList>},

      {CT_HeadIcon, CC_GetEquipHeadIconRes,
       Into<&HeadIconInfo::HandleGetEquipIconRes, UIMsg::HeadIcon_UpdateNetPlayerInfo>},
      {CT_HeadIcon, CC_OpenHeadIconInfoPanelRes, Into<&HeadIconInfo::HandleOpenHeadIconInfoPanelRes>},
      {CT_HeadIcon, CC_ChangeHeadshotRes, Into<HandleChangeHeadshotRes>},
      {CT_HeadIcon, CC_ChangeHeadframesRes, Into<HandleChangeHeadframesRes>},
      {CT_HeadIcon, CC_ChangeTitleRes, Into<HandleChangeTitleRes>},
      {CT_HeadIcon, CC_RemoveTitleRes, Into<HandleRemoveTitleRes>},
      {CT_HeadIcon, CC_GetHeadIconInfoRes, Into<&HeadIconInfo::HandleNetPlayerGetHeadIconInfo>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
