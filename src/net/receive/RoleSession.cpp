// From the chosen role into the game and out again.
#include "account/AccountSystem.h"
#include "account/LoginScreen.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/TimeUtil.h"
#include "core/ex/Parse.h"
#include "core/keys/SignValueConst.h"
#include "cs/cs_announcement.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "data/data_function_open.pb.h"
#include "net/GatewayServer.h"
#include "net/NetDataMgr.h"
#include "net/NetManager.h"
#include "net/receive/Common.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"
#include "net/records/CustomerService.h"
#include "net/records/Login.h"
#include "net/send/Activities.h"
#include "net/send/Common.h"
#include "net/send/Draws.h"
#include "net/send/Fashions.h"
#include "net/send/HeadIcons.h"
#include "net/send/InstanceRank.h"
#include "net/send/Login.h"
#include "net/send/Quests.h"
#include "net/send/Roles.h"
#include "net/send/Skills.h"
#include "net/send/SoulCores.h"
#include "net/send/TeamBattle.h"
#include "net/send/TopTree.h"
#include "net/send/Trials.h"
#include "net/send/Versus.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;
using Bus = MessageDispatcher<MsgConst>;

namespace CHandleRecveMsg {
namespace {

// Takes the event as an ordinary argument, unlike the Tell<event> of the neighbouring files, and
// sends with 0 as the second argument. Without data the listener receives an empty box.
void Tell(MsgConst event, Boxed data = {}) { Bus::SendMessage(event, 0, std::move(data)); }

// "ok", or a dialog and the other text.
template <MsgConst event>
void HandleEcho(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  // The explicit std::string fixes the type inside the box, which the listener has to name when it
  // unpacks it.
  Tell(event, std::string(msg.nRetCode == 0 ? OK : Fail));
}
template <MsgConst event>
void HandleBattleLogin(const CNetRecvMsg& msg) {
  // Shows no dialog and answers a failure with MinusOne instead of Fail, so a listener written for
  // HandleEcho would not recognise it.
  Tell(event, std::string(msg.nRetCode == 0 ? OK : MinusOne));
}

// ---- The logic server

void HandleEnterRes(const CNetRecvMsg& msg) {
  // A null reply stands for both failures, a refusal and a body that can't be read.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<EnterRes>() : nullptr;
  if (!reply) {
    CommonNetErrorTips(msg);
    // The event carries a number, and 0 is kept for success. A refusal with code 7 is told as 7,
    // but code 0 with an unreadable body is told as -1, or it would pass for a success.
    return Tell(MsgConst::Msg_ServerLoginEnterEcho, msg.nRetCode ? msg.nRetCode : -1);
  }
  // Reply and clock are set before the event, so that its listeners can already use both. The
  // server counts in seconds and TimeUtil in milliseconds: 1700000000 becomes 1700000000000.
  Store()->enterRes = reply;
  TimeUtil::Initialize(reply->serv_time_secs() * 1000);
  Tell(MsgConst::Msg_ServerLoginEnterEcho, 0);
}

void HandleLogoutRes(const CNetRecvMsg& msg) {
  // A refused logout is passed over in silence: there is neither a dialog nor an event.
  if (msg.nRetCode == 0) Tell(MsgConst::Msg_Logout, std::string("0"));
}

// Nothing has to be done for a tick, and the empty body also keeps a refused one from raising a
// dialog. It serves the rows of both CT_System and CT_Account.
void HandleTickRes(const CNetRecvMsg&) {}

void HandleRoleGetRoleListRes(const CNetRecvMsg& msg) {
  // After a failure the store keeps the list it had, and the event says Fail, so a listener must
  // not take the stored list for a new one.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<GetRoleLoginListRes>() : nullptr;
  if (reply)
    Store()->roleLoginListRes = reply;
  else
    CommonNetErrorTips(msg);
  Tell(MsgConst::Msg_ServerRoleListEcho, std::string(reply ? OK : Fail));
}

void HandleRoleDeleteRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode != 0) return CommonNetErrorTips(msg);
  // This event means success only, since a refusal has ended at the dialog above. It goes out with
  // -1 where Tell would put 0.
  Bus::SendMessage(MsgConst::Msg_ServerRoleDeleteEcho, -1);
}

// ---- A new role

void OnFirstLogin() {
  // Runs as the callback that RoleCreatAndLogin hands to the login request, not when the role is
  // created.
  ProxyUser::Instance()->init_deviceid_withtimeid();
  QevCollectClient::UpdateGuideStep(GuideStepCollect::Guide_RoleCreate);
}

