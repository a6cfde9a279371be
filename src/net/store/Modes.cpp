#include "net/NetDataMgr.h"

void NetDataMgr::HandlePVEGetArenaInfoOK(Shared<Proto::CS::PVEGetArenaInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePVEGetArenaInfoError(int32 code) { NOT_BUILT; }
void NetDataMgr::HandlePVEArenaMatchOK(Shared<Proto::CS::PVEArenaMatchRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePVEArenaMatchError(int32 code) { NOT_BUILT; }
void NetDataMgr::CleanPVEArenaMatchResult() { NOT_BUILT; }
void NetDataMgr::HandlePVEArenaStartOK(Shared<Proto::CS::PVEArenaStartRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePVEArenaStartError(int32 code) { NOT_BUILT; }
void NetDataMgr::HandlePVEArenaGetResultRes(Shared<Proto::CS::PVEArenaGetResultRes> reply) { NOT_BUILT; }
void NetDataMgr::HandlePVEArenaGetDailyRewardRes(Shared<Proto::CS::PVEArenaGetDailyRewardRes> reply, bool isSuccess) {
  NOT_BUILT;
}
void NetDataMgr::HandlePVEArenaGetLevelRankRewardRes(Shared<Proto::CS::PVEArenaRankLevelRewardRes> reply,
                                                     bool isSuccess) {
  NOT_BUILT;
}
void NetDataMgr::HandleTOSAGetInfoRes(Shared<Proto::CS::TOSAGetInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTOSAKnockOutRes(Shared<Proto::CS::TOSAKnockOutRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGainTimesOK(Shared<Proto::CS::RoleGainTimesRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleGainTimesFailed(int32 buyType) { NOT_BUILT; }
