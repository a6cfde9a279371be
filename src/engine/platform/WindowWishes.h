#pragma once
#include <optional>

#include "engine/scene/Maths.h"
#include "lang/Statics.h"
#include "lang/Types.h"

// What the game would like its window to be. Whoever shows one follows; without a display nothing comes of it.
struct WindowWishes {
  enum class Shape { Minimized, Maximized, FullScreen, Windowed };
  std::optional<Shape> shape;
  int32 width = 0, height = 0;  // of a windowed one, pixels
  bool isDragged = false;       // it goes with the mouse in this frame
  std::optional<Vector2> pointer;  // where the mouse should be, in pixels: a gamepad has moved it

  static WindowWishes& Get() { return Global<WindowWishes>(); }
};
