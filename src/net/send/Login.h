#pragma once
#include <string>

#include "Forward.h"
#include "lang/Action.h"
#include "lang/NamedEnum.h"
#include "net/Answers.h"

struct RecAccountRoleList;
struct ReqBindAppleGC;
struct ReqChangeName;
struct ReqChangePassword;
struct ReqRoleSave;

NAMED_ENUM(SocketLoginType, account, accountname, third = 3);

// From the account to the server: the gateway's part, and the greeting of the logic server.
namespace CClientSendMessage {

// Told of the roles, or why the account is refused; nothing when no reply has come.
using LoggedIn = Action<const Shared<RecAccountRoleList>&>;
void SendLoginAccountReq(const std::string& password, const std::string& accountName, const std::string& account,
                         SocketLoginType type, const std::string& thirdAcc, LoggedIn loggedIn = nullptr);
Shared<RecAccountRoleList> ReadLogin(const CNetRecvMsg& msg);
// The new account is logged in, too.
void SendAccountRegisterReq(const std::string& accountName, const std::string& password, int32 isYouke,
                            LoggedIn loggedIn);
void SendAccountLogOutReq(Action<int32> answered = nullptr);  // each hears the return code of his reply
void SendChangeAccountPasswordReq(const ReqChangePassword& request, Action<int32> answered);
void SendSwitchLanguage();                        // server texts are to come in that of the words
void SendRedeemCodeReq(const std::string& code);  // a gift code
void SendChangeAccountNameReq(const ReqChangeName& request, Action<int32> answered);
void BindAppleGameCenterPlayerId(const ReqBindAppleGC& request, Action<> success, Action<int32> failed);

void SendSeveralListReq(const std::string& accountId);
void SendGetRoleListReq();
void SendAnnouncementReq(Answered known = nullptr);
void SendGatewayServerTimeReq();
void SendEnterServerReq(int32 serverId);
void CancelServerQueueReq(int32 serverId, Action<> granted);

// ---- Roles
void SendCreatRoleReq(const std::string& name, int32 job);
void SendRoleDeleteReq(const std::string& roleId, Action<bool> deleted);
void SendRoleLogOutReq();
void SendGetRandomName();
void SendRoleSaveReq(ReqRoleSave request);
void SendRoleDataLoadReq(Answered answered, Action<> lost);  // lost: no reply comes
void SendRoleUpdateReq();                                    // without a reply
void SendGetPreAccountListReq();
void SendSyncServerTimeReq(Action<> known = nullptr);  // once a level is ready
void SendSyncCsvReq(const std::string& accountId, const std::string& token, const std::string& serverId);

void ReqCsvData(const Proto::CS::ReqCsvData& request);  // tables that have changed
void SendSyncVersionReq(const std::string& accountId, const std::string& token, const std::string& serverId,
                        Action<bool> accepted);  // the account may come in

// ---- The road to servers without a gateway, with several roles in numbered archives
void SendLoginLogin();
void SendRoleGetRoleList(Action<bool> known);
void SendRoleCreateMoreRole(int32 job, const std::string& name, uint64 role, int32 archive, int32 difficulty,
                            Action<bool> created);
void SendRoleDelete(uint64 role, Action<> deleted);
void SendEnterReq(uint64 role, Action<> entered);  // the tables become those of its difficulty in any case

}  // namespace CClientSendMessage
