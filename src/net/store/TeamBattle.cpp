#include "net/NetDataMgr.h"

void NetDataMgr::HandleTeamBattleInstanceListRes(Shared<Proto::CS::TeamBattleInstanceListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTeamBattleInstanceFinishRes(Shared<Proto::CS::TeamBattleInstanceFinishRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTeamBattleInstanceEnterRes(Shared<Proto::CS::TeamBattleInstanceEnterRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTeamBattleInstanceStartTimeRes(Shared<Proto::CS::TeamBattleInstanceStartTimeRes> reply) {
  NOT_BUILT;
}
void NetDataMgr::HandleTeamBattleSeasonInfoRes(Shared<Proto::CS::TeamBattleSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTeamBattleRankInfoRes(Shared<Proto::CS::TeamBattleRankListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTeamBatteMatchAIRes(Shared<Proto::CS::TeamBattleMatchAIRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTeamBattleLastSeasonInfoRes(Shared<Proto::CS::TeamBattleLastSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::ChangeTeamBattleInstanceInfo(Proto::CS::TeamBattleInstanceType type, int32 difficulty, int32 levelId) {
  NOT_BUILT;
}
void NetDataMgr::setSelectMNest(int32 instance, int32 nest) { NOT_BUILT; }
void NetDataMgr::SetClientTeamBattleType(int32 instance, int32 nest) { NOT_BUILT; }
std::vector<Ptr<Data::MultiplayerNest>> NetDataMgr::GetMulitiplayNestListByType(
    Proto::CS::TeamBattleInstanceType type) {
  NOT_BUILT;
}
void NetDataMgr::SetTeamBattleInstanceType(::TeamBattleInstType type) { NOT_BUILT; }
void NetDataMgr::TaskInfoTeamBattleBossDamage() { NOT_BUILT; }
