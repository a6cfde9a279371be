#include "app/AppGlobal.h"
#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "net/NetDataMgr.h"

int32 NetDataMgr::EndLessMaxTimes() {
  if (!EndLessMaxTimes_)
    EndLessMaxTimes_ = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::EndLessMaxTimes, ""));
  return EndLessMaxTimes_;
}

float NetDataMgr::HelpScoreRatio() {
  if (HelpScoreRatio_ == -1)
    HelpScoreRatio_ = Ex::ParseFloat(DataManager::Instance()->GetGlobalValue(GlobalType::TTOBHelpScoreRatio, "1"));
  return HelpScoreRatio_;
}

int32 NetDataMgr::ReceivedRewardsMax() {
  if (ReceivedRewardsMax_ == -1)
    ReceivedRewardsMax_ = Ex::ParseInt(DataManager::Instance()->GetGlobalValue(GlobalType::ReceivedRewardsMax, "0"));
  return ReceivedRewardsMax_;
}

void NetDataMgr::SetTTOBStoreCoin(int32 coins) {
  Console::Info("Coins of the trial: " + std::to_string(coins));
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::TTOBCoinChange, 0, std::to_string(coins));
  TTOBStoreCoin_ = coins;
}

void NetDataMgr::SetTheTrialOfBraveOrderID(int32 order) {
  if (AppGlobal::isServer()) NOT_BUILT;
  TheTrialOfBraveOrderID_ = order;
}

// ---- Not built yet

void NetDataMgr::HandleTheTrialOfBraveInfoRes(Shared<Proto::CS::WarriorInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTheTrialOfBraveEnterRes(Shared<Proto::CS::EnterWarriorRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTheTrialOfBraveEnterResPVP(Shared<Proto::CS::EnterWarriorRes> reply) { NOT_BUILT; }
void NetDataMgr::HandletheTrialOfBravePassLevelRes(Shared<Proto::CS::PassLevelRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTheTrialOfBraveNextLevelRes(Shared<Proto::CS::NextLevelRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTheTrialOfBraveLeaveRes(Shared<Proto::CS::LeaveRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTheTrialOfBraveQuit() { NOT_BUILT; }
void NetDataMgr::SyncBuff() { NOT_BUILT; }
int32 NetDataMgr::AddTTOBRankScoreTotal(bool isHelp) { NOT_BUILT; }
UnitCamp NetDataMgr::PVPGetCamp(uint64 roleId, Proto::CS::SpaceType space) { NOT_BUILT; }
Handle<EntityMonsterNormal> NetDataMgr::GetTTOBImageEntity() { NOT_BUILT; }
void NetDataMgr::HandleTheTrialOfBraveStoreBuyRes(Shared<Proto::CS::StoreBuyRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTheTrialOfBraveStoreSellRes(Shared<Proto::CS::StoreSellRes> reply) { NOT_BUILT; }
void NetDataMgr::HandletheTrialOfBraveHpEnergyAddRes(Shared<Proto::CS::StoreHpEnergyAddRes> reply) { NOT_BUILT; }
void NetDataMgr::TTOBLocalStoreBuy(int32 buff, int32 cost, bool levelGet) { NOT_BUILT; }
void NetDataMgr::TTOBLocalStoreSell(int32 buff, int32 get) { NOT_BUILT; }
void NetDataMgr::TTOBLocalHpEnergyRevive(int32 cost) { NOT_BUILT; }
void NetDataMgr::HandleTTobLastSeasonInfoRes(Shared<Proto::CS::TTOBLastSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTTobSeasonInfoRes(Shared<Proto::CS::TTOBSeasonInfoRes> reply) { NOT_BUILT; }
void NetDataMgr::HandleTTobRankListRes(Shared<Proto::CS::TTOBRankListRes> reply) { NOT_BUILT; }
bool NetDataMgr::InThisAreaTTOB(const std::string& area, int32 rank) { NOT_BUILT; }
std::vector<Shared<Proto::CS::RewardItem>> NetDataMgr::GetRewardByrank(int32 rank) { NOT_BUILT; }
int32 NetDataMgr::SortItem(const Proto::Com::InstanceDropItem& a, const Proto::Com::InstanceDropItem& b) { NOT_BUILT; }
void NetDataMgr::CreateHelpPlayer(int32 roleId, int32 jobId, const std::string& name, int32 level, int32 topLevel,
                                  Shared<LoadFashionInfo> fashion) {
  NOT_SHOWN;
}
