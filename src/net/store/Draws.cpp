#include "cs/cs_compound.pb.h"
#include "features/forge/CompoundScreen.h"
#include "net/NetDataMgr.h"
#include "ui/GameUIRoots.h"

void NetDataMgr::HandleDrawCardRes(Shared<Proto::CS::ResDrawCardRewards> reply) { NOT_BUILT; }
void NetDataMgr::HandleDrawCardInfoRes(Shared<Proto::CS::ResDrawCardPoolList> reply) { NOT_BUILT; }
void NetDataMgr::HandleDrawHistoryRes(Shared<Proto::CS::ResDrawHistory> reply) { NOT_BUILT; }
void NetDataMgr::HandleDrawCompoundRes(Shared<Proto::CS::CompoundRes> reply) {
  auto screen = GameUIRoots::Get<CompoundScreen>();
  if (!screen) return;
  if (reply->mode() == Proto::CS::CM_Equip) screen->OnHandleCompoundEquipSuccess(reply->compound_id());
  if (reply->mode() == Proto::CS::CM_Gem) screen->OnHandleCompoundStoneSuccess(*reply);
}
void NetDataMgr::HandleLotteryHistoryTrap(Shared<Proto::CS::LotteryHistoryTrap> trap) { NOT_BUILT; }
void NetDataMgr::HandleLotteryHistoryRes(Shared<Proto::CS::ChestLotteryHistoryRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleLotteryRes(Shared<Proto::CS::ChestLotteryRes> reply) { NOT_BUILT; }
bool NetDataMgr::IsAllLotteried() { NOT_BUILT; }
