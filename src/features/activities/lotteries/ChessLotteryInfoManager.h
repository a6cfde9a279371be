/*
 * Keeps the latest reply about the board game and answers the screen's questions from it: what
 * stands on the board, what is locked and where the piece is. The id lists become rewards through
 * one helper.
 */
#pragma once
#include "net/records/ChessLottery.h"

// The board game as the server has told it.
class ChessLotteryInfoManager {
 public:
  Shared<ResChessLotteryInfo> info;
  bool isLottery = false;  // it has been played, so its end is to be told

  void HandleChessLotteryInfoRes(Shared<ResChessLotteryInfo> res);
  void HandleChessLotteryRes(Shared<ResChessLottery> res);
  void HandleChessLotteryLockRewardRes(Shared<ResChessLotteryLockReward> res);
  void HandleChessLotteryClearRes(Shared<ResChessLotteryClear> res);
  void ClearPoolList() { info->poolList.clear(); }

  // True once a reply with rewards is held; the inline getters below read info unchecked, so they
  // need it.
  bool IsInActive() const { return info && !info->rewardList.empty(); }
  bool IsFinish() const { return info->isFinish; }
  const std::vector<ChessLotteryItem>& GetChessLotteryItemInfoList() const { return info->rewardList; }
  // The list comes by value, so the closing tip can extend it without changing the reply.
  std::vector<ChessLotteryItem> GetChessLotteryItemList(bool isLock) const {
    return RewardsOf(isLock ? info->lockList : info->poolList);
  }
  std::vector<ChessLotteryItem> GetDefaultList() const { return RewardsOf(info->defaultLockList); }
  static bool IsSpecial(int32 id) { return id == 9 || id == 12 || id == 18; }  // better not lost
  int32 GetCurrentIndex() const { return info->currentIndex; }
  std::string GetTitle() const;

 private:
  std::vector<ChessLotteryItem> RewardsOf(const std::vector<int32>& ids) const;
};
