#pragma once
#include "engine/ui/EventListener.h"

// Hand on what a pointer does to their object: drags in screen pixels, and presses.
class DragObject final : public Component, public PointerEvents {
 public:
  Action<Vector2> DragPanel;
  Action<bool> PressPanel;
  void OnDrag(Vector2 delta) override { DragPanel(delta); }
  void OnPress(bool pressed) override { PressPanel(pressed); }
};

class DragEventPanel final : public Component, public PointerEvents {
 public:
  Action<Vector2> dragPanel;
  Action<bool> pressPanel;
  void OnDrag(Vector2 delta) override { dragPanel(delta); }
  void OnPress(bool pressed) override { pressPanel(pressed); }
};
