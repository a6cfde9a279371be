/*
 * Keeps the chess lottery's state as the server's answers change it. The info answer has to come
 * first, as the other handlers and getters use info untested. A draw leaves its one id in
 * poolList, and a lock reward empties it.
 */
#include "features/activities/lotteries/ChessLotteryInfoManager.h"

#include "data/DataManager.h"
#include "data/Language.h"

void ChessLotteryInfoManager::HandleChessLotteryInfoRes(Shared<ResChessLotteryInfo> res) {
  info = res;
  if (info->lockList.empty()) info->lockList = info->defaultLockList;
}
void ChessLotteryInfoManager::HandleChessLotteryRes(Shared<ResChessLottery> res) {
  info->poolList = {res->id};
  isLottery = true;
}
void ChessLotteryInfoManager::HandleChessLotteryLockRewardRes(Shared<ResChessLotteryLockReward> res) {
  info->poolList.clear();
  info->lockList = res->lockList;
  isLottery = true;
}
void ChessLotteryInfoManager::HandleChessLotteryClearRes(Shared<ResChessLotteryClear> res) {
  info->lockList = res->lockList;
  isLottery = true;
}

std::string ChessLotteryInfoManager::GetTitle() const { return info->title.empty() ? "" : GetUIText(info->title); }
std::vector<ChessLotteryItem> ChessLotteryInfoManager::RewardsOf(const std::vector<int32>& ids) const {
  std::vector<ChessLotteryItem> rewards;
  // Follows the order of the ids; an id given twice yields its reward twice, and an unknown one is
  // skipped.
  for (int32 id : ids)
    if (auto reward = std::ranges::find(info->rewardList, id, &ChessLotteryItem::id); reward != info->rewardList.end())
      rewards.push_back(*reward);
  return rewards;
}
