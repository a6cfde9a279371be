/*
 * Fills the cells of the board and walks the piece over them. MoveToCell takes a path, Hop
 * prepares one step, and Update slides the piece until the path is used up and the end is
 * announced. SetChessCell has to come before the first walk, because each arrival gives the icon
 * back to the cell just left.
 */
#include "features/activities/lotteries/ChessPieces.h"

#include "core/MessageDispatcher.h"
#include "core/UIMsg.h"
#include "engine/scene/Time.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/SmallWords.h"

void ChessCell::Init(const ChessLotteryItem& item) {
  info = item;
  // The record is kept first, so a cell without an icon still knows its id.
  if (!rewardItem) return;
  rewardItem->SetItemIcon(item.itemId, item.itemCount);
  Show(rewardItem->lbItemNum, false);
}
void ChessCell::SetIconState(bool on) { Show(goIcon, on); }
void ChessCell::PlayTween() {
  if (tweenPress) tweenPress->Play();
}
void ChessCell::Fields(FieldList& f) {
  f("isStart", isStart, Optional)("rewardItem", rewardItem, Optional)("goIcon", goIcon, Optional);
  f("cellPoint", cellPoint)("tweenPress", tweenPress, Optional);
}

void ChessPlayer::SetChessCell(Handle<ChessCell> cell) {
  currentCell = cell;
  cell->SetIconState(false);
  object->SetPosition(cell->cellPoint->Position());
}

void ChessPlayer::MoveToCell(std::vector<Handle<ChessCell>> path) {
  cellList = std::move(path);
  currentIndex = 0;
  // An empty path also reports its end, since the screen waits for that to lift its block.
  if (cellList.empty()) return MessageDispatcher<UIMsg>::SendMessage(UIMsg::Activity_ChessPlayerMoveEnd, 0);
  Hop();
}

void ChessPlayer::Hop() {
  auto& next = cellList[currentIndex];
  next->SetIconState(false);
  if (goModel) goModel->localScale.x = next->cellPoint->Position().x < object->Position().x ? -1 : 1;
  if (tweenPos) tweenPos->Play();
}

void ChessPlayer::Update() {
  if (cellList.empty()) return;
  auto next = cellList[currentIndex];
  const Vector3 goal = next->cellPoint->Position();
  // Speed grows with the piece's scale: speed 2 at scale 0.5 covers 0.02 in a frame of 0.02 s.
  object->SetPosition(Vector3::MoveTowards(object->Position(), goal, speed * object->Scale().x * Time::deltaTime));
  if (Vector3::Distance(object->Position(), goal) > 0.001f * object->Scale().x) return;
  currentCell->SetIconState(true);
  currentCell = next;
  next->PlayTween();
  if (++currentIndex < cellList.size()) return Hop();
  // Cleared before the message, so that a walk started in answer to it isn't wiped out.
  cellList.clear();
  MessageDispatcher<UIMsg>::SendMessage(UIMsg::Activity_ChessPlayerMoveEnd, 0);
}
void ChessPlayer::Fields(FieldList& f) {
  f("goModel", goModel, Optional)("tweenPos", tweenPos, Optional)("speed", speed, Optional);
}
