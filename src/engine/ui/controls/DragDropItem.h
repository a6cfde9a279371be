#pragma once
#include "engine/ui/EventListener.h"

class Button;
class Collider;
class DragScroll;
class Grid;
class TableLayout;

// Marks an object that drag-and-drop items can be let go over.
class DropContainer final : public Component {
 public:
  Handle<SceneObject> reparentTarget;  // where the items go instead of below it
  void Fields(FieldList& f) override;
};

// Goes along with the pointer that drags it and is let go over something.
class DragDropItem : public Component, public PointerEvents {
 public:
  bool cloneOnDrag = false;  // a copy goes along, the item stays

  void Start() override;
  void OnDragStart() final;
  bool OnDrag(Vector2 delta) final;
  void OnDragEnd() final;
  void Fields(FieldList& f) override;

 protected:
  virtual void OnDragDropStart();
  virtual void OnDragDropMove(Vector2 delta);                   // units below the UI root
  virtual void OnDragDropRelease(Handle<SceneObject> surface);  // what lies under the pointer, if anything
  virtual void OnDragDropEnd() {}

  void SetTouchable(bool on);

  Handle<SceneObject> parent;  // at the start of the drag
  Handle<Button> button;       // on it; switched off while it is dragged
  Handle<Collider> collider;   // on it; switched off in place of a button
  Handle<Grid> grid;
  Handle<TableLayout> table;
  Handle<DragScroll> dragScroll;
  bool isDragging = false;
};
