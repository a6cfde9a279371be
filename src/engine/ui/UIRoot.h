#pragma once
#include "engine/scene/SceneObject.h"

// Top of all widgets. It scales them so that the display is 640 units high, or 1422 wide, and 2 high in the world: 0.1
// there is 32 units.
class UIRoot final : public Component {
 public:
  bool fitWidth = false, fitHeight = true;
  int32 manualWidth = 1422, manualHeight = 640;

  float UnitsHigh() const;
  float UnitsPerPixel() const;
  static Event<>& OnScreenResize();
  void Fit();  // now

  void Awake() override;
  void Update() override;
  void Fields(FieldList& f) override;
};

// Marks the object below which floating texts stand.
class HUDRoot final : public Component {};
