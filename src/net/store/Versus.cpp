#include "net/NetDataMgr.h"

void NetDataMgr::HandlePvpHistoryInfoRes(Shared<Proto::CS::PVPGetHistoryInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePvpStartRes(Shared<Proto::CS::PVPStartRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePVPSeasonInfoRes(Shared<Proto::CS::PVPSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePVPCurRankRes(Shared<Proto::CS::PVPGetRoleRankInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePVPTotalRankReward(Shared<Proto::CS::PVPGetTotalRankRewardRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePvpFinishRes(Shared<Proto::CS::PVPFinishRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleInstanceDefBossRes(Shared<Proto::CS::InstanceDefBossRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleInvadeSeasonInfoRes(Shared<Proto::CS::InvadeSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleInvadeRankListRes(Shared<Proto::CS::InvadeRankListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleInvadeUpdateRes(Shared<Proto::CS::InvadeUpdateRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGetFameHallInfoRes(Shared<Proto::CS::GetFameHallInfoRes> reply) { NOT_BUILT; }
