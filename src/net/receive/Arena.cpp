/*
 * Handles the replies of the arena and of the role's gained times. The arena's information, match
 * and start share one template that leads to the store's method for success or for failure, so the
 * waiting screens learn of both. Its rows are marked Anyway, as these handlers look at the return
 * code themselves.
 */
#include "cs/cs_def.pb.h"
#include "cs/cs_pve.pb.h"
#include "cs/cs_role.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// The screens hear how a request has ended; of the rewards, nobody asks for more than the bag.
template <auto Success, auto Failure>
void HandleArenaRes(const CNetRecvMsg& msg) {
  // Only success reads the reply; a refusal shows its tip and hands the bare code to the store.
  if (msg.nRetCode == 0) return HandleInto<Success>(msg);
  CommonNetErrorTips(msg);
  (Store().Get()->*Failure)(msg.nRetCode);
}

void HandleGainTimesRes(const CNetRecvMsg& msg) {
  auto reply = msg.GetMsgData<RoleGainTimesRes>();
  if (msg.nRetCode == 0 && reply) Store()->HandleGainTimesOK(reply);
  // A success without a readable reply ends here quietly. After a refusal the reply may be absent
  // too: then only the tip is shown, since the type that failed is unknown.
  if (msg.nRetCode == 0) return;
  if (reply) Store()->HandleGainTimesFailed(reply->type());
  CommonNetErrorTips(msg);
}

}  // namespace

std::span<const Handler> ArenaHandlers() {
  static constexpr Handler handlers[] = {
      {CT_PVE, CC_PVE_GetArenaInfoRes,
       By<HandleArenaRes<&NetDataMgr::HandlePVEGetArenaInfoOK, &NetDataMgr::HandlePVEGetArenaInfoError>>, Anyway},
      {CT_PVE, CC_PVE_ArenaMatchRes,
       By<HandleArenaRes<&NetDataMgr::HandlePVEArenaMatchOK, &NetDataMgr::HandlePVEArenaMatchError>>, Anyway},
      {CT_PVE, CC_PVE_ArenaStartRes,
       By<HandleArenaRes<&NetDataMgr::HandlePVEArenaStartOK, &NetDataMgr::HandlePVEArenaStartError>>, Anyway},
      {CT_PVE, CC_PVE_ArenaGetResultRes, Into<&NetDataMgr::HandlePVEArenaGetResultRes>, Silent},
      {CT_PVE, CC_PVE_ArenaGetDailyRewardRes, Told<Nothing>, CommonNetErrorTipsEx},
      {CT_PVE, CC_PVE_ArenaRankLevelRewardRes, Told<Nothing>, CommonNetErrorTipsEx},
      {CT_Role, CC_RoleGainTimesRes, By<HandleGainTimesRes>, Anyway},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
