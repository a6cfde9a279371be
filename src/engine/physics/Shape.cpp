/*
 * Builds the shapes of bodies with their bounds and answers rays, sweeps, overlaps and nearest
 * points for them. A capsule is treated as its core, the segment between its two ends, plus a
 * radius: the CoreTo functions measure from the core, and sweeps and overlaps bring in the radius
 * afterwards. Boxes are measured along their own axes, meshes one triangle at a time. Rays and
 * sweeps take the longest distance allowed in the Meeting and write the distance of a hit back
 * into it, so that tests in a row narrow it down. Directions have to be of length one.
 */
#include "engine/physics/Shape.h"

#include <algorithm>

namespace {

Vector3 Least(Vector3 a, Vector3 b) { return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)}; }
Vector3 Most(Vector3 a, Vector3 b) { return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)}; }
Vector3 Absolute(Vector3 v) { return {std::abs(v.x), std::abs(v.y), std::abs(v.z)}; }

// As seen from the box: along its axes, from its centre.
Vector3 IntoBox(const Shape& box, Vector3 v) {
  // The axes are at right angles and of length one, so projecting onto them undoes OutOfBox.
  // Neither of the two deals with the centre; callers do.
  return {Vector3::Dot(v, box.axes[0]), Vector3::Dot(v, box.axes[1]), Vector3::Dot(v, box.axes[2])};
}
Vector3 OutOfBox(const Shape& box, Vector3 v) { return box.axes[0] * v.x + box.axes[1] * v.y + box.axes[2] * v.z; }
Vector3 ClampToBox(Vector3 v, Vector3 half) {
  return {Maths::Clamp(v.x, -half.x, half.x), Maths::Clamp(v.y, -half.y, half.y), Maths::Clamp(v.z, -half.z, half.z)};
}

Vector3 ClosestOnSegment(Vector3 a, Vector3 b, Vector3 p) {
  Vector3 way = b - a;
  float length = way.SqrLength();
  // For a segment from 0 to 4 on x and p at (1, 2, 0), 4 / 16 gives a quarter of the way, (1, 0,
  // 0). Without length there would be a division by zero, so a is the answer.
  return length > 0 ? a + way * Maths::Clamp01(Vector3::Dot(p - a, way) / length) : a;
}

// --- how far a capsule's core is from another body ---

using Geometry::Meeting;

// The normal leads from the other body to the core. Where they touch there is no direction and it
// stays zero, which callers have to allow for.
Meeting Between(Vector3 onCore, Vector3 onOther) {
  Vector3 way = onCore - onOther;
  float distance = way.Length();
  return {distance, distance > 1e-6f ? way / distance : Vector3::zero};
}

Meeting CoreToSegment(Vector3 a, Vector3 b, Vector3 c, Vector3 d) {
  Vector3 u = b - a, v = d - c, w = a - c;
  float uu = u.SqrLength(), vv = v.SqrLength(), uv = Vector3::Dot(u, v), uw = Vector3::Dot(u, w),
        vw = Vector3::Dot(v, w);
  float s = 0, t = 0;
  if (uu > 0 && vv > 0) {
    float denominator = uu * vv - uv * uv;
    // The denominator nears zero as the segments become parallel; s then starts at 0 and the next
    // two lines still find a nearest pair. For a core from x 0 to 4 and a segment from 3 to 7 one
    // unit above it, t is clamped to 0 and s becomes 12 / 16: the point at 3, distance 1.
    if (denominator > 1e-6f * uu * vv) s = Maths::Clamp01((uv * vw - vv * uw) / denominator);
    t = Maths::Clamp01((uv * s + vw) / vv);
    s = Maths::Clamp01((uv * t - uw) / uu);
  } else if (uu > 0) {
    s = Maths::Clamp01(-uw / uu);
  } else if (vv > 0) {
    t = Maths::Clamp01(vw / vv);
  }
  return Between(a + u * s, c + v * t);
}

