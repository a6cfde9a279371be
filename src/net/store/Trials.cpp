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
