/*
 * Turns the replies about accounts and servers into changes of ProxyUser, AccountSystem and the
 * store, and tells waiting pages how it went. Most handlers check the return code or the result
 * themselves, because a refusal also needs an event or a text. On success the data is written
 * first and the event raised after, so listeners find it in place; logout is the exception and
 * raises its event before clearing. ShowRefusal picks the text for registration, login and the
 * server list.
 */
#include "net/receive/Themes.h"

#include <algorithm>

#include "account/AccountLogin.h"
#include "account/AccountSystem.h"
#include "account/LoginScreen.h"
#include "account/PlatformInteraction.h"
#include "account/ProxyUser.h"
#include "account/QevCollectClient.h"
#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "data/Language.h"
#include "engine/files/Preferences.h"
#include "net/NetDataMgr.h"
#include "net/receive/Common.h"
#include "net/receive/Into.h"
#include "net/records/Login.h"
#include "net/records/ServerTimeRes.h"
#include "net/send/Login.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"
#include "ui/UISuspendTextMgr.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// Does the same as Tell, but takes the event as an ordinary argument instead of a template
// argument.
void Raise(MsgConst event, Boxed data = {}) { MessageDispatcher<MsgConst>::SendMessage(event, 0, std::move(data)); }

// ---- Refusals

std::string GetErrText(int32 code) {
  static constexpr std::pair<int32, const char*> keys[] = {
      {502701, "uiLoginSubDesc_13"}, {502702, "uiLoginSubDesc_14"},   {-173005, "uiLoginSubDesc_10"},
      {-173004, "uiLoginSubDesc_9"}, {-166002, "uiLoginSubDesc_6"},   {-16601, "uiLoginSubDesc_5"},
      {-1, "uiLoginSubDesc_7"},      {-173007, "uiPasswordTooEarly"}, {-173008, "uiTooManyAccounts"},
  };
  for (auto& [known, key] : keys)
    if (known == code) return GetUIText(key);
  // An empty text means the code is unknown, and ShowRefusal then looks for another one.
  return "";
}

// Where the player says who it is; a known account logs in without that page.
template <class Reply>
void ShowRefusal(const Reply& reply, const char* otherwise = nullptr) {
  // Texts are tried in order: the one for the code, the server's errMsg, then the key in
  // otherwise, which needs an open login page. So 502701 shows uiLoginSubDesc_13 whatever errMsg
  // says, while an unlisted code with an empty errMsg falls to otherwise. The silent code skips
  // that last step, and without a reply nothing is shown.
  constexpr int32 kSilent = -173006;
  auto page = GameUIRoots::Get<AccountLogin>();
  std::string text = reply ? GetErrText(reply->result) : "";
  if (text.empty() && reply) text = reply->errMsg;
  if (text.empty() && page && otherwise && reply && reply->result != kSilent) text = GetUIText(otherwise);
  if (text.empty()) return;
  if (page) return page->ShowTip(text);
  UISuspendTextMgr::PushCommonTipText(text, false);
}

// ---- The account

void SendLoginEvent(const char* name) {
  SDKEvent event;
  // Reads the account from ProxyUser, so callers must set the ID before they send the event.
  event.accountId = ProxyUser::Instance()->AccountID();
  event.loginWay = NameOf(LoginPanel::currentLoginWay);
  PlatformInteraction::Instance()->SendGameEvent(name, event);
}

void HandleAccountRegisterRes(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgDataJson<RecRegAccount>();
  // An empty account name counts as a failure even when the return code is 0.
  if (msg.nRetCode != 0 || !reply || reply->Account.empty()) {
    Raise(MsgConst::Msg_SyncLoginRoleInfoToSrv, Fail);  // as when no reply comes
    return ShowRefusal(reply);
  }
  auto user = ProxyUser::Instance();
  user->SetAccountID(reply->Account);
  user->SetAccountName(reply->AccountName);
  user->SetAccountPassword(reply->Password);
  user->AddHistoryAccount(reply->AccountName, reply->Password);
  QevCollectClient::RegistAccout(reply->Account);
  SendLoginEvent("complete_registration");
}

void HandleLoginSyncRoleInfoToSrvRes(const CNetRecvMsg& msg) {
  auto user = ProxyUser::Instance();
  // Called before the reply is judged, so the login attempt ends on a refusal as well.
  user->OnLoginEnd();
  auto reply = CClientSendMessage::ReadLogin(msg);
  // Success is judged by the result in the body, not by nRetCode. No account data is touched until
  // this check has passed.
  if (!reply || reply->result != 0) return ShowRefusal(reply, "uiLoginSubDesc_11");
  GameAppStateManager::Instance()->EnableCheckLoginElseWhere(true);
  QevPlayerPrefs::Instance()->SetString(ProxyUser::LastLoginWayPrefsKey(), NameOf(LoginPanel::currentLoginWay));
  CClientSendMessage::SendSeveralListReq(reply->AccountId);
  CClientSendMessage::SendAnnouncementReq();

  user->SetAccountID(reply->AccountId);
  // A failed save shows a dialog, but the login goes on.
  if (!Preferences::Save()) GameUIRoots::ShowDefDialog(GetUIText("NoticeDiskFull"));  // a guest has no other key
  user->mRoles = reply;
  user->CharacterInfoLst = reply->CharacterInfoLst;
  user->SessionKey = reply->SessionKey;
  user->autoGen = reply->autoGen;
  user->SetAppleGameCenterPlayerID(reply->appleGameCenterPlayerId);
  // A first registration sends two events, complete_registration and then complete_login; later
  // logins send just the second.
  if (reply->firstRegistration) SendLoginEvent("complete_registration");
  SendLoginEvent("complete_login");
  AppGlobal::SetHaveAccountLogin(true);
}

