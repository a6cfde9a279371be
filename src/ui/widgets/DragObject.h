#pragma once
#include "engine/ui/EventListener.h"

// Hand on what a pointer does to their object: drags in screen pixels, and presses.
class DragObject final : public Component, public PointerEvents {
 public:
  Action<Vector2> DragPanel;
  Action<bool> PressPanel;
  bool OnDrag(Vector2 delta) override {
    if (!DragPanel) return false;
    DragPanel(delta);
    return true;
  }
  void OnPress(bool pressed) override { PressPanel(pressed); }
};

class DragEventPanel final : public Component, public PointerEvents {
 public:
  Action<Vector2> dragPanel;
  Action<bool> pressPanel;
  bool OnDrag(Vector2 delta) override {
    if (!dragPanel) return false;
    dragPanel(delta);
    return true;
  }
  void OnPress(bool pressed) override { pressPanel(pressed); }
};

// In OnDrag, for what a pull aside turns over: -1 once the pointer has gone far enough to the left, 1 to the right.
int32 PulledAside();