// The squared distance along the core is smooth and its slope piecewise straight: it turns where the core crosses the
// planes of the box, so its lowest point can be read off.
Meeting CoreToBox(Vector3 a, Vector3 b, const Shape& box) {
  Vector3 from = IntoBox(box, a - box.center), way = IntoBox(box, b - a);
  // Half the derivative of the squared distance. It never falls as t grows, so the first place
  // where it reaches zero is a nearest one.
  auto slope = [&](float t) {
    Vector3 at = from + way * t;
    return Vector3::Dot(at - ClampToBox(at, box.half), way);
  };
  float t = 0;
  if (slope(0) < 0) {
    // Room for 0, for two planes on each of three axes, and for 1.
    float turns[8] = {0};
    int count = 1;
    const float starts[3] = {from.x, from.y, from.z}, ways[3] = {way.x, way.y, way.z},
                halves[3] = {box.half.x, box.half.y, box.half.z};
    for (int i = 0; i < 3; i++) {
      if (ways[i] == 0) continue;
      for (float side : {-halves[i], halves[i]}) {
        float turn = (side - starts[i]) / ways[i];
        if (turn > 0 && turn < 1) turns[count++] = turn;
      }
    }
    turns[count++] = 1;
    std::sort(turns, turns + count);
    t = 1;
    float before = slope(0);
    for (int i = 1; i < count; i++) {
      float after = slope(turns[i]);
      if (after >= 0) {
        // Between two turns the slope is straight, so its zero is found by proportion. With half
        // sizes of 1 and a core from (1, 3, 0) to (3, 1, 0) it runs from -4 to 4, so t is 0.5 and
        // the nearest point of the core is (2, 2, 0).
        t = turns[i - 1] + (turns[i] - turns[i - 1]) * (after > before ? before / (before - after) : 0);
        break;
      }
      before = after;
    }
  }
  Vector3 at = from + way * t, nearest = ClampToBox(at, box.half);
  Vector3 apart = at - nearest;
  float distance = apart.Length();
  if (distance > 1e-6f) return {distance, OutOfBox(box, apart / distance)};

  // Inside: the nearest side leads out.
  Vector3 depth = box.half - Absolute(at);
  Vector3 out;
  // A negative distance is the depth of this one point of the core. Equal depths are settled x
  // first, then z, then y.
  float least = std::min({depth.x, depth.y, depth.z});
  if (least == depth.x)
    out.x = at.x < 0 ? -1 : 1;
  else if (least == depth.z)
    out.z = at.z < 0 ? -1 : 1;
  else
    out.y = at.y < 0 ? -1 : 1;
  return {-least, OutOfBox(box, out)};
}

Vector3 NormalOf(const Shape::Triangle& triangle) {
  // The order of the corners decides which side is the front. A triangle without area gives zero,
  // by which MakeTriangles recognizes it.
  return Vector3::Cross(triangle[1] - triangle[0], triangle[2] - triangle[0]).Normalized();
}

Vector3 ClosestOnTriangle(const Shape::Triangle& triangle, Vector3 normal, Vector3 p) {
  // If p dropped onto the plane lies within all three edges, that is the answer; otherwise it is
  // on an edge. The normal must come from the same corner order, or the inside test turns round.
  Vector3 onPlane = p - normal * Vector3::Dot(p - triangle[0], normal);
  bool inside = true;
  Vector3 best;
  float bestDistance = INFINITY;
  for (size_t i = 0; i < 3; i++) {
    Vector3 a = triangle[i], b = triangle[(i + 1) % 3];
    if (Vector3::Dot(Vector3::Cross(b - a, onPlane - a), normal) < 0) inside = false;
    Vector3 onEdge = ClosestOnSegment(a, b, p);
    float distance = (onEdge - p).SqrLength();
    if (distance < bestDistance) best = onEdge, bestDistance = distance;
  }
  return inside ? onPlane : best;
}

Meeting CoreToTriangle(Vector3 a, Vector3 b, const Shape::Triangle& triangle) {
  Vector3 normal = NormalOf(triangle);
  Meeting best{INFINITY, normal};
  auto take = [&](Meeting other) {
    if (other.distance < best.distance) best = other;
  };
  // Unless the core pierces the triangle, the nearest pair includes an end of the core or an edge
  // of the triangle, so these five tests find it.
  for (Vector3 end : {a, b}) take(Between(end, ClosestOnTriangle(triangle, normal, end)));
  for (size_t i = 0; i < 3; i++) take(CoreToSegment(a, b, triangle[i], triangle[(i + 1) % 3]));

  float above = Vector3::Dot(a - triangle[0], normal), below = Vector3::Dot(b - triangle[0], normal);
  if ((above > 0) != (below > 0)) {  // the core goes through the plane; through the triangle too?
    // With a 3 above the plane and b 1 below it, the crossing is 3 / 4 of the way along. Just one
    // of the two is above zero here, so the divisor can't be zero.
    Vector3 crossing = a + (b - a) * (above / (above - below));
    // The distance is then how far the lower end lies behind the plane, zero or less, and the way
    // out is to the front.
    if ((ClosestOnTriangle(triangle, normal, crossing) - crossing).SqrLength() < 1e-10f)
      return {std::min(above, below), normal};
  }
  // Between gives no direction this close, and a sweep would take a zero normal for no approach at
  // all.
  if (best.distance < 1e-6f) best.normal = normal;
  return best;
}

