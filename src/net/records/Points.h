#pragma once
#include "Forward.h"
#include "engine/scene/Maths.h"

// Positions of the protocol are whole hundredths: point / 100 is the place in the world.
namespace Proto::CS {
Vector3 operator/(const Point& point, float scale);
Vector3 operator*(const Point& point, float scale);
}  // namespace Proto::CS
