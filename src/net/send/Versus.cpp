/*
 * Sends the requests for duels and for the invasion ranks. Most fill a message and choose how to
 * wait. The result of a duel is the exception: the player decides after a timeout whether to send
 * it again, and both giving up and a refusal end in BackToCity.
 */
#include "net/send/Versus.h"

#include "app/AppGlobal.h"
#include "app/GameAppStateManager.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "features/rooms/GameNetPortal.h"
#include "net/CNetRecvMsg.h"
#include "net/send/Common.h"
#include "ui/GameUIRoots.h"

using namespace Proto::CS;

namespace {

void BackToCity() {
  // The connection is closed before the city loads, and only if a duel is on.
  if (AppGlobal::isInPvp) GameNetPortal::Instance()->StopConnection(false);
  GameAppStateManager::GoToCity();
}

}  // namespace

void CClientSendMessage::SendPVPStartReq(int32 pvpMode, int32 matchMode, const std::vector<uint64>& roles,
                                         Action<> granted) {
  PVPStartReq request;
  request.set_pvp_mode(pvpMode);
  request.set_match_mode(matchMode);
  request.mutable_battle_roles()->Assign(roles.begin(), roles.end());
  Ask(CT_PVP, CC_PvpStartReq, request, Retry().IfGranted(std::move(granted)));
}
void CClientSendMessage::SendPVPSeasonInfoReq(const std::string& channel, bool isWaitSeen) {
  PVPSeasonInfoReq request;
  request.set_channel(channel);
  // Same wait either way; Hidden() only keeps it from being shown.
  Ask(CT_PVP, CC_PVPSeasonInfoReq, request, isWaitSeen ? Reading() : Reading().Hidden());
}
void CClientSendMessage::SendGetPVPHistoryInfoReq(uint64 role, Action<> granted) {
  PVPGetHistoryInfoReq request;
  request.set_uid(role);
  Ask(CT_PVP, CC_PvpGetHistoryInfoReq, request, Reading().IfGranted(std::move(granted)));
}
void CClientSendMessage::SendPVPClickLikeReq(uint64 role) {
  PVPClickLikeReq request;
  request.set_uid(role);
  Ask(CT_PVP, CC_PvpClickLikeReq, request);
}
void CClientSendMessage::SendPVPGetRoleRankInfoReq(uint64 role, Answered known) {
  PVPGetRoleRankInfoReq request;
  request.set_uid(role);
  // The callback gets the reply through Then and has to check the return code itself.
  Ask(CT_PVP, CC_PVPGetRoleRankInfoReq, request, Quietly().Then(std::move(known)));
}
void CClientSendMessage::SendPvpgetTotalRankRewardReq() {
  Ask(CT_PVP, CC_PVPGetTotalRankRewardReq, PVPGetTotalRankRewardReq(), Quietly());
}
// Both roles in the result must be non-null, as their contents are copied into the message.
void CClientSendMessage::SendPVPFinishReq(const DuelResult& result, Action<> granted) {
  PVPFinishReq request;
  auto& battle = *request.mutable_battle_res();
  *battle.mutable_role1_info() = *result.role1;
  *battle.mutable_role2_info() = *result.role2;
  // Two different flags are called is_success: the battle's says whether role1 won, the request's
  // takes result.success. Don't merge them.
  battle.set_is_success(result.hasRole1Won);
  battle.set_time_use(result.time);
  request.set_is_success(result.success);
  request.set_uniqid(result.uniqid);
  request.set_pvp_mode(result.pvpMode);
  request.set_match_mode(result.matchMode);
  request.set_seasonid(result.season);
  // Runs after this function has returned, hence the copies of result and granted. The message can
  // then be built again from the same result, with the same uniqid.
  ReplyWait wait{[=](int32) {
    auto again = [=] { SendPVPFinishReq(result, granted); };
    // The actions and the button texts are in the same order: retry sends again, the other goes
    // back to the city.
    GameUIRoots::ShowDialogExWithLanguage("uiOvertimeTitle", "uiOvertimeText", PopDlgStyle::PS_YESNO, again, BackToCity,
                                          {GetUIText("uiNetErrorRetry"), GetUIText("uiResultBackMC")});
  }};
  wait.isRepeated = true;
  // Must be passed to Then: IfGranted would leave the player without a way on after a refusal.
  auto goOn = [granted](const CNetRecvMsg& reply) { reply.nRetCode == 0 ? granted() : BackToCity(); };
  Ask(CT_PVP, CC_PvpFinishReq, request, wait.Then(goOn));
}

// Four numbers of the same type: swapped arguments would compile unnoticed, so keep to the order
// season, score, sacrifice, help.
void CClientSendMessage::SendInvadeUpdateReq(int32 seasonid, int32 addscore, int32 addsacrifice, int32 addhelp) {
  InvadeUpdateReq request;
  request.set_seasonid(seasonid);
  request.set_addscore(addscore);
  request.set_addsacrifice(addsacrifice);
  request.set_addhelp(addhelp);
  Ask(CT_Invade, CC_InvadeUpdateReq, request, Quietly());
}

// Here too only the order tells the numbers apart: season, camp, rank type.
void CClientSendMessage::SendInvadeRankListReq(int32 season, int32 camp, int32 rankType) {
  InvadeRankListReq request;
  request.set_seasonid(season);
  request.set_campid(camp);
  request.set_ranktype(rankType);
  Ask(CT_Invade, CC_InvadeRankListReq, request, RankTip());
}

void CClientSendMessage::SendInvadeSeasonInfoReq(const std::string& channel) {
  InvadeSeasonInfoReq request;
  request.set_channel(channel);
  Ask(CT_Invade, CC_InvadeSeasonInfoReq, request, RankTip());
}