// Lists a new role until the server sends its next list.
void AddLocalRole(const RecRoleCreat& created) {
  // Without a chosen job the entry would be incomplete, so none is added.
  if (!AppGlobal::ChooseCreatRoleJob) return;
  AccountCharacterInfo role;
  role.Name = created.name;
  // A uid that is no number becomes 0 here, though HandleRoleCreatRes has already turned such
  // replies away.
  role.UserID = ParseNumber<uint64>(created.uid).value_or(0);
  role.ServerID = role.RegServerID = AppGlobal::LastLoginServerId;
  role.CharacterLevel = 1;
  role.Job = AppGlobal::ChooseCreatRoleJob;
  ProxyUser::Instance()->CharacterInfoLst.push_back(role);
}

// A new role enters the game at once, unless the download is still running. In that case it is
// only listed, and the login panel takes over; no login is requested and no creation event is sent
// from here.
void RoleCreatAndLogin(const RecRoleCreat& created) {
  auto platform = PlatformInteraction::Instance();
  if (!platform->IsVuvuruDownloadFinished()) {
    AddLocalRole(created);
    auto screen = GameUIRoots::Get<LoginScreen>();
    if (!screen || !screen->loginPanel) return;
    // Comes after AddLocalRole, so that the refreshed selection can show the new role. If the
    // panel is already gone, the role stays in the list all the same.
    screen->loginPanel->RefreshSelectRole();
    return screen->loginPanel->CreateButNeedDownLoad();
  }
  Console::Info("The new role " + created.uid + " enters");
  CClientSendMessage::SendRoleLoginReq(created.uid, On<&OnFirstLogin>());
  auto event = SDKEvent::OfRole();
  // Id and name come from the reply, because the login has only just been requested and the role
  // is not in the game yet.
  event.roleId = created.uid;
  event.roleName = created.name;
  event.roleVipLevel = "1";
  platform->SendGameEvent("create_role", event);
  // Level 1 is treated as a rise from 0 to 1, so functions that are open from the beginning are
  // counted too.
  for (auto& function : DataManager::Instance()->GetUnlockFunctionsByRoleLevel({0, 1}))
    QevCollectClient::FunctionUnlock(1, function->function_id(), 1);
}

void HandleRoleCreatRes(const CNetRecvMsg& msg) {
  // Success needs three things: code 0, a readable body and a numeric uid. If one is missing, id
  // is empty and the role does not log in.
  auto reply = msg.nRetCode == 0 ? msg.GetMsgDataJson<RecRoleCreat>() : nullptr;
  auto id = reply ? ParseNumber<uint64>(reply->uid) : std::nullopt;
  // The name may be taken by this very role, when the first answer was lost.
  if (msg.nRetCode == Proto::CS::EC_USERDuplicateRoleName)
    GatewayServer::Reach(On<&CClientSendMessage::SendGetRoleListReq>());
  // A duplicate name passes through here as well, so the player sees the message while the role
  // list is being fetched again.
  if (!id) return CommonNetErrorTipsEx(msg);
  // The account learns the role before RoleCreatAndLogin sends the login request for it.
  AccountSystem::Instance()->SetRoleId(*id);
  QevCollectClient::LoginRole(reply->uid);
  RoleCreatAndLogin(*reply);
}

void HandleGetPreAccListRes(const CNetRecvMsg& msg) {
  // A refusal leaves the earlier value in place and shows nothing. No event follows either, so
  // readers have to look at the store.
  if (msg.nRetCode == 0) Store()->PreAccountInfo = msg.GetMsgDataJson<GetPreAccountListRes>();
}
void HandleRandomNameRes(const CNetRecvMsg& msg) {
  if (msg.nRetCode == 0) Store()->randomNameRes = msg.GetMsgDataJson<RandomNameRes>();
}

// ---- Into the game

// Each reply fills its part of the store.
void AskForRoleData() {
  using namespace CClientSendMessage;
  auto user = ProxyUser::Instance();
  auto store = Store();
  auto server = AccountSystem::Instance()->ChoseServer();
  const std::string channel = AppGlobal::GetChannelId();
  // When no server is chosen, the request carries "0" instead of failing.
  SendSyncCsvReq(user->AccountID(), user->Token, std::to_string(server ? server->id : 0));
  SendSkillLinkInfoReq();
  SendSkillTreeInfoReq();
  SendSoulcoreBagInfoReq();
  SendInvadeSeasonInfoReq(channel);
  SendTheTrialOfBraveInfoReq();
  SendTeamBattleInstanceStartTimeReq();
  SendTeamBattleSeasonInfoReq(channel);
  SendInstanceRankSeasonInfoReq(channel);
  SendGetEquipHeadIconReq();
  SendDrawCardMarkReq();
  SendTopTreeInfoReq();
  store->IsCollectLimit = false;
  SendFashionInfoGetReq();
  SendTTOBLastSeasonInfoReq(channel);
  // Its answer reaches HandleQuestInfoListRes in Quests.cpp, which then asks for friends, chats
  // and guild. That is why those requests are missing here, and dropping this line would drop them
  // too.
  SendQuestInfoListReq();
  SendSevenDaysStateReq();
}

