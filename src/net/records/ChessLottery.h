#pragma once
#include <optional>
#include <vector>

#include "net/records/WebRecBase.h"

// The board game that is played while the rest of the game loads.

struct ReqChessLotteryInfo {
  std::optional<std::string> ch;  // channel; absent in all but the first request
  void Fields(FieldList& f) { f("ch", ch); }
};
struct ReqChessLottery {
  int32 progress = 0;  // % that has been loaded
  void Fields(FieldList& f) { f("progress", progress); }
};

struct ChessLotteryItem {
  int32 id = 0;  // of the reward and of its cell, from 1
  int32 itemId = 0, itemCount = 0;
  void Fields(FieldList& f) { f("id", id)("itemId", itemId)("itemCount", itemCount); }
};

struct ResChessLotteryInfo : WebRecBase {
  bool isFinish = false;
  std::vector<int32> lockList;
  int32 currentIndex = 0;       // the piece's cell; 0: the start
  std::vector<int32> poolList;  // where it has landed
  std::vector<ChessLotteryItem> rewardList;
  std::vector<int32> defaultLockList;  // in place of what isn't locked
  std::string title;                   // its key
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("isFinish", isFinish)("lockList", lockList)("currentIndex", currentIndex)("poolList", poolList);
    f("rewardList", rewardList)("defaultLockList", defaultLockList)("title", title);
  }
};
struct ResChessLottery : WebRecBase {
  int32 id = 0, dicePoint = 0;  // the cell that the piece goes to
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("id", id)("dicePoint", dicePoint);
  }
};
struct ResChessLotteryLockReward : WebRecBase {
  std::vector<int32> lockList;
  void Fields(FieldList& f) {
    WebRecBase::Fields(f);
    f("lockList", lockList);
  }
};
struct ResChessLotteryClear : ResChessLotteryLockReward {};
