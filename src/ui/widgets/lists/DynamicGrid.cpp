#include "ui/widgets/lists/DynamicGrid.h"

#include "engine/scene/Time.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"

void DynamicGrid::Awake() { grid->onReposition.Add(On<&DynamicGrid::OnGridRefresh>(this)); }

void DynamicGrid::OnGridRefresh() {
  if (isAbleStart) InitItem();
}

void DynamicGrid::UpdateIndexList() {
  indexList.clear();
  auto& children = grid->object->Children();
  for (size_t i = 0; i < children.size(); i++)
    if (children[i]->ActiveSelf()) indexList.push_back(static_cast<int32>(i));
}

DynamicGrid::Lines DynamicGrid::GetUpdateInfo() const {
  const Panel& panel = *scrollView->GetPanel();
  const bool isRow = grid->arrangement == Arrangement::Horizontal;
  auto lines = [](float size, float offset, float before, float cell) {
    return Lines{ToInt(std::ceil((std::abs(offset) - std::abs(before)) / cell)),
                 ToInt(std::ceil((size + std::abs(offset)) / cell)), 1};
  };
  // Any other movement leaves all zeros, and Show then finds no line.
  Lines info;
  if (scrollView->movement == Movement::Horizontal) {
    info = lines(panel.ViewSize().x, panel.clipOffset.x, originialOffset.x, grid->cellWidth);
    if (!isRow) info.cells = grid->maxPerLine;
  } else if (scrollView->movement == Movement::Vertical) {
    info = lines(panel.ViewSize().y, panel.clipOffset.y, originialOffset.y, grid->cellHeight);
    if (isRow) info.cells = grid->maxPerLine;
  }
  return info;
}

void DynamicGrid::Show(int32 from, const Lines& lines) {
  for (int32 line = std::max(from, 1); line <= lines.last; line++)
    for (int32 cell = 0; cell < lines.cells; cell++) {
      const auto key = static_cast<size_t>((line - 1) * lines.cells + cell);
      // The key counts active cells only, indexList turns it into the child's place, and insert
      // lets each place through once per layout.
      if (key < indexList.size() && shown_.insert(indexList[key]).second) OnShowItemCallback(indexList[key]);
    }
  originialOffset = scrollView->GetPanel()->clipOffset;
}

void DynamicGrid::InitItem() {
  shown_.clear();
  UpdateIndexList();
  Show(1, GetUpdateInfo());
  isInit = true;
}

void DynamicGrid::Update() {
  if (!isAbleStart) return;
  if (!isInit) return InitItem();
  if (scrollView->GetPanel()->clipOffset == originialOffset) return;
  // Time adds up only while the offset differs from that of the last look.
  if (timeCount < interval) {
    timeCount += Time::deltaTime;
    return;
  }
  timeCount = 0;
  const Lines lines = GetUpdateInfo();
  Show(lines.last - lines.moved, lines);
}

void DynamicGrid::Fields(FieldList& f) { f("grid", grid)("scrollView", scrollView)("interval", interval, Optional); }
