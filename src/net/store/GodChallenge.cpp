#include "net/NetDataMgr.h"

void NetDataMgr::HandleCOGGetInfoRes(Shared<Proto::CS::COGGetInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleCOGCreateRoomRes(bool isSucc, Shared<Proto::CS::COGCreateRoomRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleCOGInviteRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGBeInviteed(Shared<Proto::CS::COGInviteTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGJoinRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGQuickMatchRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGCancelQuickMatchRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGEnterBattleTrap(Shared<Proto::CS::COGEnterBattleTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGEnterBattleFailed() { NOT_BUILT; }
void NetDataMgr::HandleCOGKickRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGBeKicked() { NOT_BUILT; }
void NetDataMgr::HandleCOGLeaveRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGRoomUpdate(Shared<Proto::CS::COGRoomUpdateTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGFightingStart(Shared<Proto::CS::COGFightingStartTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGBattleStartTrap(Shared<Proto::CS::COGStartBattleServerTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGSpaceTickTrap(Shared<Proto::CS::SpaceTickTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGRebornResult(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGReward(Shared<Proto::CS::COGRewardTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGInvitedList(bool isSucc, Shared<Proto::CS::COGGetEverInvitedListRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleCOGInvitedPlayerImage(bool isSucc, uint64 roleId) { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineEnterBattleTrap(Shared<Proto::CS::COGOfflineEnterBattleTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineRebornResult() { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineReward(Shared<Proto::CS::COGOfflineRewardTrap> trap) { NOT_BUILT; }
void NetDataMgr::ResetCOGOfflineReward() { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineLeaveRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineCancelQuickMatchRes(bool isSucc) { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineRankListRes(const std::string& json) { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineRankSeasonRes(const std::string& json) { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflineRankRewardRes(const std::string& json) { NOT_BUILT; }
void NetDataMgr::HandleCOGOfflinUpdateRecordRes(const std::string& json) { NOT_BUILT; }
void NetDataMgr::HandleCogOffRewardTimesRes(Shared<Proto::CS::CC_COG_OfflineRewardTimesRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleCogTeamSEASONRes(Shared<Proto::CS::CC_COG_TEAM_SEASONInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleCOGTEAMPlayerListRes(Shared<Proto::CS::CC_COG_TEAMPlayerListRes> reply) { NOT_BUILT; }
bool NetDataMgr::IsRolerInCOGRoom(uint64 roleId) { NOT_BUILT; }
bool NetDataMgr::COGIsPlayerInvited(uint64 roleId) { NOT_BUILT; }
bool NetDataMgr::IsSingleInfo() { NOT_BUILT; }
void NetDataMgr::COGQuickAgain() { NOT_BUILT; }
bool NetDataMgr::again() { NOT_BUILT; }
