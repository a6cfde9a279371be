/*
 * Tests whether plane segments meet and finds the point. Nearly everything rests on cross
 * products, whose sign tells the side and whose zero means in line. GetIntersection asks parallel
 * and intersect_in first, and only then lets intersection divide.
 */
#include "core/VectorUtil.h"

namespace VectorUtil {

bool zero(float x) { return std::abs(x) < Eps; }

float xmult(Vector2 p1, Vector2 p2, Vector2 p0) {
  return (p1.x - p0.x) * (p2.y - p0.y) - (p2.x - p0.x) * (p1.y - p0.y);
}

bool dot_online_in(Vector2 p, Vector2 l1, Vector2 l2) {
  // Once p is on the line, a product is negative where the ends lie on opposite sides of p, and
  // about 0 at an end.
  return zero(xmult(p, l1, l2)) && (l1.x - p.x) * (l2.x - p.x) < Eps && (l1.y - p.y) * (l2.y - p.y) < Eps;
}

bool same_side(Vector2 p1, Vector2 p2, Vector2 l1, Vector2 l2) { return xmult(l1, p1, l2) * xmult(l1, p2, l2) > Eps; }

static float Slant(Vector2 u, Vector2 v) { return u.x * v.y - u.y * v.x; }

bool parallel(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2) { return zero(Slant(u1 - u2, v1 - v2)); }

bool dots_inline(Vector2 p1, Vector2 p2, Vector2 p3) { return zero(xmult(p1, p2, p3)); }

bool intersect_in(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2) {
  // With all four points in line the side tests see only zeros and would report even distant
  // segments as meeting, so the ends are tested instead.
  if (!dots_inline(u1, u2, v1) || !dots_inline(u1, u2, v2))
    return !same_side(u1, u2, v1, v2) && !same_side(v1, v2, u1, u2);
  return dot_online_in(u1, v1, v2) || dot_online_in(u2, v1, v2) || dot_online_in(v1, u1, u2) ||
         dot_online_in(v2, u1, u2);
}

Vector2 intersection(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2) {
  // For (0,0)-(2,2) and (0,2)-(2,0) this is -4 / -8 = 0.5, halfway along u, so (1,1).
  float t = Slant(u1 - v1, v1 - v2) / Slant(u1 - u2, v1 - v2);
  return u1 + (u2 - u1) * t;
}

Vector2 GetIntersection(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2) {
  if (parallel(u1, u2, v1, v2) || !intersect_in(u1, u2, v1, v2)) return NoIntersection;
  return intersection(u1, u2, v1, v2);
}

void Cal(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2) {
  Vector2 point = GetIntersection(u1, u2, v1, v2);
  if (point == NoIntersection)
    Console::Info("The lines don't meet");
  else
    Console::Info("The lines meet at (" + ToText(point.x) + ", " + ToText(point.y) + ")");
}

}  // namespace VectorUtil
