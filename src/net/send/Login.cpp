/*
 * Sends what leads from an account to a role in the game: login and registration, the choice of a
 * server, then roles and checks of the tables and version. Requests with GatewayProcessLayer() go
 * by that layer, the others by Ask's default, and a change of language takes both. A registration
 * goes on into a login, and a login may first wait for a logout, whose continuation lies in the
 * global AfterLogout. Store()->roleId tells whether a role is in the game, which changes how some
 * requests behave. The last section speaks protobuf messages instead of plain records.
 */
#include "net/send/Login.h"

#include "account/AccountSystem.h"
#include "account/Identity.h"
#include "account/ProxyUser.h"
#include "app/AppGlobal.h"
#include "app/GameCommon.h"
#include "core/MsgConst.h"
#include "core/QevPlayerPrefs.h"
#include "cs/cs_announcement.pb.h"
#include "cs/cs_csv_yunYing.pb.h"
#include "cs/cs_customer_server.pb.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "data/DataManager.h"
#include "lang/Statics.h"
#include "net/CNetRecvMsg.h"
#include "net/NetDataMgr.h"
#include "net/records/CustomerService.h"
#include "net/records/Login.h"
#include "net/records/LoginRequests.h"
#include "net/records/ServerControl.h"
#include "net/send/Common.h"
#include "quenra/base/dispatch/msg.pb.h"
#include "ui/UINetWaitting.h"

using namespace Proto::CS;

namespace {

// Reduces a reply to its return code. Refusals get through as well as successes, so answered must
// look at the code itself.
CClientSendMessage::ReplyWait ForCode(Action<int32> answered) {
  return CClientSendMessage::TellTimeout(MsgConst::Msg_SyncLoginRoleInfoToSrv).Then([answered](const CNetRecvMsg& msg) {
    answered(msg.nRetCode);
  });
}

// Holds what follows a logout. There is a single place for it, so a second logout replaces what
// the first one was to start.
struct AfterLogout {
  Action<int32> goOn;
};

// "phone-number" when a login by phone has to name its number.
std::string PhoneNumber(const ProxyUser& user) {
  // A number is wanted only if the white list is switched on, the login goes by the SDK, and it is
  // one by phone.
  if (!user.ServerControl->SwitchControl.WhiteListLogin || !ProxyUser::UseSDKLogin() || user.ThirdLoginType != "phone")
    return "";
  auto parts = Split(user.ThirdId, '-');
  // Exactly two parts are accepted: "49-1234" gives "1234", while "1234" or "49-12-34" gives an
  // empty string.
  return parts.size() == 2 ? parts[1] : "";
}

}  // namespace

// ---- The account

void CClientSendMessage::SendLoginAccountReq(const std::string& password, const std::string& accountName,
                                             const std::string& account, SocketLoginType type,
                                             const std::string& thirdAcc, LoggedIn loggedIn) {
  ReqAccountLogin request;
  request.account = account;
  request.accountName = accountName;
  request.type = NameOf(type);
  request.thirdAcc = thirdAcc;
  request.phone = PhoneNumber(*ProxyUser::Instance());
  Console::Info("Login as " + request.type);
  request.password = password;  // not for the log

  // The caller hears of both ends. He gets nullptr when no reply comes, and also when ReadLogin
  // can't read one, so loggedIn must test its argument.
  const ReplyWait wait = TellTimeout(MsgConst::Msg_ServerLogin)
                             .Then([loggedIn](const CNetRecvMsg& msg) { loggedIn(ReadLogin(msg)); })
                             .OrElse([loggedIn] { loggedIn(nullptr); });
  // Everything is captured by value, because this may run long after the function has returned.
  // The logout's return code is ignored: the login follows even a refused one.
  auto send = [=](int32) { Ask(GatewayProcessLayer(), CT_Account, CC_LoginAccountReq, request, wait); };
  if (!AppGlobal::HaveAccountLogin()) return send(0);
  // The logout may stay without a reply.
  UINetWaitting::WaitResponse(CT_Account, CC_LoginAccountRes, commonTimeOut, wait.timeOut, true);
  // The wait for the login's reply has begun already, with its own timeout. So a silent logout
  // ends as a failed login instead of leaving the caller without word.
  SendAccountLogOutReq(send);
}