// --- sweeps ---

constexpr float kHair = 0.002f;  // a moving capsule keeps this far away

// Both bodies are convex: the plane between their nearest points holds them apart for as long as the capsule takes to
// reach it, so each step is safe however long the way.
template <class Gap>
bool SweepTo(Gap gapAt, Vector3 direction, float gentle, Meeting& meeting) {
  float travelled = 0;
  for (int tries = 0;; tries++) {
    Meeting gap = gapAt(direction * travelled);
    // How much of the gap one unit of travel closes. If that is next to nothing or negative, the
    // capsule slides along or moves away; the negated test also turns away NaN.
    float closing = -Vector3::Dot(gap.normal, direction);
    if (!(closing > 1e-5f)) return false;
    if (gap.distance <= kHair || tries == 40) {
      // A surface whose normal points up by more than gentle doesn't stop the sweep.
      if (gap.normal.y > gentle) return false;
      meeting = {travelled, gap.normal};
      return true;
    }
    // Aims for half a hair, so that the capsule ends up within the limit above and not just on it.
    // A gap of 1 closing at 0.5 gives 0.999 / 0.5 = 1.998, which leaves 0.001 before a flat wall.
    travelled += (gap.distance - kHair / 2) / closing;
    if (!(travelled < meeting.distance)) return false;
  }
}

// --- rays ---

// Through a box around zero. Fills where the ray comes in and goes out, and the axis of the side by which it comes in.
bool CrossBox(Vector3 origin, Vector3 direction, Vector3 half, float& in, float& out, int& side) {
  const float origins[3] = {origin.x, origin.y, origin.z}, directions[3] = {direction.x, direction.y, direction.z},
              halves[3] = {half.x, half.y, half.z};
  in = -INFINITY;
  out = INFINITY;
  side = 0;
  // On each axis the ray is between the two sides for a stretch; the latest way in and the
  // earliest way out bound what the stretches share. From -5 in direction 1 with a half size of 1,
  // middle is 5 and reach is 1: inside from 4 to 6.
  for (int i = 0; i < 3; i++) {
    if (std::abs(directions[i]) < 1e-9f) {
      if (std::abs(origins[i]) > halves[i]) return false;
      continue;
    }
    float inverse = 1 / directions[i];
    float reach = halves[i] * std::abs(inverse), middle = -origins[i] * inverse;
    if (middle - reach > in) in = middle - reach, side = i;
    out = std::min(out, middle + reach);
  }
  return in <= out;
}

bool CastAtBox(const Shape& box, Vector3 origin, Vector3 direction, Meeting& meeting) {
  Vector3 from = IntoBox(box, origin - box.center), way = IntoBox(box, direction);
  float in, out;
  int side;
  // A negative way in means that the ray starts inside the box or past it, which doesn't count. An
  // equal distance passes, so that Raycast can settle ties by number.
  if (!CrossBox(from, way, box.half, in, out, side) || in < 0 || out <= 0 || in > meeting.distance) return false;
  const float ways[3] = {way.x, way.y, way.z};
  meeting = {in, ways[side] > 0 ? -box.axes[side] : box.axes[side]};
  return true;
}

