#pragma once
#include "engine/scene/Maths.h"
#include "lang/Types.h"

// A facing as it travels over the network, in ten-thousandths of a degree from +x towards +z, and the rotation that
// goes with it.
class ServerAngle {
 public:
  explicit ServerAngle(int32 angle = 0);
  explicit ServerAngle(Quaternion rotation) { SetAngleByQuaternion(rotation); }

  int32 angle = 0;
  Quaternion rotation;

  void SetAngleByQuaternion(Quaternion rotation);

  // Is it no longer way to turn from +x towards +z than the other way round?
  static bool GetTurnDir(Quaternion rotation, int32 newAngle);
  static bool GetTurnDir(Quaternion rotation, Quaternion newRotation);
  // How often a turn would be completed in a unit of time; the speed is in degrees.
  static float TransformRotateSpeed(Quaternion from, Quaternion to, int32 speed);
};
