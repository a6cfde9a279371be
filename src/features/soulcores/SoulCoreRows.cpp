/*
 * Lists the soul cores of the store in a scroll view that reuses a handful of row objects. Refresh
 * and ShowFrom measure the list, then either redraw the rows in place or lay them out through
 * LayFrom. When the scroll view moves a row to another place, OnSoulcoreRowChanged gives it its
 * new number and contents. Row and column numbers start at 1, and the lookups by cell see just the
 * rows that are active now.
 */
#include "features/soulcores/SoulCoreRows.h"

#include "data/data_soulcore.pb.h"
#include "features/soulcores/SoulCoreItemVo.h"
#include "features/soulcores/SoulCoreMaterialItem.h"
#include "features/soulcores/bag/SoulCoreBagItem.h"
#include "features/soulcores/bag/SoulCoreBagScreen.h"
#include "features/soulcores/growth/SoulCoreAdvancing.h"
#include "net/NetDataMgr.h"
#include "net/records/SoulCores.h"
#include "ui/SmallWords.h"
#include "ui/widgets/lists/LoopScrollView.h"

using enum SoulCorepBagPanelType;

// ---- A row

static Handle<SoulCoreBagItem> AddCell(SceneObject& object, SoulCorepBagPanelType type) {
  // Has to come first: SoulCoreAdvanced also lies within the range tested next. That range relies
  // on the order of the enum, so a new value between its ends gets material cells.
  if (type == SoulCoreAdvanced) return object.Add<SoulCoreBagAdvancedItem>();
  if (type >= SoulCoreMultiResolve && type <= SoulCoreFuse) return object.Add<SoulCoreMaterialItem>();
  return object.Add<SoulCoreBagItem>();
}

// Replaces the cells of the row, since their class depends on the panel type. The old ones are
// emptied and destroyed at once, before new components go onto the same control objects.
void SoulCoreBagItemRow::InitSoulCoreRow(SoulCorepBagPanelType panelType) {
  for (auto& item : bagItems) {
    item->UpdateSoulCoreItem(nullptr);
    DestroyNow(item);
  }
  bagItems.clear();
  bagPanelType = panelType;
  auto view = mControl->bagPanel ? mControl->bagPanel->Get<ScrollView>() : nullptr;
  for (int32 column = 1; auto& control : mControl->soulCoreItems) {
    control->bagPanel = mControl->bagPanel;
    if (view) control->btnSoulCoreItem->GetOrAdd<DragScroll>()->scrollView = view;
    auto item = AddCell(*control->object, panelType);
    item->mControl = control;
    item->rowIndex = rowIndex;
    item->colIndex = column++;
    bagItems.push_back(item);
  }
}

void SoulCoreBagItemRow::UpdateSoulCoreRow(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType) {
  if (bagItems.empty() || panelType != bagPanelType) InitSoulCoreRow(panelType);
  for (auto& item : bagItems) item->UpdateSoulCoreItem(showType, panelType);
}

void SoulCoreBagItemRow::ResetSoulCoreRowIndex(int32 row) {
  rowIndex = row;
  for (auto& item : bagItems) item->rowIndex = row;
}

// ---- The list

void SoulCoreRows::Measure(int32 count) {
  // Rounds up to whole rows and keeps at least kFewest. With four to a row, 10 cores need 3 rows
  // but give limit 4 and showNum 4; 18 cores give 5 and 5; 40 cores give limit 10, still with 5
  // row objects.
  const int32 perRow = SoulCoreBagScreen::s_GridNumPreRow;
  limit = std::max((count + perRow - 1) / perRow, kFewest);
  showNum = std::min(limit, kFewest + 1);
  loopScrollView->visibleCount = showNum;
  loopScrollView->limitLow = 1;
  loopScrollView->limitHigh = limit;
  loopScrollView->onCellInVisible = On<&SoulCoreRows::OnSoulcoreRowChanged>(this);
}

void SoulCoreRows::Refresh(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType, int32 count) {
  // Measure overwrites showNum, so the old value is kept for the comparison. If the list shrinks
  // to limit 8 while curRow is 6 and 5 rows show, 6 + 5 - 1 passes the end and the list is laid
  // out from row 4.
  const int32 before = showNum;
  Measure(count);
  // Rows beyond the end, or missing ones: the list has to be laid out anew.
  if (rows_.empty() || before != showNum || curRow + showNum - 1 > limit || panelType != panelType_)
    return ShowFrom(showType, panelType, count, std::clamp(curRow, 1, limit - showNum + 1));
  showType_ = showType;
  for (auto& row : rows_)
    if (row->object->ActiveSelf()) row->UpdateSoulCoreRow(showType, panelType);
}

void SoulCoreRows::ShowFrom(SoulCoreBagShowType showType, SoulCorepBagPanelType panelType, int32 count,
                            int32 firstRow) {
  Measure(count);
  showType_ = showType;
  panelType_ = panelType;
  LayFrom(firstRow);
}

