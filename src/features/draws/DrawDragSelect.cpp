#include "features/draws/DrawDragSelect.h"

#include "ui/widgets/DragObject.h"

void DrawDragSelect::Fields(FieldList& f) {
  f("cardItems", cardItems, 5)("CardsCScrollView", CardsCScrollView)("DragBack", DragBack);
  f("sDragDistance", sDragDistance, Optional);
}
