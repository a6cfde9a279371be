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
  angle = ToInt(std::fmod(90 - (yaw > 0 ? yaw - 360 : yaw), 360.0f) * 10000);
}
