#pragma once
#include "engine/ui/EventListener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"

class ScrollBar;

NAMED_ENUM(Movement, Horizontal, Vertical, Unrestricted, Custom);

// Moves the contents of the panel on its object behind the clip region.
class ScrollView final : public Component {
 public:
  Movement movement = Movement::Horizontal;
  Pivot contentPivot = Pivot::TopLeft;  // where the content stands at the start
  Handle<ScrollBar> horizontalBar, verticalBar;
  Event<> onDragStarted, onDragFinished;
  Event<> onMomentumMove;  // after each move by hand

  bool CanMoveHorizontally() const { return movement != Movement::Vertical; }
  bool CanMoveVertically() const { return movement != Movement::Horizontal; }
  Handle<Panel> GetPanel() const;
  Bounds GetBounds() const;  // of the active widgets, in the panel's own units

  void ResetPosition();                  // to the start
  void SetDragAmount(float x, float y);  // 0 left or top, 1 right or bottom
  void UpdatePosition();                 // where its bars say, or back inside its bounds: after the content has changed
  void UpdateScrollBars();
  void Scroll(float amount);      // one notch of a mouse wheel is 0.1; above 0 towards the start
  void MoveRelative(Vector3 by);  // in the panel's own units
  bool RestrictWithinBounds();    // says whether it had to move

  // By hand: pressed, dragged by so many screen pixels, let go.
  void Press(bool pressed);
  void Drag(Vector2 delta);

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void OnBarChange();
  bool isDragging_ = false, isShowingBars_ = false;
};

// Lets a drag on this object scroll a view: the given one, or the nearest above.
class DragScroll final : public Component, public PointerEvents {
 public:
  Handle<ScrollView> scrollView;
  Handle<ScrollView> GetView() const;
  void OnPress(bool pressed) override;
  bool OnDrag(Vector2 delta) override;
  void Fields(FieldList& f) override;
};

// Pulls its object to a place. A panel on it keeps its clip region where it is.
class SpringMove final : public Component {
 public:
  Vector3 target;       // local
  float strength = 10;  // the higher, the sooner it is there
  Event<> onFinished;
  static Handle<SpringMove> Begin(Handle<SceneObject> object, Vector3 target, float strength);
  void Update() override;
  void Fields(FieldList& f) override;
};

// Keeps one child of its object in the middle of the scroll view above. Switching it on chooses the nearest.
class CenterOnChild final : public Component {
 public:
  float springStrength = 8;
  Event<Handle<SceneObject>> onCenter;  // a child has been chosen
  Event<> onFinished;                   // and has arrived

  Handle<SceneObject> CenteredObject() const { return centered_; }
  void CenterOn(Handle<SceneObject> child);
  void Recenter();  // on the nearest child
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  void OnArrived();
  Handle<ScrollView> View() const;
  Handle<SceneObject> centered_;
};

// Shows a long list with a few row objects that go from one end to the other. Rows are numbered 0, -1, -2, ...
// downwards or 0, 1, 2, ... to the right.
class WrapList final : public Component {
 public:
  int32 itemSize = 100;
  int32 minIndex = 0, maxIndex = 0;                           // of the rows; equal: endless
  Event<Handle<SceneObject>, int32, int32> onInitializeItem;  // row object, its place among them, number of the row

  void SortBasedOnScrollMovement();  // takes the children as row objects and lines them up from row 0
  void WrapContent();                // after a move: far ones go to the other end
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  bool IsHorizontal() const;
  void Fill(size_t place);
  std::vector<Handle<SceneObject>> rows_;
};
