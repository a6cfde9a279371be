#pragma once
#include <vector>

#include "ui/widgets/CustomScrollView.h"

class DragObject;

// Turns a ring of card pools by drags, and chooses one by a tap.
class DrawDragSelect : public Component {
 public:
  std::vector<Handle<CustomItem>> cardItems;
  Handle<CustomScrollView> CardsCScrollView;
  Handle<DragObject> DragBack;
  int32 sDragDistance = 5;

  bool bHaveDrag() const { return bHaveDrag_; }
  void SetHaveDrag(bool drag) {
    bHaveDrag_ = drag;
    CardsCScrollView->SetIsDrag(drag);
  }
  virtual void OnDragPanel(Vector2 delta) { NOT_SHOWN; }
  virtual void OnPressPanel(bool pressed) { NOT_SHOWN; }
  void Fields(FieldList& f) override;

 private:
  bool bHaveDrag_ = false;
};
