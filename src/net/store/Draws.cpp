#include "net/NetDataMgr.h"

void NetDataMgr::HandleDrawCardRes(Shared<Proto::CS::ResDrawCardRewards> reply) { NOT_BUILT; }
void NetDataMgr::HandleDrawCardInfoRes(Shared<Proto::CS::ResDrawCardPoolList> reply) { NOT_BUILT; }
void NetDataMgr::HandleDrawHistoryRes(Shared<Proto::CS::ResDrawHistory> reply) { NOT_BUILT; }
void NetDataMgr::HandleDrawCompoundRes(Shared<Proto::CS::CompoundRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleLotteryHistoryTrap(Shared<Proto::CS::LotteryHistoryTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleLotteryHistoryRes(Shared<Proto::CS::ChestLotteryHistoryRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleLotteryRes(Shared<Proto::CS::ChestLotteryRes> reply) { NOT_BUILT; }
bool NetDataMgr::IsAllLotteried() { NOT_BUILT; }
