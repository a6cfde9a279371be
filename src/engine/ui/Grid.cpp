/*
 * Sets the local positions of an object's children, in cells of one size or in rows and columns
 * fitted to their contents. Reposition collects and sorts the children, hands them to the Place of
 * the derived class, and only then turns to the panel, the scroll view above and the listeners,
 * which so meet the new positions. RepositionLater merely queues the arranger in the shared
 * Layout, unless it already waits there.
 */
#include "engine/ui/Grid.h"

#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "lang/Lists.h"
#include "lang/Statics.h"

void Arranger::Fields(FieldList& f) {
  f("hideInactive", hideInactive, Optional)("keepWithinPanel", keepWithinPanel, Optional);
}

std::vector<Handle<SceneObject>> Arranger::GetChildList() const {
  std::vector<Handle<SceneObject>> children;
  // A child's own switch counts, not those above it, so a list can be arranged while its parent is
  // hidden.
  for (SceneObject* child : object->Children())
    if (!hideInactive || child->ActiveSelf()) children.push_back(child);
  SortChildren(children);
  return children;
}

void Arranger::Reposition() {
  Place(GetChildList());
  if (keepWithinPanel) {
    if (auto panel = object->GetAbove<Panel>()) {
      panel->ConstrainTargetToBounds(object);
      if (auto view = panel->Get<ScrollView>()) view->UpdateScrollBars();
    }
  }
  // The list above is only noted here; several arrangers under it leave a single entry.
  auto& changed = Global<Layout>().changed_;
  if (auto list = object->GetAbove<ScrollView>(); list && !Has(changed, list)) changed.push_back(list);
  onReposition();
}

void Arranger::RepositionLater() {
  auto& waiting = Global<Layout>().waiting_;
  if (!Has(waiting, Handle<Arranger>(this))) waiting.push_back(this);
}

// --- grid ---

void Grid::Fields(FieldList& f) {
  Arranger::Fields(f);
  f("arrangement", arrangement, Optional)("maxPerLine", maxPerLine, Optional);
  f("cellWidth", cellWidth, Optional)("cellHeight", cellHeight, Optional);
  f("pivot", pivot, Optional)("sorting", sorting, Optional);
}

void Grid::SortChildren(std::vector<Handle<SceneObject>>& children) const {
  using Child = const Handle<SceneObject>&;
  switch (sorting) {
    case Sorting::None: break;
    case Sorting::Alphabetic: return Sort(children, [](Child a, Child b) { return a->name < b->name; });
    case Sorting::Horizontal:
      return Sort(children, [](Child a, Child b) { return a->localPosition.x < b->localPosition.x; });
    case Sorting::Vertical:
      // Higher ones first, since Place goes downwards.
      return Sort(children, [](Child a, Child b) { return a->localPosition.y > b->localPosition.y; });
    case Sorting::Custom:
      if (onCustomSort) Sort(children, [&](Child a, Child b) { return onCustomSort(a, b); });
  }
}

void Grid::Place(const std::vector<Handle<SceneObject>>& children) {
  int32 count = static_cast<int32>(children.size());
  // Zero or less puts all in one line. It is at least 1, or an empty list would divide by zero
  // below.
  int32 perLine = maxPerLine > 0 ? maxPerLine : std::max(count, 1);
  bool isVertical = arrangement == Arrangement::Vertical;

  // The pivot's place between the first and the last cell.
  int32 lastAlong = std::min(count, perLine) - 1, lastLine = (count - 1) / perLine;
  // Five children in rows of three, with cells of 200 and a share of (0.5, 0.5), give left -200
  // and top 100; the fifth then stands at 0, -100.
  Vector2 share = PlaceOf(pivot);
  float left = -share.x * static_cast<float>(isVertical ? lastLine : lastAlong) * cellWidth;
  float top = (1 - share.y) * static_cast<float>(isVertical ? lastAlong : lastLine) * cellHeight;

  for (int32 i = 0; i < count; i++) {
    int32 along = i % perLine, line = i / perLine;
    Vector3& position = children[static_cast<size_t>(i)]->localPosition;
    position.x = left + static_cast<float>(isVertical ? line : along) * cellWidth;
    position.y = top - static_cast<float>(isVertical ? along : line) * cellHeight;
  }
}

// --- table ---

void TableLayout::Fields(FieldList& f) {
  Arranger::Fields(f);
  f("columns", columns, Optional)("padding", padding, Optional)("growsUp", growsUp, Optional);
}

void TableLayout::Place(const std::vector<Handle<SceneObject>>& children) {
  size_t perRow = columns > 0 ? static_cast<size_t>(columns) : std::max<size_t>(children.size(), 1);
  std::vector<Bounds> cells;
  // One row more than the full ones, for a last row that is only partly filled.
  std::vector<float> widths(perRow), heights(children.size() / perRow + 1);
  for (size_t i = 0; i < children.size(); i++) {
    // All are measured before the first is moved, as a column's width needs every row. A child
    // without bounds counts as a point, so it adds nothing but padding.
    cells.push_back(Layout::BoundsOf(*children[i], *object).value_or(Bounds{children[i]->localPosition, {}}));
    widths[i % perRow] = std::max(widths[i % perRow], cells[i].extents.x * 2);
    heights[i / perRow] = std::max(heights[i / perRow], cells[i].extents.y * 2);
  }
  float left = 0, top = 0;
  for (size_t i = 0; i < children.size(); i++) {
    float height = heights[i / perRow] + padding.y * 2;
    if (i % perRow == 0) {
      left = 0;
      // Top is the row's upper edge, so it rises before a row is placed, or falls after it. With a
      // height of 30 and padding of 5, the first row spans 0 to 40, or 0 to -40.
      if (growsUp) top += height;
    }
    Vector3& position = children[i]->localPosition;
    // Shifted by the distance between the edges, not set to the cell's corner, because a child's
    // position may lie anywhere in its bounds.
    position.x += left + padding.x - cells[i].Min().x;
    position.y += top - padding.y - cells[i].Max().y;
    left += widths[i % perRow] + padding.x * 2;
    if (!growsUp && i % perRow == perRow - 1) top -= height;
  }
}
