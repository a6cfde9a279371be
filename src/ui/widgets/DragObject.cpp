/*
 * Judges the whole way of the current touch: on a display 1000 pixels wide, 60 sideways are
 * enough, unless it went farther up or down.
 */
#include "ui/widgets/DragObject.h"

#include <cmath>

#include "engine/scene/Device.h"
#include "engine/ui/EventCamera.h"

int32 PulledAside() {
  const float enough = 0.06f * static_cast<float>(Display::width);
  const Vector2 way = EventCamera::CurrentTouch().totalDelta;
  if (std::abs(way.x) < std::max(enough, std::abs(way.y))) return 0;
  return way.x > 0 ? 1 : -1;
}
