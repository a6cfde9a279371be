#pragma once
#include "engine/scene/Maths.h"

// Segments in the plane. Every test allows for a small error.
namespace VectorUtil {

inline constexpr float Eps = 0.001f;
inline constexpr Vector2 NoIntersection = {1000, 1000};

bool zero(float x);
float xmult(Vector2 p1, Vector2 p2, Vector2 p0);                 // cross product of the ways from p0
bool dot_online_in(Vector2 p, Vector2 l1, Vector2 l2);           // on the segment, ends included
bool same_side(Vector2 p1, Vector2 p2, Vector2 l1, Vector2 l2);  // of the line, neither on it
bool parallel(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2);
bool dots_inline(Vector2 p1, Vector2 p2, Vector2 p3);
bool intersect_in(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2);        // some point is shared
Vector2 intersection(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2);     // of the lines, which must not be parallel
Vector2 GetIntersection(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2);  // of the segments, or NoIntersection
void Cal(Vector2 u1, Vector2 u2, Vector2 v1, Vector2 v2);                 // writes it to the console

}  // namespace VectorUtil
