/*
 * Lays out widgets of differing sizes in a row or a column, by their own measures instead of cells
 * of one size. Reposition gathers the active children, tells them which grid they belong to and
 * lets Line set their positions. From then on a child's Update watches its size along the grid and
 * calls Reposition again when it differs from the last one seen. A child knows its grid only after
 * a first Reposition or SetGrid; until then its Update does nothing.
 */
#include "ui/widgets/lists/UIAdapitionGrid.h"

#include "engine/ui/ScrollView.h"

// --- things ---

void UIAdapitionWidget::Awake() {
  if (!context) context = Get<Widget>();
}

float UIAdapitionWidget::Width() const { return context ? static_cast<float>(context->Width()) : 0; }
float UIAdapitionWidget::Height() const { return context ? static_cast<float>(context->Height()) : 0; }

// How far the middle of the widget lies from its object. Line subtracts it from the middle of the
// slot: with a height of 40 a centred pivot gives 0, while a top one gives -20, which puts the
// object 20 higher, at the upper edge.
float UIAdapitionWidget::GetVerticalOffsetPos() const {
  if (!context) return 0;
  const bool isMiddle = context->pivot >= Pivot::Left && context->pivot <= Pivot::Right;
  const float offset = context->object == object ? 0 : context->object->localPosition.y;
  return offset - (isMiddle ? 0 : Height() / 2);
}

void UIAdapitionWidget::SetWidget(Handle<Widget> widget) {
  if (widget) context = widget;
}

void UIAdapitionWidget::Update() {
  if (!uiGrid || !uiGrid->autoReposition) return;
  const float size = uiGrid->arrangement == Arrangement::Vertical ? Height() : Width();
  // The new size is stored before the layout runs, so one change causes one Reposition. As lastVal
  // starts at 0, the first Update with a size counts as a change, too.
  if (std::exchange(lastVal, size) != size) uiGrid->Reposition();
}

// --- the grid ---

void UIAdapitionGrid::Start() {
  // Comes before the first layout, because ConstrainWithinPanel does nothing without the panel.
  mPanel = object->GetAbove<Panel>();
  Init();
  if (isStartReposition) Reposition();
}

// Those that are seen with the grid, which a page may hide by now.
std::vector<Handle<UIAdapitionWidget>> UIAdapitionGrid::GetChild() const {
  std::vector<Handle<UIAdapitionWidget>> widgets;
  for (SceneObject* child : object->Children())
    if (auto widget = child->Get<UIAdapitionWidget>(); widget && child->ActiveSelf()) widgets.push_back(widget);
  return widgets;
}

void UIAdapitionGrid::Reposition() {
  auto widgets = GetChild();
  for (auto& widget : widgets) widget->uiGrid = this;
  const bool isRow = arrangement == Arrangement::Horizontal;
  const int32 place = static_cast<int32>(pivot);
  // Pivots count row by row, three to a row: a remainder of 2 is the right column, and 6 to 8 are
  // the bottom row.
  if (!widgets.empty()) Line(widgets, isRow, isRow ? place % 3 == 2 : place >= 6);
  if (keepWithinPanel) ConstrainWithinPanel();
}

// The first one stands at the origin, and the others to the right or below; from the end it is the last one, with the
// others to the left or above.
void UIAdapitionGrid::Line(const std::vector<Handle<UIAdapitionWidget>>& widgets, bool isRow, bool fromEnd) {
  const float padding = isRow ? paddingWidth : paddingHeight;
  // A row runs to the right (+1) and from its end to the left (-1); a column runs down (-1) and
  // from its end up (+1).
  const float direction = isRow != fromEnd ? 1 : -1;
  auto sizeOf = [&](const UIAdapitionWidget& widget) { return isRow ? widget.Width() : widget.Height(); };
  float at = 0, total = 0;
  for (size_t i = 0; i < widgets.size(); i++) {
    auto& widget = *widgets[fromEnd ? widgets.size() - 1 - i : i];
    const float size = sizeOf(widget);
    // Half of this size here and the other half after placing it keep "at" on the edge between two
    // widgets. Widths 100 and 60 with a padding of 5: the first stands at 0, its edge is at 50,
    // the second stands at 50 + 5 + 30 = 85, and the total is 165.
    if (i > 0) at += direction * (padding + size / 2);
    if (isRow)
      widget.object->localPosition = {at, 0, 0};
    else
      widget.object->localPosition = {0, at - widget.GetVerticalOffsetPos(), 0};
    at += direction * size / 2;
    total += size + (i > 0 ? padding : 0);
  }
  if (!isRow) mTotalHeight = total;
}

void UIAdapitionGrid::ConstrainWithinPanel() {
  if (!mPanel) return;
  mPanel->ConstrainTargetToBounds(object);
  if (auto view = mPanel->Get<ScrollView>()) view->UpdateScrollBars();
}

void UIAdapitionGrid::Fields(FieldList& f) {
  f("arrangement", arrangement, Optional)("pivot", pivot, Optional)("paddingWidth", paddingWidth, Optional);
  f("paddingHeight", paddingHeight, Optional)("keepWithinPanel", keepWithinPanel, Optional);
  f("isStartReposition", isStartReposition, Optional)("autoReposition", autoReposition, Optional);
}