Shared<RecAccountRoleList> CClientSendMessage::ReadLogin(const CNetRecvMsg& msg) {
  constexpr int32 kNoAccount = -1;  // a reply that claims success without one
  auto reply = msg.GetMsgDataJson<RecAccountRoleList>();
  // A result of 0 without an account id becomes -1, so that a caller who looks only at the result
  // doesn't take it for a success. An unreadable reply stays nullptr.
  if (reply && reply->result == 0 && reply->AccountId.empty()) reply->result = kNoAccount;
  return reply;
}

void CClientSendMessage::SendAccountRegisterReq(const std::string& accountName, const std::string& password,
                                                int32 isYouke, LoggedIn loggedIn) {
  ReqAccountRegist request;
  request.accountName = accountName;
  request.password = password;
  request.isYouke = isYouke;
  // Goes on into the login with the account and password that the server sent back, not with those
  // typed in. loggedIn hears only of that login: a refused registration, or a reply without an
  // account, doesn't reach it.
  auto logIn = [loggedIn](const CNetRecvMsg& msg) {
    auto reply = msg.nRetCode == 0 ? msg.GetMsgDataJson<RecRegAccount>() : nullptr;
    if (reply && !reply->Account.empty())
      SendLoginAccountReq(reply->Password, "", reply->Account, SocketLoginType::account, "", loggedIn);
  };
  Ask(GatewayProcessLayer(), CT_Account, CC_AccountRegisterReq, request,
      TellTimeout(MsgConst::Msg_SyncLoginRoleInfoToSrv).Then(logIn));
}

// A login that still waits for an earlier logout is no longer wanted.
void CClientSendMessage::SendAccountLogOutReq(Action<int32> answered) {
  // The continuation is stored before asking, so that it is there when the reply comes.
  Global<AfterLogout>().goOn = std::move(answered);
  // The place is emptied before the continuation runs, which may therefore store a new one for
  // another logout.
  Ask(GatewayProcessLayer(), CT_Account, CC_AccountLogoutReq, "",
      ForCode([](int32 rc) { std::exchange(Global<AfterLogout>().goOn, nullptr)(rc); }));
  // The last way of logging in is forgotten at once, whatever the server will answer.
  QevPlayerPrefs::Instance()->SetString(ProxyUser::LastLoginWayPrefsKey(), "");
}

void CClientSendMessage::SendChangeAccountPasswordReq(const ReqChangePassword& request, Action<int32> answered) {
  // The password is copied, because request is a reference that may be gone when the reply comes.
  auto keep = [answered, password = request.pwd](int32 rc) {
    // The kept password and the history change only when the server has agreed; after a refusal
    // the old ones still hold.
    if (rc == 0) {
      auto user = ProxyUser::Instance();
      user->SetAccountPassword(password);
      user->SetHistoryAccountPass(user->AccountName(), password);
      // The way back after a lost link needs a token that fits.
      if (Store()->roleId != 0) SendEnterServerReq(AccountSystem::Instance()->ChoseServer()->id);
    }
    // Comes last, so the caller finds the user's data up to date.
    answered(rc);
  };
  // Takes just the password from the caller's request. The role is filled in from the store.
  Ask(GatewayProcessLayer(), CT_Account, CC_AccountChangePwdReq, ReqChangePassword{request.pwd, Store()->roleId},
      ForCode(keep));
}

void CClientSendMessage::SendSwitchLanguage() {
  const ReqSwitchLanguage request{NameOf(AppGlobal::WordsLanguage)};
  // Both the default connection and the gateway are told, as each is asked separately.
  Ask(CT_System, CC_SwitchLanguageReq, request, Quietly());
  Ask(GatewayProcessLayer(), CT_System, CC_SwitchLanguageReq, request, Quietly());
}

void CClientSendMessage::SendRedeemCodeReq(const std::string& code) {
  RedeemCodeCSReq request;
  request.cdkey = code;
  // Text that isn't a number becomes 0.
  request.idg = ParseNumber<int32>(GameCommon::IDG).value_or(0);
  request.deviceid = CommonUtil::GetReallyDeviceId();
  request.uid = Store()->roleId;
  Ask(CT_CustomerServer, CC_RedeemCode, request);
}

void CClientSendMessage::SendChangeAccountNameReq(const ReqChangeName& request, Action<int32> answered) {
  auto keep = [answered, name = request.accountName](int32 rc) {
    if (rc == 0) {
      auto user = ProxyUser::Instance();
      // The old entry must go first, while AccountName() still gives the old name. Then the new
      // name is set and joins the history with the unchanged password.
      user->ClearHistoryAccount(user->AccountName());
      user->SetAccountName(name);
      user->AddHistoryAccount(name, user->AccountPassword());
    }
    answered(rc);
  };
  Ask(GatewayProcessLayer(), CT_Account, CC_AccountChangeNameReq, request, ForCode(keep));
}