// The operator hears of players who come back: again on a role's first day, and on some days later.
void CountLogin() {
  using namespace SignValueConst;
  auto store = Store();
  // A sign that is missing or no number counts as 0, which the code below reads as "not yet".
  auto kept = [&](const char* sign) {
    return ParseNumber<int64>(store->GetSignStrValueWithOutClear(sign)).value_or(0);
  };
  auto keep = [](const char* sign, int64 value) {
    CClientSendMessage::SaveRoleSignStrValue(sign, std::to_string(value));
  };
  // Numbers the days by shifted time, so that the day changes at the shifted midnight. With an
  // offset of 3600000 ms and 86400 seconds a day, second 84600 becomes 88200 and belongs to day 1,
  // not day 0.
  auto dayOf = [](int64 seconds) { return (seconds + TimeUtil::TimeOffset / 1000) / TimeUtil::SecondPerDay; };

  // The clock gives milliseconds, the signs hold seconds. The 1 added to the kept count stands for
  // the login now under way.
  const int64 now = TimeUtil::GetDateTime() / 1000, first = kept(FirstLoginTimestamp), times = kept(LoginTimes) + 1;
  // The first day is number 1, not 0: a first login on day 100 and one on day 106 give 7, which
  // matches "d07login". Calendar days count, not spans of 24 hours.
  const int64 day = first ? dayOf(now) - dayOf(first) + 1 : 1;
  if (!first) keep(FirstLoginTimestamp, now);
  // Logins are counted on the first day only, so "2ndlaunch" and "5thlaunch" mean the second and
  // fifth login of that day. On later days the count is not saved.
  if (day == 1) {
    keep(LoginTimes, times);
    if (times == 2 || times == 5) store->PlatformSendGameEvent(times == 2 ? "2ndlaunch" : "5thlaunch", "");
  } else if (dayOf(kept(LastLoginTimestamp)) != dayOf(now)) {
    // Reached at the first login of a later day only. A second login on day 7 finds the same day
    // in LastLoginTimestamp and reports nothing; a first login on day 8 finds no match in this
    // list.
    static constexpr std::pair<int64, const char*> days[] = {
        {2, "d02login"}, {7, "d07login"}, {14, "d14login"}, {30, "d30login"}};
    for (auto& [number, name] : days)
      if (day == number) store->PlatformSendGameEvent(name, "");
  }
  // Has to stay last: the comparison above needs the time of the previous login, and with the new
  // one in place no day would ever look different.
  keep(LastLoginTimestamp, now);
}

void HandleRoleLoginRes(const CNetRecvMsg& msg) {
  NetManager::GetNetProcessLayer(eNetLayerType_GameLogic)->OnRoleLoggedIn();  // however late it comes
  // He may have logged out meanwhile.
  if (!Store()->roleId) return;
  // Looked up before the events below, because on the way to the city the login screen may close,
  // and a later look would take a fresh login for a reconnection.
  const bool isComing = static_cast<bool>(GameUIRoots::Get<LoginScreen>());  // or only the connection was lost
  // Sent with the code before the refusal check, so the listeners of the login hear of a failure
  // too.
  Tell(MsgConst::Msg_ServerRoleLogin, msg.nRetCode);
  if (msg.nRetCode != 0) return CommonNetErrorTips(msg);
  Tell(MsgConst::Msg_GetRoleData);
  Tell(MsgConst::Msg_GoMainCity);
  isComing ? AskForRoleData() : CClientSendMessage::AskQuietly(&AskForRoleData);  // he may be clicking already

  auto platform = PlatformInteraction::Instance();
  auto store = Store();
  QevCollectClient::LoginRole(std::to_string(store->roleId));
  auto event = SDKEvent::OfRole();
  event.accountId = ProxyUser::Instance()->AccountID();
  // A second, sparse event that takes only account, role id and name. The fuller one goes on to
  // receive level, combat power and progress for "enter_game".
  SDKEvent entry;
  entry.accountId = event.accountId;
  entry.roleId = event.roleId;
  entry.roleName = event.roleName;
  platform->SendGameEvent("enter_sevrer", entry);
  event.roleVipLevel = "1";
  event.combat = std::to_string(store->RoleBaseInfo->combat_power());
  // The two numbers are joined as text, not added: world progress 3 and instance progress 12 give
  // "312".
  event.chapterId = std::to_string(store->GetRoleWorldProgress()) + std::to_string(store->GetRoleInstanceProgress());
  platform->SendGameEvent("enter_game", event);
  // A reconnection is no new login; counting it would raise LoginTimes whenever the network drops.
  if (isComing) CountLogin();
}

