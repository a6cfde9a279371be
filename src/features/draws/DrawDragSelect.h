#pragma once
#include <vector>

#include "ui/widgets/lists/CustomScrollView.h"

class DragObject;
class Sprite;

// Turns a ring of cards by drags, and brings one to the middle by a tap. The cards hand on what a pointer does to them.
class DrawDragSelect : public Component {
 public:
  std::vector<Handle<CustomItem>> cardItems;
  Handle<CustomScrollView> CardsCScrollView;
  Handle<DragObject> DragBack;  // what lies behind the cards
  int32 sDragDistance = 5;      // pixels

  void RegisterUIEvents();
  bool bHaveDrag() const { return havedrag; }
  void SetHaveDrag(bool drag);
  virtual void OnDragPanel(Vector2 delta);
  virtual void OnPressPanel(bool pressed);

  void Start() override { RegisterUIEvents(); }
  void Update() override;
  void Fields(FieldList& f) override;

 protected:
  Handle<Sprite> TappedSprite() const;  // the topmost one under the finger

 private:
  void SelectTapped();
  bool havedrag = false;  // since the last release
};
