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
};
