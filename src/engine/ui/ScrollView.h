#pragma once
#include "engine/ui/EventListener.h"
#include "engine/ui/Widget.h"

class Panel;
class ScrollBar;

NAMED_ENUM(Movement, Horizontal, Vertical, Unrestricted, Custom);

// Moves the contents of the panel on its object inside the clip region.
class ScrollView final : public Component {
 public:
  Movement movement = Movement::Horizontal;
  Pivot contentPivot = Pivot::TopLeft;  // where the content stands at the start
  bool isDraggable = true;
  Handle<ScrollBar> horizontalBar, verticalBar;
  Event<> onDragStarted, onDragFinished, onMomentumMove;

  bool CanMoveHorizontally() const { return movement != Movement::Vertical; }
  bool CanMoveVertically() const { return movement != Movement::Horizontal; }
  Handle<Panel> GetPanel() const;
  Bounds GetBounds() const;  // of the active widgets, in the panel's own units

  void ResetPosition();                  // to the start
  void SetDragAmount(float x, float y);  // 0 the start, 1 the end
  void Scroll(float amount);             // as a mouse wheel does
  void MoveRelative(Vector3 by);         // in the panel's own units
  void UpdatePosition();                 // back inside its bounds, after the content has changed
  void UpdateScrollBars(bool recalculateBounds = true);
  bool RestrictWithinBounds();  // says whether it had to move
  void Press(bool pressed);
  void Drag(Vector2 delta);  // screen pixels

  void Start() override;
  void Fields(FieldList& f) override;

 private:
  Vector2 Excess() const;  // how much larger the content is than the view
  void OnBarChange();
  bool isDragging_ = false, isUpdatingBars_ = false;
};

// Lets a drag on this object scroll a view; without one of its own, the nearest above.
class DragScroll final : public Component, public PointerEvents {
 public:
  Handle<ScrollView> scrollView;
  Handle<ScrollView> GetView() const;
  void OnPress(bool pressed) override;
  void OnDrag(Vector2 delta) override;
  void Fields(FieldList& f) override { f("scrollView", scrollView, Optional); }
};

// Keeps one child of its object in the middle of the scroll view above.
class CenterOnChild final : public Component {
 public:
  float springStrength = 8;
  Event<Handle<SceneObject>> onCenter;  // a child has been chosen
  Event<> onFinished;                   // and has arrived

  Handle<SceneObject> CenteredObject() const { return centered_; }
  void CenterOn(Handle<SceneObject> child);
  void Recenter();  // on the nearest child; switching it on does so, too
  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override { f("springStrength", springStrength); }

 private:
  void OnDragFinished();
  Handle<SceneObject> centered_;
};

// Pulls its object to a place, with the clip region of a panel on it.
class SpringMove final : public Component {
 public:
  Vector3 target;       // local
  float strength = 10;  // the higher, the sooner it is there
  Event<> onFinished;
  static Handle<SpringMove> Begin(Handle<SceneObject> object, Vector3 target, float strength);
  void Update() override;
  void Fields(FieldList& f) override { f("target", target)("strength", strength); }
};

// Shows a long list with a few row objects that go from one end to the other. Rows count 0, -1, -2, ... downwards and
// 0, 1, 2, ... to the right.
class WrapList final : public Component {
 public:
  int32 itemSize = 100;
  int32 minIndex = 0, maxIndex = 0;  // equal: endless
  bool hideInactive = false;
  Event<Handle<SceneObject>, int32, int32> onInitializeItem;  // row object, its place among them, number of the row

  void WrapContent();
  void SortBasedOnScrollMovement();  // takes the children as the rows
  void Start() override;
  void Fields(FieldList& f) override;

 private:
  void Fill(size_t row);
  std::vector<Handle<SceneObject>> rows_;
};
