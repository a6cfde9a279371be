#include "net/send/Roles.h"

#include "account/AccountSystem.h"
#include "app/AppGlobal.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_role.pb.h"
#include "net/NetDataMgr.h"
#include "net/records/LoginRequests.h"
#include "net/send/Common.h"

using namespace Proto::CS;

void CClientSendMessage::SendRoleLoginReq(const std::string& roleId) {
  auto id = ParseNumber<uint64>(roleId);
  if (!id) Give("no role id: " + roleId);
  AccountSystem::Instance()->SetRoleId(*id);
  AppGlobal::NetData()->roleId = *id;
  CheckTimeout(CT_Account, CC_RoleLoginRes, MsgConst::Msg_ServerRoleLogin);
  GameLogicProcessLayer()->SendNetMessage(CT_Account, CC_RoleLoginReq, ReqRoleCharid{roleId});
}

void CClientSendMessage::SaveRoleSignStrValue(const std::string& key, const std::string& value) {
  RoleSaveSignStrValueReq request;
  request.set_sign_key(key);
  request.set_sign_value(value);
  GameLogicProcessLayer()->SendNetMessage(CT_Role, CC_RoleSaveSignStrValueReq, request);
}

void CClientSendMessage::SendGetOtherRoleInfoReq(uint64 role, bool showsWait) {
  OtherRoleInfoReq request;
  request.set_roleid(role);
  ReplyWait wait;
  wait.showAnim = showsWait;
  Ask(CT_Account, CS_GetOtherRoleInfoReq, request, wait);
}

void CClientSendMessage::SendSyncRoleInfoReq(int32 combatPower, int32 fightLevel) {
  SyncRoleInfoReq request;
  request.set_cp(combatPower);
  request.set_fightlevel(fightLevel);
  GameLogicProcessLayer()->SendNetMessage(CT_Account, CS_SyncRoleInfoReq, request);
}
