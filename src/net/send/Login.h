#pragma once
#include <string>

#include "Forward.h"
#include "lang/Action.h"
#include "lang/NamedEnum.h"

struct ReqBindAppleGC;
struct ReqChangeName;
struct ReqChangePassword;
struct ReqRoleSave;

NAMED_ENUM(SocketLoginType, account, accountname, third = 3);

// From the account to the server: the gateway's part, and the greeting of the logic server.
namespace CClientSendMessage {

void SendLoginAccountReq(const std::string& password, const std::string& accountName, const std::string& account,
                         SocketLoginType type, const std::string& thirdAcc);
void SendAccountRegisterReq(const std::string& accountName, const std::string& password, int32 isYouke);
void SendAccountLogOutReq();
void SendChangeAccountPasswordReq(const ReqChangePassword& request);
void SendSwitchLanguage();                        // server texts are to come in that of the words
void SendRedeemCodeReq(const std::string& code);  // a gift code
void SendChangeAccountNameReq(const ReqChangeName& request);
void BindAppleGameCenterPlayerId(const ReqBindAppleGC& request, Action<> success, Action<int32> failed);

void SendSeveralListReq(const std::string& accountId);
void SendGetRoleListReq();
void SendAnnouncementReq();
void SendGatewayServerTimeReq();
void SendEnterServerReq(int32 serverId);
void CancelServerQueueReq(int32 serverId);

// ---- Roles
void SendCreatRoleReq(const std::string& name, int32 job);
void SendRoleDeleteReq(const std::string& roleId);
void SendRoleLogOutReq();
void SendGetRandomName();
void SendRoleSaveReq(ReqRoleSave request);
void SendRoleDataLoadReq();
void SendRoleUpdateReq();  // without a reply
void SendGetPreAccountListReq();
void SendSyncServerTimeReq();  // once a level is ready
void SendSyncCsvReq(const std::string& accountId, const std::string& token, const std::string& serverId);

void ReqCsvData(const Proto::CS::ReqCsvData& request);  // tables that have changed
void SendSyncVersionReq(const std::string& accountId, const std::string& token, const std::string& serverId);

// ---- Archives. The server takes no part in them.
inline void SendRoleCreateMoreRole(int32 job, const std::string& name, uint64 role, int32 archive, int32 difficulty) {}
inline void SendRoleDelete(uint64 role) {}

// ---- The road to servers without a gateway. Simulated requests stay here, as those of the archives do.
void SendLoginLogin(bool netSimulator);
void SendRoleGetRoleList(bool netSimulator);
void SendEnterReq(uint64 role, bool netSimulator);  // the tables become those of its difficulty in any case

}  // namespace CClientSendMessage