bool CastAtCapsule(const Shape& capsule, Vector3 origin, Vector3 direction, Meeting& meeting) {
  Vector3 core = capsule.top - capsule.bottom;
  // Counted from beside the capsule: from far away the squares would swallow its radius.
  float ahead = Vector3::Dot((capsule.bottom + capsule.top) / 2 - origin, direction);
  Vector3 from = origin + direction * ahead - capsule.bottom;
  // length and radius hold squares here, and along and start are scaled by the core's length.
  float length = core.SqrLength(), along = Vector3::Dot(core, direction), start = Vector3::Dot(core, from);
  float radius = capsule.radius * capsule.radius;

  float at = INFINITY;
  // Zero for a ray along the core and for a sphere, whose core has no length: there is no side to
  // meet then.
  float a = length - along * along;
  if (a > 1e-6f * length) {  // the side
    float b = length * Vector3::Dot(from, direction) - start * along;
    float c = length * (from.SqrLength() - radius) - start * start;
    float root = b * b - a * c;
    if (root < 0) return false;
    // The smaller root is the way in. It counts if place, which has the same scale as length, lies
    // between the ends of the core.
    float t = (-b - std::sqrt(root)) / a, place = start + t * along;
    if (place >= 0 && place <= length) at = t;
  }
  if (at == INFINITY) {  // an end
    for (Vector3 end : {Vector3::zero, core}) {
      Vector3 apart = from - end;
      float b = Vector3::Dot(apart, direction), root = b * b - apart.SqrLength() + radius;
      if (root >= 0) at = std::min(at, -b - std::sqrt(root));
    }
  }
  at += ahead;
  if (!(at >= 0 && at <= meeting.distance)) return false;
  Vector3 point = origin + direction * at;
  meeting = {at, (point - ClosestOnSegment(capsule.bottom, capsule.top, point)).Normalized()};
  return true;
}

bool CastAtTriangle(const Shape::Triangle& triangle, Vector3 origin, Vector3 direction, Meeting& meeting) {
  Vector3 e1 = triangle[1] - triangle[0], e2 = triangle[2] - triangle[0];
  Vector3 normal = Vector3::Cross(e1, e2);
  float facing = -Vector3::Dot(direction, normal);
  // Only the front can be met; from behind or edge-on the ray passes through.
  if (facing <= 0) return false;
  Vector3 from = origin - triangle[0];
  float distance = Vector3::Dot(from, normal) / facing;
  if (!(distance >= 0 && distance <= meeting.distance)) return false;
  Vector3 across = Vector3::Cross(from, direction);
  // Both weights are still multiplied by facing, so their sum is compared with facing instead of
  // 1.
  float u = Vector3::Dot(e2, across), v = -Vector3::Dot(e1, across);
  if (u < 0 || v < 0 || u + v > facing) return false;
  meeting = {distance, normal.Normalized()};
  return true;
}

// --- overlap of bodies with corners ---

// Two convex bodies are apart when some axis shows a gap between them: a normal of either, or across an edge of each.
struct Corners {
  Vector3 points[8];
  int count;
  Vector3 normals[3], edges[3];
  int normalCount;
};

Corners CornersOf(const Shape& box) {
  Corners corners{{}, 8, {box.axes[0], box.axes[1], box.axes[2]}, {box.axes[0], box.axes[1], box.axes[2]}, 3};
  // Each bit of i chooses a side: 5 is +x, -y, +z.
  for (int i = 0; i < 8; i++)
    corners.points[i] = box.center + OutOfBox(box, {i & 1 ? box.half.x : -box.half.x, i & 2 ? box.half.y : -box.half.y,
                                                    i & 4 ? box.half.z : -box.half.z});
  return corners;
}
Corners CornersOf(const Shape::Triangle& t) {
  return {{t[0], t[1], t[2]}, 3, {NormalOf(t)}, {t[1] - t[0], t[2] - t[1], t[0] - t[2]}, 1};
}

bool AreApart(const Corners& a, const Corners& b, Vector3 axis) {
  // Parallel edges have a cross product of zero, along which all points fall together, so it can't
  // show a gap.
  if (axis.SqrLength() < 1e-12f) return false;
  auto span = [&](const Corners& corners, float& low, float& high) {
    low = high = Vector3::Dot(corners.points[0], axis);
    for (int i = 1; i < corners.count; i++) {
      float at = Vector3::Dot(corners.points[i], axis);
      low = std::min(low, at);
      high = std::max(high, at);
    }
  };
  float lowA, highA, lowB, highB;
  span(a, lowA, highA);
  span(b, lowB, highB);
  return highA < lowB || highB < lowA;
}