void CClientSendMessage::BindAppleGameCenterPlayerId(const ReqBindAppleGC& request, Action<> success,
                                                     Action<int32> failed) {
  auto keep = [=, id = request.playerId](int32 rc) {
    // Exactly one of the two callbacks runs for a reply, and the id is kept only after a success.
    if (rc != 0) return failed(rc);
    ProxyUser::Instance()->SetAppleGameCenterPlayerID(id);
    success();
  };
  Ask(GatewayProcessLayer(), CT_Account, CC_BindAppleGameCenterPlayerIdReq, request, ForCode(keep));
}

// ---- Servers

void CClientSendMessage::SendSeveralListReq(const std::string& accountId) {
  ReqSeverList request;
  request.acc = accountId;
  Ask(GatewayProcessLayer(), CT_Account, CC_ServerListReq, request, TellTimeout(MsgConst::Msg_ServerList));
}

void CClientSendMessage::SendGetRoleListReq() {
  Ask(GatewayProcessLayer(), CT_Account, CC_GetRoleListReq, "", TellTimeout(MsgConst::Msg_ServerRoleListEcho));
}

void CClientSendMessage::SendAnnouncementReq(Answered known) {
  // Without a listener nobody is waiting, so it is asked quietly. The test of known is done before
  // the move, since the object of a call is evaluated before its arguments.
  Ask(GatewayProcessLayer(), CT_Announcement, CC_GetAnnouncementInfoReq, AnnouncementInfo(),
      (known ? Reading() : Quietly()).Then(std::move(known)));
}

void CClientSendMessage::SendGatewayServerTimeReq() {
  Ask(GatewayProcessLayer(), CT_System, CS_SyncServerTimeReq, "", Quietly());
}

// Also used by SendChangeAccountPasswordReq, which chooses the present server again after a new
// password.
void CClientSendMessage::SendEnterServerReq(int32 serverId) {
  Ask(GatewayProcessLayer(), CT_Account, CC_SelectServerReq, ReqServerId{serverId},
      TellTimeout(MsgConst::Msg_SelectServer));
}

void CClientSendMessage::CancelServerQueueReq(int32 serverId, Action<> granted) {
  Ask(GatewayProcessLayer(), CT_Account, CC_CancelQueueReq, ReqServerId{serverId},
      TipOnTimeout("PushTipServerException").IfGranted(std::move(granted)));
}

// ---- Roles

void CClientSendMessage::SendCreatRoleReq(const std::string& name, int32 job) {
  ReqRoleCreat request;
  request.name = name;
  request.jobid = job;
  Ask(CT_Account, CC_RoleCreatReq, request, TellTimeout(MsgConst::Msg_SyncLoginRoleInfoToSrv, 10));
}
void CClientSendMessage::SendRoleDeleteReq(const std::string& roleId, Action<bool> deleted) {
  Ask(CT_Account, CC_DeleteRoleReq, ReqRoleCharid{roleId}, OnlyWait(10).Outcome(std::move(deleted)));
}
void CClientSendMessage::SendRoleLogOutReq() {
  // Cleared before the reply, so the role counts as gone even if the server stays silent. From
  // here on SendSyncVersionReq no longer hides its wait.
  Store()->roleId = 0;
  Ask(CT_Account, CC_RoleLogoutReq, std::string(), TellTimeout(MsgConst::Msg_SyncLoginRoleInfoToSrv, 10));
}
void CClientSendMessage::SendGetRandomName() {
  Ask(CT_Account, CC_RandomNameReq, RandomNameReq{NameOf(AppGlobal::WordsLanguage)}, Quietly());
}
// Taken by value, as dataKeys is filled in here and the caller's record should stay as it is.
void CClientSendMessage::SendRoleSaveReq(ReqRoleSave request) {
  // Lists the kinds in the dictionary's order: "a" and "b" give "a|b". dataKeys should come in
  // empty, or the kinds are added behind what it holds.
  for (auto& [kind, text] : request.dataDict) request.dataKeys += (request.dataKeys.empty() ? "" : "|") + kind;
  Ask(CT_Account, CC_RoleSaveReq, request, Quietly());
}
void CClientSendMessage::SendRoleDataLoadReq(Answered answered, Action<> lost) {
  // answered gets the reply and lost the case without one, so the caller can go on either way.
  Ask(CT_Account, CC_RoleLoadReq, ReqRoleDataGet{CommonUtil::GetReallyDeviceId()},
      TellTimeout(MsgConst::Msg_SyncLoginRoleInfoToSrv, 10).Then(std::move(answered)).OrElse(std::move(lost)));
}
void CClientSendMessage::SendRoleUpdateReq() { Ask(CT_Account, CC_RoleUpdateReq, "", Quietly()); }
void CClientSendMessage::SendGetPreAccountListReq() {
  Ask(CT_Account, CC_GetPreAccountListReq, GetPreAccountListReq(), TellTimeout(MsgConst::Msg_ServerRoleLogin));
}
void CClientSendMessage::SendSyncCsvReq(const std::string& accountId, const std::string& token,
                                        const std::string& serverId) {
  ReqSync request;
  request.acc = accountId;
  request.token = token;
  request.serverid = serverId;
  Ask(CT_System, CC_CancelQueueReq, request, Quietly());  // of the tables' check: the number means this there
}

