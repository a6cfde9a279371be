#pragma once
#include "engine/scene/Maths.h"
#include "engine/scene/SceneObject.h"

// Top of all widgets. It scales them so that the display is 640 units high, or 1422 wide, and 2 high in the world: 0.1
// there is 32 units.
class UIRoot final : public Component {
 public:
  bool fitWidth = false, fitHeight = true;
  int32 manualWidth = 1422, manualHeight = 640;

  float UnitsPerPixel() const;
  void Fit();  // now

  static float PixelsToUnits(const SceneObject& object);  // by the root above it; 1 without one
  static Vector2 DisplaySize();                           // in units of the first root, or pixels without one
  static Event<>& OnScreenResize();

  void Awake() override { Fit(); }
  void Update() override;
  void Fields(FieldList& f) override;

 private:
  int32 seenWidth_ = 0, seenHeight_ = 0;
};

// Marks the object below which floating texts stand.
class HUDRoot final : public Component {};