bool Overlap(const Corners& a, const Corners& b) {
  // One gap settles it. Without one, all axes are tried: 3 + 3 + 9 for two boxes, 3 + 1 + 9 for a
  // box and a triangle.
  for (int i = 0; i < a.normalCount; i++)
    if (AreApart(a, b, a.normals[i])) return false;
  for (int i = 0; i < b.normalCount; i++)
    if (AreApart(a, b, b.normals[i])) return false;
  for (Vector3 edgeA : a.edges)
    for (Vector3 edgeB : b.edges)
      if (AreApart(a, b, Vector3::Cross(edgeA, edgeB))) return false;
  return true;
}

// One of the two is a capsule.
bool CapsuleOverlaps(const Shape& capsule, const Shape& other) {
  switch (other.kind) {
    case Shape::Box: return CoreToBox(capsule.bottom, capsule.top, other).distance <= capsule.radius;
    case Shape::Capsule:
      return CoreToSegment(capsule.bottom, capsule.top, other.bottom, other.top).distance <=
             capsule.radius + other.radius;
    case Shape::Triangles:
      return std::any_of(other.triangles.begin(), other.triangles.end(), [&](const Shape::Triangle& triangle) {
        return CoreToTriangle(capsule.bottom, capsule.top, triangle).distance <= capsule.radius;
      });
    case Shape::Nothing: break;
  }
  return false;
}

}  // namespace

// --- making ---

Shape Shape::MakeBox(Vector3 center, Quaternion rotation, Vector3 half) {
  Shape shape;
  shape.center = center;
  shape.half = Absolute(half);
  shape.axes[0] = rotation * Vector3::right;
  shape.axes[1] = rotation * Vector3::up;
  shape.axes[2] = rotation * Vector3::forward;
  // Adds up what each turned axis contributes to the world's axes: a cube with half sizes of 1,
  // turned by 45 degrees about y, reaches about 1.41 along x.
  Vector3 reach = Absolute(shape.axes[0]) * shape.half.x + Absolute(shape.axes[1]) * shape.half.y +
                  Absolute(shape.axes[2]) * shape.half.z;
  shape.low = center - reach;
  shape.high = center + reach;
  if (IsUsable(center) && IsUsable(reach)) shape.kind = Box;
  return shape;
}

Shape Shape::MakeCapsule(Vector3 bottom, Vector3 top, float radius) {
  Shape shape;
  shape.bottom = bottom;
  shape.top = top;
  shape.radius = std::abs(radius);
  Vector3 reach{shape.radius, shape.radius, shape.radius};
  shape.low = Least(bottom, top) - reach;
  shape.high = Most(bottom, top) + reach;
  if (IsUsable(bottom) && IsUsable(top) && IsUsable(reach)) shape.kind = Capsule;
  return shape;
}

Shape Shape::MakeTriangles(std::vector<Triangle> triangles) {
  Shape shape;
  // One unusable corner would spoil the bounds of the whole mesh, and a triangle without area has
  // no normal for the tests to work with.
  std::erase_if(triangles, [](const Triangle& triangle) {
    return !IsUsable(triangle[0]) || !IsUsable(triangle[1]) || !IsUsable(triangle[2]) ||
           NormalOf(triangle) == Vector3::zero;
  });
  if (triangles.empty()) return shape;
  shape.kind = Triangles;
  shape.low = shape.high = triangles[0][0];
  for (auto& triangle : triangles)
    for (Vector3 corner : triangle) shape.low = Least(shape.low, corner), shape.high = Most(shape.high, corner);
  shape.triangles = std::move(triangles);
  return shape;
}

// --- questions ---

bool Geometry::Cast(const Shape& shape, Vector3 origin, Vector3 direction, Meeting& meeting) {
  float in, out;
  int side;
  // The bounds come first, widened a little so that a flat mesh, whose bounds have no thickness,
  // isn't lost to rounding.
  if (!CrossBox(origin - (shape.low + shape.high) / 2, direction, (shape.high - shape.low) / 2 + Vector3::one * 1e-4f,
                in, out, side) ||
      out < 0 || in > meeting.distance)
    return false;
  switch (shape.kind) {
    case Shape::Box: return CastAtBox(shape, origin, direction, meeting);
    case Shape::Capsule: return CastAtCapsule(shape, origin, direction, meeting);
    case Shape::Triangles: {
      bool found = false;
      // No early end: a later triangle may be nearer, and each hit narrows meeting for those that
      // follow.
      for (auto& triangle : shape.triangles) found |= CastAtTriangle(triangle, origin, direction, meeting);
      return found;
    }
    case Shape::Nothing: break;
  }
  return false;
}