void CClientSendMessage::ReqCsvData(const Proto::CS::ReqCsvData& request) {
  Ask(CT_GetCsv, cmd_GetCsv, request, TellTimeout(MsgConst::Msg_ServerLogin, 10));
}

void CClientSendMessage::SendSyncVersionReq(const std::string& accountId, const std::string& token,
                                            const std::string& serverId, Action<bool> accepted) {
  ReqSync request;
  request.acc = accountId;
  request.token = token;
  request.serverid = serverId;
  auto read = [accepted](const CNetRecvMsg& msg) {
    // An unreadable reply counts as a refusal, like one with couldLogin false.
    auto reply = msg.GetMsgDataJson<CsvMd5Res>();
    accepted(reply && reply->couldLogin);
  };
  // No reply is a refusal, too, so accepted hears of each of these ends.
  auto wait = TellTimeout(MsgConst::Msg_ServerAuth).Then(read).OrElse([accepted] { accepted(false); });
  Ask(CT_System, CC_SyncPvReq, request, Store()->roleId ? wait.Hidden() : wait);  // he goes on playing
}

void CClientSendMessage::SendSyncServerTimeReq(Action<> known) {
  Ask(CT_System, CS_SyncServerTimeReq, "", Quietly().IfGranted(std::move(known)));
}

// ---- Without a gateway

void CClientSendMessage::SendLoginLogin() {
  LoginReq request;
  request.set_uin(Store()->playerUin);
  request.set_client_version(AppGlobal::ClientVersion);
  Ask(CT_Login, CC_LoginLoginReq, request, TellTimeout(MsgConst::Msg_ServerLogin));
}
void CClientSendMessage::SendRoleGetRoleList(Action<bool> known) {
  Ask(CT_Role, CC_RoleGetLoginListReq, Quenra::NullReq(),
      TellTimeout(MsgConst::Msg_ServerRoleListEcho).Outcome(std::move(known)));
}
void CClientSendMessage::SendRoleCreateMoreRole(int32 job, const std::string& name, uint64 role, int32 archive,
                                                int32 difficulty, Action<bool> created) {
  CreateMoreRoleReq request;
  request.set_data_id(job);
  request.set_name(name);
  request.set_role_id(role);
  request.set_archive_pos(archive);
  request.set_difficulty_mode(difficulty);
  Ask(CT_Role, CC_RoleCreateMoreReq, request, OnlyWait().Outcome(std::move(created)));
}
void CClientSendMessage::SendRoleDelete(uint64 role, Action<> deleted) {
  DeleteRoleReq request;
  request.set_id(role);
  Ask(CT_Role, CC_RoleDeleteReq, request, OkDialog().IfGranted(std::move(deleted)));
}
void CClientSendMessage::SendEnterReq(uint64 role, Action<> entered) {
  // The tables' difficulty is set before the request, not on its reply. For a role that the store
  // doesn't know the mode stays as it was, and the request goes out nevertheless.
  if (auto info = Store()->GetRoleInfoByRoleId(role))
    DataManager::Instance()->SetDataDifficultyMode(info->difficulty_mode());
  EnterReq request;
  request.set_active_role_id(role);
  Ask(CT_Login, CC_LoginEnterReq, request,
      TellTimeout(MsgConst::Msg_ServerLoginEnterEcho).IfGranted(std::move(entered)));
}
