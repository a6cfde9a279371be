#pragma once
#include <array>
#include <vector>

#include "engine/scene/Maths.h"

// A collider as it stands in the world, and the geometry of such bodies.
struct Shape {
  enum Kind : uint8 { Nothing, Box, Capsule, Triangles };
  using Triangle = std::array<Vector3, 3>;

  Kind kind = Nothing;  // also for poses and sizes that are not numbers or beyond all use
  Vector3 low, high;    // bounds

  Vector3 center, half, axes[3];  // box
  Vector3 bottom, top;            // capsule: ends of its core; a sphere has both in one place
  float radius = 0;
  std::vector<Triangle> triangles;

  static Shape MakeBox(Vector3 center, Quaternion rotation, Vector3 half);
  static Shape MakeCapsule(Vector3 bottom, Vector3 top, float radius);
  static Shape MakeTriangles(std::vector<Triangle> triangles);

  bool IsNear(Vector3 otherLow, Vector3 otherHigh) const {
    return low.x <= otherHigh.x && high.x >= otherLow.x && low.z <= otherHigh.z && high.z >= otherLow.z &&
           low.y <= otherHigh.y && high.y >= otherLow.y;
  }
};

// Whether a vector is good for arithmetic: finite, and its squares too.
inline bool IsUsable(Vector3 v) { return std::abs(v.x) < 1e9f && std::abs(v.y) < 1e9f && std::abs(v.z) < 1e9f; }

namespace Geometry {

struct Meeting {
  float distance;
  Vector3 normal;  // away from the shape that is met
};

// Where a ray enters the shape; not if it starts inside. The direction has length 1. False beyond `meeting.distance`.
bool Cast(const Shape& shape, Vector3 origin, Vector3 direction, Meeting& meeting);

// How far a capsule can go before it comes up against the shape: a hair short of it. Where it starts touching or
// inside, only the way further in is stopped. Surfaces whose normal points up by more than `gentle` don't stop it.
bool Sweep(const Shape& shape, const Shape& capsule, Vector3 direction, float gentle, Meeting& meeting);

bool Overlap(const Shape& a, const Shape& b);
Vector3 ClosestPoint(const Shape& shape, Vector3 point);

}  // namespace Geometry
