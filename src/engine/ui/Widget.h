#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"
#include "lang/NamedEnum.h"

class Panel;

// Which of its points a widget's object stands on.
NAMED_ENUM(Pivot, TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight);
Vector2 PlaceOf(Pivot pivot);  // 0 left or bottom, 1 right or top

NAMED_ENUM(AspectMode, Free, BasedOnWidth, BasedOnHeight);
NAMED_ENUM(AnchorUpdate, EveryFrame, OnEnable, OnStart);

// Ties one edge of a widget to a place on another object; without a target the edge is free.
struct Anchor {
  Handle<SceneObject> target;
  float relative = 0;  // 0 left or bottom edge of the target, 1 right or top edge
  int32 absolute = 0;  // units added
  void Fields(FieldList& f);
};

struct DrawCall {
  int32 renderQueue = 3000;
};

// A flat rectangle in the units below the UI root, drawn by the nearest panel above it.
class Widget : public Component {
 public:
  int32 depth = 0;  // inside its panel; the higher covers the lower
  Color color;      // its alpha counts for everything below, too
  Pivot pivot = Pivot::Center;

  int32 Width() const { return Measured().width_; }
  int32 Height() const { return Measured().height_; }
  virtual void SetWidth(int32 width);
  virtual void SetHeight(int32 height);
  void SetSize(int32 width, int32 height) {
    SetWidth(width);
    SetHeight(height);
  }
  virtual void MakePixelPerfect() {}  // the picture's own size
  bool resizeCollider = false;        // its box collider takes every new size

  AspectMode aspectMode = AspectMode::Free;  // which side the other follows
  float aspectRatio = 1;                     // width / height

  Anchor leftAnchor, rightAnchor, bottomAnchor, topAnchor;
  AnchorUpdate anchorUpdate = AnchorUpdate::EveryFrame;
  // Ties all edges to the target's edges, with these offsets.
  void SetAnchor(Handle<SceneObject> target, int32 left = 0, int32 bottom = 0, int32 right = 0, int32 top = 0);
  void UpdateAnchors();  // now

  Rect LocalRect() const;  // around the object's own origin
  Handle<Panel> GetPanel() const;
  float FinalAlpha() const;  // with all that lies above
  bool IsVisible() const;    // active, not wholly clear, and some of it inside the clip regions above

  DrawCall* drawCall = nullptr;  // nothing is drawn here: always null
  void MarkChanged() {}          // to be drawn anew

  void OnEnable() override;
  void Start() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 protected:
  virtual void Measure() {}  // brings the size in line with the content
  int32 width_ = 100, height_ = 100;
  bool isStale_ = false;

 private:
  friend class Layout;
  const Widget& Measured() const;
  void KeepAspect();
  void FitCollider() const;
  bool IsAnchored() const;
};
