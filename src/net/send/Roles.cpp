#include "net/send/Roles.h"

#include "account/AccountSystem.h"
#include "app/AppGlobal.h"
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_login.pb.h"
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
