/*
 * Routes the replies of PVP, invasion and the hall of fame to the store and tells the waiting
 * screens about some of them. For three PVP replies a shared template reports both success and
 * failure, so their rows are marked Anyway; the rest are heard of only through their own handlers.
 */
#include "core/UIMsg.h"
#include "cs/cs_def.pb.h"
#include "cs/cs_fame_hall.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "net/receive/Into.h"
#include "net/receive/Themes.h"

namespace CHandleRecveMsg {

using namespace Proto::CS;
namespace {

// The screens wait to hear how it has ended.
template <auto Keep, UIMsg event>
void HandlePVP(const CNetRecvMsg& msg) {
  // Keep isn't tried on a refusal, as the code is tested first. On success the event follows the
  // storing, so a screen that reacts finds the new data. A code of 0 where Take returns false also
  // ends as Fail.
  if (msg.nRetCode == 0 && Take(msg, Keep)) return Tell<event>(OK);
  Tell<event>(Fail);
  CommonNetErrorTips(msg);
}
// Nothing has to be stored for a like. The empty function only gives Take the reply's type, so
// that the template can still report the outcome.
void Liked(Shared<PVPClickLikeRes>) {}

void HandleTotalRankreward(Shared<PVPGetTotalRankRewardRes> reply) {
  // Stored before the event is sent, since the event asks a screen to show these rewards.
  Store()->HandlePVPTotalRankReward(reply);
  Tell<UIMsg::PVP_ShowTotalReward>(OK);
}

}  // namespace

std::span<const Handler> VersusHandlers() {
  static constexpr Handler handlers[] = {
      {CT_PVP, CC_PvpGetHistoryInfoRes,
       By<HandlePVP<&NetDataMgr::HandlePvpHistoryInfoRes, UIMsg::PVP_HandleHistoryInfo>>, Anyway},
      {CT_PVP, CC_PvpFinishRes, Into<&NetDataMgr::HandlePvpFinishRes>},
      {CT_PVP, CC_PvpClickLikeRes, By<HandlePVP<Liked, UIMsg::PVP_HandlePvpClickLike>>, Anyway},
      {CT_PVP, CC_PvpStartRes, Into<&NetDataMgr::HandlePvpStartRes>},
      {CT_PVP, CC_PVPSeasonInfoRes, By<HandlePVP<&NetDataMgr::HandlePVPSeasonInfoRes, UIMsg::PVP_SeasonInfoRes>>,
       Anyway},
      {CT_PVP, CC_PVPGetRoleRankInfoRes, Into<&NetDataMgr::HandlePVPCurRankRes>},
      {CT_PVP, CC_PVPGetTotalRankRewardRes, Into<HandleTotalRankreward>},
      {CT_Invade, CC_InvadeSeasonInfoRes, Into<&NetDataMgr::HandleInvadeSeasonInfoRes>},
      {CT_Invade, CC_InvadeRankListRes, Into<&NetDataMgr::HandleInvadeRankListRes>},
      {CT_FameHall, CC_GetFameHallInfoRes, Into<&NetDataMgr::HandleGetFameHallInfoRes>},
      {CT_FameHall, CC_ThumbsUpRes, Told<ThumbsUpRes, UIMsg::FameHall_CompleteThumbsUp>},
      {CT_Invade, CC_InvadeUpdateRes, Into<&NetDataMgr::HandleInvadeUpdateRes>},
  };
  return handlers;
}

}  // namespace CHandleRecveMsg