void HandleAccoutLogoutRes(const CNetRecvMsg& msg) {
  // Raised for refusals too, with the return code as data, so that listeners can tell the outcomes
  // apart. The cached player data is cleared only on code 0.
  Raise(MsgConst::Msg_ServerLoginOut, msg.nRetCode);
  if (msg.nRetCode != 0) return;
  AppGlobal::SetHaveAccountLogin(false);
  auto store = Store();
  store->ClearFashionInfo();
  store->ClearHeadIconInfo();
  store->ClearOldOnesInfo();
  store->ClearOldCacheRoleInfo();
}

void HandleRoleListRes(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgDataJson<RecGetRoleList>();
  // On failure the list of characters already held stays as it was.
  if (msg.nRetCode != 0 || !reply) {
    Console::Warning("The server gives no list of roles");
    return Raise(MsgConst::Msg_ServerRoleListEcho, Fail);
  }
  ProxyUser::Instance()->CharacterInfoLst = reply->CharacterInfoLst;
  Raise(MsgConst::Msg_ServerRoleListEcho, OK);
}

void HandleLoginElsewhereTrap(const CNetRecvMsg&) { Raise(MsgConst::Msg_AccLoginElseWhere); }

// ---- Servers

void HandleServerListRes(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgDataJson<RecServerList>();
  if (msg.nRetCode != 0 || !reply) {
    ShowRefusal(reply);
    return Raise(MsgConst::Msg_ServerList, Fail);
  }
  auto& list = AccountSystem::Instance()->ServerList;
  // Emptied first, or a second reply would append to the old servers. A failed reply returns
  // earlier and keeps the old list.
  list.clear();
  for (auto& server : reply->serverList) list.push_back(MakeShared<::ServerInfo>(server));
  // The list is kept in the opposite order to the reply: servers 1, 2, 3 are stored as 3, 2, 1.
  std::ranges::reverse(list);
  Raise(MsgConst::Msg_ServerList, OK);
  // Comes after the list is filled, and is skipped when the login screen or its panel isn't there.
  if (auto screen = GameUIRoots::Get<LoginScreen>(); screen && screen->loginPanel)
    screen->loginPanel->UpdateLastLoginServerInfo();
}

void HandleSelectServerRes(const CNetRecvMsg& msg) {
  auto reply = msg.nRetCode == 0 ? msg.GetMsgDataJson<RecEnterServer>() : nullptr;
  // An event without data means failure. One with data may still be a refusal, so listeners have
  // to look at approveLogin.
  if (!reply) return Raise(MsgConst::Msg_SelectServer);
  if (reply->approveLogin) {
    // Token and server id are stored together, only on approval and before the event goes out.
    // Otherwise both keep their former values.
    ProxyUser::Instance()->Token = reply->logintoken;
    ProxyUser::Instance()->EnterServerId = AccountSystem::Instance()->ChoseServer()->id;
  }
  Raise(MsgConst::Msg_SelectServer, reply);
}

void HandleCancelQueueRes(const CNetRecvMsg& msg) {
  // Nothing is done here on success.
  if (msg.nRetCode != 0) Tip("PushTipServerException");
}

void HandleSyncServertimeRes(const CNetRecvMsg& msg) {
  Store()->HandleSyncServertimeRes(msg.GetMsgDataJson<ServerTimeRes>());
}

}  // namespace

std::span<const Handler> LoginHandlers() {
  // A reply is matched by type and code together, so the login-elsewhere notice and the server
  // time each have two entries that share one handler.
  static constexpr Handler handlers[] = {
      {CT_Account, CC_AccountRegisterRes, By<HandleAccountRegisterRes>, Anyway},
      {CT_Account, CC_LoginAccountRes, By<HandleLoginSyncRoleInfoToSrvRes>, Anyway},
      {CT_Account, CC_AccountLogoutRes, By<HandleAccoutLogoutRes>, Anyway},
      {CT_Account, CC_AccountChangePwdRes, Told<Nothing>, Silent},
      {CT_Account, CC_AccountChangeNameRes, Told<Nothing>, Silent},
      {CT_Account, CC_BindAppleGameCenterPlayerIdRes, Told<Nothing>, Silent},
      {CT_Account, CC_GetRoleListRes, By<HandleRoleListRes>, Anyway},
      {CT_Account, CC_AccountLoginAnotherDevice, By<HandleLoginElsewhereTrap>, Anyway},
      {CT_Login, CC_LoginLoginElsewhereTrap, By<HandleLoginElsewhereTrap>, Anyway},
      {CT_Login, CC_badwordsTestRes, Told<Nothing>, Silent},

      {CT_Account, CC_ServerListRes, By<HandleServerListRes>, Anyway},
      {CT_Account, CC_SelectServerRes, By<HandleSelectServerRes>, Anyway},
      {CT_Account, CC_CancelQueueRes, By<HandleCancelQueueRes>, Anyway},
      {CT_System, CC_SyncPvRes, Told<Nothing>, Silent},
      {CT_System, CS_SyncServerTimeRes, By<HandleSyncServertimeRes>, Anyway},
      {CT_Account, CS_SyncServerTimeRes, By<HandleSyncServertimeRes>, Anyway},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
