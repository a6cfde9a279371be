/*
 * Converts between a rotation and the angle sent over the network, and compares facings. The two
 * count differently: yaw 0 looks along +z and grows towards +x, while the angle is 0 along +x and
 * grows towards +z.
 */
#include "player/ServerAngle.h"

#include <cmath>

#include "lang/Numbers.h"

ServerAngle::ServerAngle(int32 angle) : angle(angle) {
  const Vector3 direction = Quaternion::AngleAxis(static_cast<float>(angle) / 10000, Vector3::down) * Vector3::right;
  rotation = Quaternion::LookRotation(direction);
}

void ServerAngle::SetAngleByQuaternion(Quaternion rotation) {
  this->rotation = rotation;
  const float yaw = rotation.EulerAngles().y;
  // Taking a turn off a positive yaw keeps the difference from going negative, so fmod gives 0 up
  // to 360: yaw 180 becomes 90 + 180 = 270, stored as 2700000.
  angle = ToInt(std::fmod(90 - (yaw > 0 ? yaw - 360 : yaw), 360.0f) * 10000);
}

bool ServerAngle::GetTurnDir(Quaternion rotation, int32 newAngle) {
  constexpr int32 kTurn = 360 * 10000;
  const int32 now = ServerAngle(rotation).angle;
  // Expects newAngle within one turn. From 350 to 10 degrees the difference of -340 becomes 20, so
  // the answer is true; exactly half a turn is true as well.
  return newAngle - now + (now > newAngle ? kTurn : 0) <= kTurn / 2;
}
bool ServerAngle::GetTurnDir(Quaternion rotation, Quaternion newRotation) {
  return GetTurnDir(rotation, ServerAngle(newRotation).angle);
}

float ServerAngle::TransformRotateSpeed(Quaternion from, Quaternion to, int32 speed) {
  // The speed divided by the angle: 90 degrees at 180 give 2.
  return speed == 0 ? 0 : 1 / (Quaternion::Angle(from, to) / static_cast<float>(speed));
}
