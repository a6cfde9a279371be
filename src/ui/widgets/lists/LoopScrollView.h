#pragma once
#include <deque>

#include "engine/scene/Component.h"

class Grid;
class Panel;

// Long lists shown with a few cells that go from one end to the other. The name of a cell is the index of what it
// shows; whoever fills the list names the first ones, adds them and fills a cell anew when it has moved.
class RecycledCells : public Component {
 public:
  using ChangeDel = Action<Handle<SceneObject>>;

  Handle<Grid> grid;       // its cells are the steps
  int32 visibleCount = 0;  // of cells
  int32 dir = 1;           // 1 or -1: which way the indices grow
  int32 limitLow = 0, limitHigh = 0;
  ChangeDel onCellInVisible;

  void AddCell(Handle<SceneObject> cell) { ll.push_front(cell); }
  void clear() { ll.clear(); }
  void Fields(FieldList& f) override;

 protected:
  enum class Move { None, LastToFront, FirstToBack };
  Move Next() const;
  std::deque<Handle<SceneObject>> ll;  // from one end of what is seen to the other
};

// Downwards. The cells are added from top to bottom.
class BagLoopScrollView final : public RecycledCells {
 public:
  Handle<Panel> viewPanel;  // looked at when it moves; otherwise ten times a second
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  Routine Watch();
  void Step();
};

// To the right. The cells are added from left to right.
class LoopScrollView final : public RecycledCells {
 public:
  void Start() override;

 private:
  void Step();
};
