/*
 * Routes the replies of the trial mode to the store. Most pass unchanged; leaving and exiting have
 * functions of their own, because the client has to get out of the trial even when the server
 * refuses. Those two rows are marked Anyway and test the return code themselves.
 */
#include "core/MsgConst.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_warrior_trail.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

void Quit() { Store()->HandleTheTrialOfBraveQuit(); }
void HandletheTrialOfBraveLeaveRes(const CNetRecvMsg& msg) {
  // Only success carries a reply worth unpacking, and then the typed store method takes over and
  // Quit isn't called here. With any other code the player sees the error and the trial is ended
  // locally.
  if (msg.nRetCode == 0) return HandleInto<&NetDataMgr::HandleTheTrialOfBraveLeaveRes>(msg);
  CommonNetErrorTips(msg);
  Quit();
}
void HandletheTrialOfBraveExitRes(const CNetRecvMsg& msg) {
  // Unlike leaving, an exit ends in Quit on success too, so the code decides only whether a tip is
  // shown.
  if (msg.nRetCode != 0) CommonNetErrorTips(msg);
  Quit();
}

// Each message counts as one drop whatever it contains, so three messages raise the count by 3.
// The unnamed parameter stays because its type tells Into what to unpack.
void CountBossDrop(Shared<BOSSDropRes>) { Store()->LayerBossDropCount++; }

}  // namespace

std::span<const Handler> TrialHandlers() {
  static constexpr Handler handlers[] = {
      {CT_WarriorTrail, CC_WarriorInfoRes, Into<&NetDataMgr::HandleTheTrialOfBraveInfoRes>},
      {CT_WarriorTrail, CC_EnterWarriorRes, Into<&NetDataMgr::HandleTheTrialOfBraveEnterRes>},
      {CT_WarriorTrail, CC_LeaveRes, By<HandletheTrialOfBraveLeaveRes>, Anyway},
      {CT_WarriorTrail, CC_NextLevelRes, Into<&NetDataMgr::HandleTheTrialOfBraveNextLevelRes>},
      {CT_WarriorTrail, CC_PassLevelRes, Into<&NetDataMgr::HandletheTrialOfBravePassLevelRes>},
      {CT_WarriorTrail, CC_ExitRes, By<HandletheTrialOfBraveExitRes>, Anyway},
      {CT_WarriorTrail, CC_StoreBuyRes, Into<&NetDataMgr::HandleTheTrialOfBraveStoreBuyRes>},
      {CT_WarriorTrail, CC_StoreSellRes, Into<&NetDataMgr::HandleTheTrialOfBraveStoreSellRes>},
      {CT_WarriorTrail, CC_StoreHpEnergyAddRes, Into<&NetDataMgr::HandletheTrialOfBraveHpEnergyAddRes>},
      {CT_WarriorTrail, CC_UploadImageInfoRes, Told<Nothing>},
      {CT_WarriorTrail, CC_TTOBSeasonInfoRes, Into<&NetDataMgr::HandleTTobSeasonInfoRes>},
      {CT_WarriorTrail, CC_TTOBRankListRes, Into<&NetDataMgr::HandleTTobRankListRes>},
      {CT_WarriorTrail, CC_BOSSDropRes, Into<CountBossDrop>},
      {CT_WarriorTrail, CC_TTOBLastSeasonInfoRes, Into<&NetDataMgr::HandleTTobLastSeasonInfoRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
