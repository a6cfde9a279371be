#pragma once
#include <vector>

#include "core/UIMsg.h"
#include "features/activities/lotteries/ChessPieces.h"
#include "ui/Screen.h"

class ChessLotteryInfoManager;
class ChessLotteryScreenControl;
template <class T>
struct Message;

// A board game for while the rest of the game loads: a die moves a piece to rewards, and three of them can be kept.
class ChessLotteryScreen final : public Screen<ChessLotteryScreenControl> {
 public:
  static Ptr<ChessLotteryInfoManager> InfoManager();
  void OnLoadSuccess() override;
  void OnClose() override;

 private:
  using Icons = std::vector<Handle<ItemShowCompent>>;
  void InitCells();
  void ShowRow(bool isLock);
  Routine ShowPercent();
  Handle<ChessCell> CellOf(int32 id) const;
  std::vector<Handle<ChessCell>> PathTo(int32 id) const;
  void OnClickThrow();
  void OnClickLock();
  void OnClickClear();
  void OnClickClose();
  void CloseTip();
  void OnThrown(const Message<UIMsg>& message);
  void OnMoveEnd();
  void OnLocked();
  void OnCleared();
  Icons lockRewardItemList, poolRewardItemList;
};
