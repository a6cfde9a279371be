/*
 * Lets an object, or a copy of it, follow the pointer and settle where it is let go. The pointer
 * events are final and only keep the isDragging flag; the work lies in the virtual OnDragDrop
 * methods, which subclasses can replace. A start leads to OnDragDropStart, each move to
 * OnDragDropMove in units, and the end to OnDragDropRelease with the object under the pointer.
 */
#include "engine/ui/controls/DragDropItem.h"

#include "engine/physics/Collider.h"
#include "engine/ui/EventCamera.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UIRoot.h"
#include "engine/ui/controls/Button.h"

void DragDropItem::Start() {
  button = Get<Button>();
  collider = Get<Collider>();
  dragScroll = Get<DragScroll>();
}

void DragDropItem::OnDragStart() {
  if (!Enabled() || isDragging) return;
  if (!cloneOnDrag) {
    isDragging = true;
    OnDragDropStart();
    return;
  }
  auto copy = object->Copy(object->Parent());
  auto item = copy->Get<DragDropItem>();
  // OnDragDropStart needs the button, the collider and the scroll handle at once, so they are
  // looked up now and not left to a later Start.
  item->Start();
  // Set before the drag is handed over, so that a start event reaching the copy stops at the first
  // check and makes no further copy.
  item->isDragging = true;
  EventCamera::DragInstead(copy);
  item->OnDragDropStart();
}

bool DragDropItem::OnDrag(Vector2 delta) {
  if (!isDragging) return false;
  // Pixels become units of the parent's space, in which localPosition is counted. On a display 720
  // high, 9 pixels are 8 units directly below an unscaled parent under the root.
  OnDragDropMove(delta * UIRoot::PixelsToUnits(*object));
  return true;
}

void DragDropItem::OnDragEnd() {
  // Clears the flag before the release runs, so a second end event, or one without a start, does
  // nothing.
  if (!std::exchange(isDragging, false)) return;
  OnDragDropRelease(EventCamera::CurrentTouch().current);
}

void DragDropItem::OnDragDropStart() {
  // While it can be touched, the item under the pointer could itself be found as the surface at
  // the end.
  SetTouchable(false);
  if (dragScroll) dragScroll->SetEnabled(false);
  parent = object->Parent();
  grid = parent ? parent->GetAbove<Grid>() : nullptr;
  table = parent ? parent->GetAbove<TableLayout>() : nullptr;
}

void DragDropItem::OnDragDropMove(Vector2 delta) { object->localPosition += Vector3(delta); }

void DragDropItem::OnDragDropRelease(Handle<SceneObject> surface) {
  // The copy is thrown away wherever it lands, and no parent or grid changes. A subclass in which
  // such a drop should count has to override this method.
  if (cloneOnDrag) {
    Destroy(object);
    OnDragDropEnd();
    return;
  }
  SetTouchable(true);
  auto container = surface ? surface->GetAbove<DropContainer>() : nullptr;
  // Without a container the item keeps its parent, and the layout found below puts it back in its
  // row.
  if (container) object->SetParent(container->reparentTarget ? container->reparentTarget : container->object);
  // SetParent may have moved the item, so the handles from the start of the drag are looked up
  // anew. The layout asked to arrange itself is the one where the item now lies.
  parent = object->Parent();
  grid = parent ? parent->GetAbove<Grid>() : nullptr;
  table = parent ? parent->GetAbove<TableLayout>() : nullptr;
  if (dragScroll) dragScroll->SetEnabled(true);
  if (table) table->RepositionLater();
  if (grid) grid->RepositionLater();
  OnDragDropEnd();
}

void DragDropItem::SetTouchable(bool on) {
  // A button comes first; the collider is switched only on an item without one.
  if (button)
    button->SetEnabled(on);
  else if (collider)
    collider->SetEnabled(on);
}

void DropContainer::Fields(FieldList& f) { f("reparentTarget", reparentTarget, Optional); }
void DragDropItem::Fields(FieldList& f) { f("cloneOnDrag", cloneOnDrag, Optional); }