void HandleRoleLogOutRes(const CNetRecvMsg& msg) {
  // The echo goes out whatever the code is, but the guide data is cleared only when the server has
  // agreed to the logout.
  Tell(MsgConst::Msg_ServerLoginOutEcho);
  if (msg.nRetCode == 0) Store()->ClearQuestGuideInfo();
}

// ---- Gift codes and announcements

void HandleRedeemCodeRes(const CNetRecvMsg& msg) {
  auto reply = msg.nRetCode == 0 ? msg.GetMsgDataJson<RedeemCodeCSRes>() : nullptr;
  // The store is told in each case and shows the outcome by the code; the text is empty after a
  // refusal or an unreadable body.
  Store()->HandleRedeemCodeRes(msg.nRetCode, reply ? reply->content : "");
}

void HandleAnnouncementRes(const CNetRecvMsg& msg) {
  auto reply = msg.nRetCode == 0 ? msg.GetMsgData<GetAnnouncementInfoRes>() : nullptr;
  if (!reply) return CommonNetErrorTips(msg);
  std::vector<Shared<AnnouncementInfo>> list;
  // Each notice is copied into an object of its own, so the list in the store does not depend on
  // the reply staying alive.
  for (auto& notice : reply->announcement_info()) list.push_back(MakeShared<AnnouncementInfo>(notice));
  Store()->HandleAnnouncementGet(std::move(list));
  // The list is stored first, because the panel is told to refresh without being given any data.
  // With the login screen closed, storing it is enough.
  if (auto screen = GameUIRoots::Get<LoginScreen>(); screen && screen->loginPanel)
    screen->loginPanel->RefleshAnnouncement();
}

}  // namespace

std::span<const Handler> RoleSessionHandlers() {
  // Mind the near twins: CC_RoleCreateRes under CT_Role only echoes the result, while
  // CC_RoleCreatRes under CT_Account starts the login of the new role.
  static constexpr Handler handlers[] = {
      {CT_Login, CC_LoginLoginRes, By<HandleEcho<MsgConst::Msg_ServerLogin>>, Anyway},
      {CT_Login, CC_LoginEnterRes, By<HandleEnterRes>, Anyway},
      {CT_Login, CC_LoginLogoutRes, By<HandleLogoutRes>, Anyway},
      {CT_Login, CC_LoginReloginRes, By<HandleBattleLogin<MsgConst::Msg_BattleSceneReLogin>>, Anyway},
      {CT_Login, CC_LoginLoginBattleServerRes, Told<Nothing>, Silent},
      {CT_System, CC_TickRes, By<HandleTickRes>, Anyway},
      {CT_Account, CC_TickRes, By<HandleTickRes>, Anyway},
      {CT_Role, CC_RoleGetLoginListRes, By<HandleRoleGetRoleListRes>, Anyway},
      {CT_Role, CC_RoleCreateRes, By<HandleEcho<MsgConst::Msg_ServerCreateRoleEcho>>, Anyway},
      {CT_Role, CC_RoleCreateMoreRes, By<HandleEcho<MsgConst::Msg_ServerCreateRoleEcho>>, Anyway},
      {CT_Role, CC_RoleDeleteRes, By<HandleRoleDeleteRes>, Anyway},

      {CT_Account, CC_RoleCreatRes, By<HandleRoleCreatRes>, Anyway},
      {CT_Account, CC_RandomNameRes, By<HandleRandomNameRes>, Anyway},
      {CT_Account, CC_GetPreAccountListRes, By<HandleGetPreAccListRes>, Anyway},
      {CT_Account, CC_RoleLoginRes, By<HandleRoleLoginRes>, Anyway},
      {CT_Account, CC_RoleLogoutRes, By<HandleRoleLogOutRes>, Anyway},
      {CT_Account, CC_DeleteRoleRes, Told<Nothing>, Silent},
      {CT_Account, CC_RoleLoadRes, Told<Nothing>, Silent},
      {CT_CustomerServer, CC_RedeemCodeRes, By<HandleRedeemCodeRes>, Anyway},
      {CT_Announcement, CC_GetAnnouncementInfoRes, By<HandleAnnouncementRes>, Anyway},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
