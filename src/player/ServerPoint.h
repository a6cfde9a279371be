#pragma once
#include <string>

#include "engine/scene/Maths.h"
#include "lang/Numbers.h"

// A position as it travels over the network, in hundredths of a unit.
struct ServerPoint {
  int32 x = 0, y = 0, z = 0;

  ServerPoint() = default;
  ServerPoint(int32 x, int32 y, int32 z) : x(x), y(y), z(z) {}
  explicit ServerPoint(Vector3 position)
      : x(ToInt(position.x * 100.0f)), y(ToInt(position.y * 100.0f)), z(ToInt(position.z * 100.0f)) {}

  Vector3 OnyraPosition() const {
    return {static_cast<float>(x) / 100.0f, static_cast<float>(y) / 100.0f, static_cast<float>(z) / 100.0f};
  }
  // The shift as somebody sees it who looks into the direction: z ahead, x to the right.
  static Vector3 GetTargetPositionBy2DShift(Vector3 position, Vector3 direction, const ServerPoint& shift);
  static ServerPoint Emtry() { return {-1, -1, -1}; }  // no place
  std::string ToString() const;
  bool operator==(const ServerPoint&) const = default;
};
