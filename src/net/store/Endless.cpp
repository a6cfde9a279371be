#include "net/NetDataMgr.h"

void NetDataMgr::EndlessRes(Ptr<Data::Instance> row) { NOT_BUILT; }
void NetDataMgr::NextEndless(Ptr<Data::Instance> row) { NOT_BUILT; }
int32 NetDataMgr::GetBattleIdByWeight(const std::string& battle) { NOT_BUILT; }
bool NetDataMgr::IsPlayerECMysteryRoomOwner() const { NOT_BUILT; }
Shared<Proto::Com::MysteryInfo> NetDataMgr::GetMysteryRoomByFloor(int32 floor) { NOT_BUILT; }
void NetDataMgr::HandECMysteryRoomEnterRes(Shared<Proto::CS::EnterMysteryRoomRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessSeasonInfoRes(Shared<Proto::CS::EndlessSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessTalentSeasonInfoRes(Shared<Proto::CS::EndlessSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessRankListRes(Shared<Proto::CS::EndlessRankListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessTalentRankListRes(Shared<Proto::CS::EndlessRankListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessUpDateRes(Shared<Proto::CS::EndlessUpDateRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessTalentUpDateRes(Shared<Proto::CS::EndlessUpDateRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessLevelFastRes(Shared<Proto::CS::EndlessLevelFastRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleEndlessTalentLevelFastRes(Shared<Proto::CS::EndlessLevelFastRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleRefreshInstanceRankPassTime(Shared<Proto::Com::GetInstanceRankkBestInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleRefreshInstanceRankList(Shared<Proto::Com::GetInstanceRankInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleRefreshInstanceRankPassInfo(Shared<Proto::Com::PassLevelRefreshTimeRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleInstanceRankSeasonInfoRes(Shared<Proto::Com::InstanceRankSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleInstanceRankSynthRankListRes(Shared<Proto::Com::InstanceRankSynthRankListRes> reply) {
  NOT_BUILT;
}
void NetDataMgr::HandleCombatRankListRes(Shared<Proto::CS::CombatRankListRes> reply) { NOT_BUILT; }
