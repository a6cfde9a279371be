// Duels, invasions, and the hall of fame.
#include "app/AppGlobal.h"
#include "com/com_role.pb.h"
#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "core/UIMsg.h"
#include "cs/cs_fame_hall.pb.h"
#include "cs/cs_instance.pb.h"
#include "cs/cs_invade_rank.pb.h"
#include "cs/cs_login.pb.h"
#include "cs/cs_pvp_system.pb.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

// Keeps the latest replies on duels, invasions and the hall of fame in NetDataMgr. Duel replies
// are just stored for others to read, while the seasons and ranks of invasions are stored and then
// announced by message. The hall of fame opens its screen as soon as its data is there.
class FameHallScreen;

using namespace Proto::CS;

void NetDataMgr::HandlePvpHistoryInfoRes(Shared<PVPGetHistoryInfoRes> reply) {
  if (PvpHistoryInfos)
    *PvpHistoryInfos = *reply;  // pages that hold it see the news
  else
    PvpHistoryInfos = reply;
}
void NetDataMgr::HandlePvpStartRes(Shared<PVPStartRes> reply) { PvpUniqid = reply->uniqid(); }
void NetDataMgr::HandlePVPSeasonInfoRes(Shared<PVPSeasonInfoRes> reply) { PvpSeasonInfoRes = reply; }
void NetDataMgr::HandlePVPCurRankRes(Shared<PVPGetRoleRankInfoRes> reply) {
  // Ranks of other players are ignored, so the stored rank stays the player's own. RoleBaseInfo
  // has to be set by then.
  if (reply->uid() == RoleBaseInfo->id()) RoleCurRankInfo = {reply, reply->mutable_rolerank()};
}
void NetDataMgr::HandlePVPTotalRankReward(Shared<PVPGetTotalRankRewardRes> reply) { TotalRankRewards = reply; }
void NetDataMgr::HandlePvpFinishRes(Shared<PVPFinishRes> reply) { PvpFinishRes = reply; }

// ---- Players who come into a level

void NetDataMgr::HandleInstanceDefBossRes(Shared<InstanceDefBossRes> reply) {
  // Nothing is stored here; the message itself carries the reply to its listeners.
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_DefBossBattle, 0, reply);
}

void NetDataMgr::HandleInvadeSeasonInfoRes(Shared<InvadeSeasonInfoRes> reply) {
  invadeSeasonInfoRes = reply;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_InvadeSeasonInfo, 0);
}
void NetDataMgr::HandleInvadeRankListRes(Shared<InvadeRankListRes> reply) {
  invadeRankListRes = reply;
  MessageDispatcher<MsgConst>::SendMessage(MsgConst::Msg_RefreshUIInvadeRank, 0);
}
void NetDataMgr::HandleInvadeUpdateRes(Shared<InvadeUpdateRes>) {}

void NetDataMgr::HandleGetFameHallInfoRes(Shared<GetFameHallInfoRes> reply) {
  getFameHallInfoRes = reply;
  // The data is stored first, and the new screen takes the place of the topmost one.
  GameUIRoots::OpenInsteadOf<FameHallScreen>(GameUIRoots::CheckIfTopmostScreen());
}
