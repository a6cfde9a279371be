#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

class Widget;

// Draws the widgets below it, up to the next panel. A higher sorting order covers the lower, then a higher depth.
class Panel final : public Component {
 public:
  int32 depth = 0;
  int32 sortingOrder = 0;
  float alpha = 1;

  bool isClipping = false;
  Vector4 clipRegion;  // x and y of the centre, width, height; a width or height of 0 stands for the display's
  Vector2 clipOffset;
  Vector4 FinalClipRegion() const;  // with the offset
  Rect View() const;                // the same as edges, or the display where nothing is clipped
  Vector2 ViewSize() const { return {View().width, View().height}; }
  Event<Handle<Panel>> onClipMove;  // once in each frame in which it or its clip region has moved

  bool IsInClip(const Widget& widget) const;  // some of it
  bool IsInClip(Vector3 worldPoint) const;
  // Moves the object at once so that its widgets lie inside the view; says whether it had to.
  bool ConstrainTargetToBounds(Handle<SceneObject> target);
  Handle<Panel> PanelAbove() const;

  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  friend class Layout;
  void ReportMove();
  Vector4 seenRegion_;
  Vector3 seenPosition_;
};