bool Geometry::Sweep(const Shape& shape, const Shape& capsule, Vector3 direction, float gentle, Meeting& meeting) {
  Vector3 bottom = capsule.bottom, top = capsule.top;
  auto less = [](Meeting meeting, float radius) { return Meeting{meeting.distance - radius, meeting.normal}; };
  switch (shape.kind) {
    case Shape::Box:
      return SweepTo([&](Vector3 by) { return less(CoreToBox(bottom + by, top + by, shape), capsule.radius); },
                     direction, gentle, meeting);
    case Shape::Capsule:
      return SweepTo(
          [&](Vector3 by) {
            return less(CoreToSegment(bottom + by, top + by, shape.bottom, shape.top), capsule.radius + shape.radius);
          },
          direction, gentle, meeting);
    case Shape::Triangles: {
      bool found = false;
      // Kept finite, because an unlimited distance times zero would give NaN.
      Vector3 way = direction * std::min(meeting.distance, 1e9f), reach = Vector3::one * kHair;
      Vector3 low = Least(capsule.low, capsule.low + way) - reach,
              high = Most(capsule.high, capsule.high + way) + reach;
      for (auto& triangle : shape.triangles) {
        Vector3 least = Least(Least(triangle[0], triangle[1]), triangle[2]),
                most = Most(Most(triangle[0], triangle[1]), triangle[2]);
        // Leaves out triangles beyond the bounds of the whole way and those whose front doesn't
        // face the movement. The others are swept one by one, because SweepTo needs convex bodies
        // and a mesh needn't be one.
        if (most.x < low.x || least.x > high.x || most.y < low.y || least.y > high.y || most.z < low.z ||
            least.z > high.z || Vector3::Dot(NormalOf(triangle), direction) >= 0)
          continue;
        found |=
            SweepTo([&](Vector3 by) { return less(CoreToTriangle(bottom + by, top + by, triangle), capsule.radius); },
                    direction, gentle, meeting);
      }
      return found;
    }
    case Shape::Nothing: break;
  }
  return false;
}

bool Geometry::Overlap(const Shape& a, const Shape& b) {
  if (a.kind == Shape::Nothing || b.kind == Shape::Nothing || !a.IsNear(b.low, b.high)) return false;
  if (a.kind == Shape::Capsule) return CapsuleOverlaps(a, b);
  if (b.kind == Shape::Capsule) return CapsuleOverlaps(b, a);
  if (a.kind == Shape::Triangles && b.kind == Shape::Triangles) return false;  // both stand still
  const Shape &box = a.kind == Shape::Box ? a : b, &other = a.kind == Shape::Box ? b : a;
  Corners corners = CornersOf(box);
  if (other.kind == Shape::Box) return ::Overlap(corners, CornersOf(other));
  return std::any_of(other.triangles.begin(), other.triangles.end(),
                     [&](const Shape::Triangle& triangle) { return ::Overlap(corners, CornersOf(triangle)); });
}

Vector3 Geometry::ClosestPoint(const Shape& shape, Vector3 point) {
  switch (shape.kind) {
    case Shape::Box: {
      Vector3 inside = IntoBox(shape, point - shape.center), nearest = ClampToBox(inside, shape.half);
      return nearest == inside ? point : shape.center + OutOfBox(shape, nearest);
    }
    case Shape::Capsule: {
      Vector3 core = ClosestOnSegment(shape.bottom, shape.top, point), way = point - core;
      return way.Length() <= shape.radius ? point : core + way.Normalized() * shape.radius;
    }
    case Shape::Triangles: {
      // A mesh has no inside here: even for a point that it encloses, the answer lies on a
      // triangle.
      Vector3 best = point;
      float bestDistance = INFINITY;
      for (auto& triangle : shape.triangles) {
        Vector3 nearest = ClosestOnTriangle(triangle, NormalOf(triangle), point);
        float distance = (nearest - point).SqrLength();
        if (distance < bestDistance) best = nearest, bestDistance = distance;
      }
      return best;
    }
    case Shape::Nothing: break;
  }
  return point;
}
