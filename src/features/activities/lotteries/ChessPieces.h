#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"
#include "net/records/ChessLottery.h"

class ItemShowCompent;
class TweenPlayer;

class ChessCell final : public Component {
 public:
  bool isStart = false;
  Handle<ItemShowCompent> rewardItem;
  Handle<SceneObject> goIcon, cellPoint;  // the icon makes way for the piece
  Handle<TweenPlayer> tweenPress;
  void Init(const ChessLotteryItem& item);
  int32 GetChessCellId() const { return isStart ? 0 : info.id; }
  void SetIconState(bool on);
  void PlayTween();
  void Fields(FieldList& f) override;

 private:
  ChessLotteryItem info;
};

// Walks from cell to cell.
class ChessPlayer final : public Component {
 public:
  Handle<SceneObject> goModel;
  Handle<TweenPlayer> tweenPos;  // a hop
  float speed = 2;               // of its own units, a second
  void MoveToCell(std::vector<Handle<ChessCell>> path);
  void SetChessCell(Handle<ChessCell> cell);  // it stands there at once
  Handle<ChessCell> GetCurrentChessCell() const { return currentCell; }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  void Hop();
  Handle<ChessCell> currentCell;
  std::vector<Handle<ChessCell>> cellList;
  size_t currentIndex = 0;
};
