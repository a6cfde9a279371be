/*
 * Moves the cell at one end of ll to the other once it is out of sight. Next chooses the end, and
 * a Step moves at most one cell, changing its place, its name and its position in ll together;
 * these three must stay in agreement. The callback then lets the owner refill it.
 */
#include "ui/widgets/lists/LoopScrollView.h"

#include "engine/ui/Grid.h"
#include "engine/ui/Panel.h"

namespace {

int32 IndexOf(const SceneObject& cell) {
  // The name is where a cell's index is kept, so renaming a cell elsewhere upsets the list.
  auto index = ParseNumber<int32>(cell.name);
  if (!index) Give("the name of a cell is no index: " + cell.name);
  return *index;
}
bool IsSeen(const SceneObject& cell) { return cell.Get<Widget>()->IsVisible(); }

void Shift(SceneObject& cell, Vector3 by, int32 indices) {
  Vector3 place = cell.localPosition + by;
  cell.localPosition = {place.x, place.y, 0};
  cell.name = std::to_string(IndexOf(cell) + indices);
}

}  // namespace

void RecycledCells::Fields(FieldList& f) {
  f("grid", grid)("visibleCount", visibleCount, Optional)("dir", dir, Optional)("limitLow", limitLow, Optional);
  f("limitHigh", limitHigh, Optional);
}

RecycledCells::Move RecycledCells::Next() const {
  // Nothing moves until visibleCount cells have been added and both end cells exist.
  if (ll.empty() || static_cast<int32>(ll.size()) < visibleCount || !ll.front() || !ll.back()) return Move::None;
  auto &first = *ll.front(), &last = *ll.back();
  // This end is tried first, so it wins when both are out of sight, until the last cell has
  // reached limitLow.
  if (!IsSeen(first) && IndexOf(last) != limitLow) return Move::FirstToBack;
  return IsSeen(last) || IndexOf(first) == limitHigh ? Move::None : Move::LastToFront;
}

// --- downwards ---

void BagLoopScrollView::OnEnable() {
  if (viewPanel)
    viewPanel->onClipMove.Add(On<&BagLoopScrollView::Step>(this));
  else
    StartRoutine(Watch());
}
// Undoes OnEnable, so that enabling again doesn't leave two subscriptions or two watching
// routines.
void BagLoopScrollView::OnDisable() {
  if (viewPanel) viewPanel->onClipMove.Remove(On<&BagLoopScrollView::Step>(this));
  StopAllRoutines();
}

Routine BagLoopScrollView::Watch() {
  while (true) {
    AWAIT(Seconds(0.1f));
    Guard("cells of a list", [&] { Step(); });
  }
}

void BagLoopScrollView::Step() {
  const Move move = Next();
  if (move == Move::None) return;
  // With dir 1 and eight cells 0 to 7 added from the top, 7 is at the front and 0 at the back.
  // When 0 is hidden it goes eight heights down and becomes 8.
  const int32 cells = dir * visibleCount;
  const Vector3 way = {0, grid->cellHeight * static_cast<float>(cells), 0};
  Handle<SceneObject> cell;
  if (move == Move::LastToFront) {
    cell = ll.back();
    ll.pop_back();
    Shift(*cell, -way, cells);
    ll.push_front(cell);
  } else {
    cell = ll.front();
    ll.pop_front();
    Shift(*cell, way, -cells);
    ll.push_back(cell);
  }
  onCellInVisible(cell);
}

void BagLoopScrollView::Fields(FieldList& f) {
  RecycledCells::Fields(f);
  f("viewPanel", viewPanel, Optional);
}

// --- to the right ---

void LoopScrollView::Start() { InvokeRepeating(On<&LoopScrollView::Step>(this), 1, 0.1f); }

void LoopScrollView::Step() {
  const Move move = Next();
  if (move == Move::None) return;
  const Vector3 way = {grid->cellWidth * static_cast<float>(visibleCount), 0, 0};
  // The sign is opposite to BagLoopScrollView's: with dir 1 and six cells, one that moves right
  // goes from 9 to 3. The way itself doesn't depend on dir.
  const int32 indices = -dir * visibleCount;
  if (move == Move::LastToFront) {
    auto cell = ll.back();
    ll.pop_back();
    Shift(*cell, way, indices);
    // The cell has its new name and place here, but isn't back in ll yet.
    onCellInVisible(cell);
    ll.push_front(cell);
  } else {
    auto cell = ll.front();
    ll.pop_front();
    Shift(*cell, -way, -indices);
    onCellInVisible(cell);
    ll.push_back(cell);
  }
}