// Lays the rows out one after another from firstRow. Row objects are added when too few exist and
// are never removed here; those beyond showNum are switched off and stay out of the scroll view.
void SoulCoreRows::LayFrom(int32 firstRow) {
  curRow = firstRow;
  while (static_cast<int32>(rows_.size()) < showNum) {
    auto control = AddChild(soulCoreItemGrid->object, soulCoreItemRow);
    control->bagPanel = bagPanel;
    auto row = control->Add<SoulCoreBagItemRow>();
    row->mControl = control;
    rows_.push_back(row);
  }
  ::Show(soulCoreItemRow, false);
  // Those that have changed places come back to the order of the list.
  loopScrollView->clear();
  for (int32 i = 0; i < static_cast<int32>(rows_.size()); i++) {
    auto& row = rows_[static_cast<size_t>(i)];
    row->object->SetActive(i < showNum);
    if (i >= showNum) continue;
    row->ResetSoulCoreRowIndex(i + curRow);
    // The name carries the row number: OnSoulcoreRowChanged reads it back from there.
    row->object->name = std::to_string(i + curRow);
    row->UpdateSoulCoreRow(showType_, panelType_);
    loopScrollView->AddCell(row->object);
  }
  soulCoreItemGrid->Reposition();
  if (auto view = bagPanel->Get<ScrollView>()) view->ResetPosition();
}

Handle<SoulCoreBagItem> SoulCoreRows::ScrollTo(int32 row, int32 column) {
  // Moves the window no further than needed. With 5 rows from row 1, row 8 makes it start at 4;
  // with the window at 6, row 3 makes it start at 3. A row already inside leaves it alone.
  const int32 first = std::clamp(curRow, row - showNum + 1, row);
  if (first != curRow) LayFrom(first);
  auto cell = CellAt(row, column);
  if (!cell) return nullptr;
  const Rect view = bagPanel->View();
  const float half = soulCoreItemGrid->cellHeight / 2;
  const float y = bagPanel->object->InverseTransformPoint(cell->object->Position()).y;
  // How far to move so that the whole height of the cell is in view; zero if it is already. The
  // view must be at least one cell high, or the bounds of the clamp cross.
  const float way = std::clamp(y, view.y + half, view.y + view.height - half) - y;
  if (auto list = bagPanel->Get<ScrollView>()) list->MoveRelative({0, way});
  return cell;
}

void SoulCoreRows::ScrollTo(int32 coreId) {
  // Searches the store, not the cells, because the core may be in a row that is not laid out.
  for (int32 row = 1; row <= limit; row++)
    for (int32 column = 1; column <= SoulCoreBagScreen::s_GridNumPreRow; column++)
      if (auto core = Store()->GetSoulCoreInfoByPos(row, column, showType_, -1); core && core->sInfo->Id == coreId)
        ScrollTo(row, column);
}

void SoulCoreRows::OnSoulcoreRowChanged(Handle<SceneObject> moved) {
  auto row = moved ? moved->Get<SoulCoreBagItemRow>() : nullptr;
  if (!row) return;
  // A name that is not a number counts as row 1.
  row->ResetSoulCoreRowIndex(ParseNumber<int32>(moved->name).value_or(1));
  row->UpdateSoulCoreRow(showType_, panelType_);
  // The moved row may have gone to either end, so the first row is found anew as the lowest number
  // among the active ones.
  curRow = row->rowIndex;
  for (auto& other : rows_)
    if (other->object->ActiveSelf()) curRow = std::min(curRow, other->rowIndex);
}

std::vector<Handle<SoulCoreBagItem>> SoulCoreRows::Cells() const {
  std::vector<Handle<SoulCoreBagItem>> cells;
  for (auto& row : rows_)
    for (auto& item : row->bagItems)
      if (row->object->ActiveSelf() && item->mBagItemVo) cells.push_back(item);
  return cells;
}

Handle<SoulCoreBagItem> SoulCoreRows::CellAt(int32 row, int32 column) const {
  // Compares the numbers kept in the cells: once rows have been moved, their place in rows_ no
  // longer tells which row they show.
  for (auto& cell : Cells())
    if (cell->rowIndex == row && cell->colIndex == column) return cell;
  return nullptr;
}
Handle<SoulCoreBagItem> SoulCoreRows::CellOf(int32 coreId) const {
  for (auto& cell : Cells())
    if (cell->mBagItemId == coreId) return cell;
  return nullptr;
}
Handle<SceneObject> SoulCoreRows::ButtonOf(int32 dataId, bool isFree) const {
  for (auto& cell : Cells())
    if (cell->mBagItemVo->sData->id() == dataId && !(isFree && cell->IsEquip())) return cell->mControl->btnSoulCoreItem;
  return nullptr;
}
