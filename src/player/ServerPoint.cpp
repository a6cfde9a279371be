/*
 * Applies a shift relative to a facing, and writes points as text.
 */
#include "player/ServerPoint.h"

Vector3 ServerPoint::GetTargetPositionBy2DShift(Vector3 position, Vector3 direction, const ServerPoint& shift) {
  const Vector3 way = shift.OnyraPosition();
  const float angle = Vector3::Angle(way, Vector3::forward);
  // Angle has no sign, so shift.x supplies the side. A shift of (100, 0, 100) is 45 degrees to the
  // right and 1.41 units long; looking along +z, it adds (1, 0, 1).
  const Vector3 towards = Quaternion::Euler(0, shift.x < 0 ? -angle : angle, 0) * direction;
  return position + towards.Normalized() * way.Length();
}

std::string ServerPoint::ToString() const {
  return "x = " + std::to_string(x) + ", y = " + std::to_string(y) + ", z = " + std::to_string(z);
}
