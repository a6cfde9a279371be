/*
 * Does the arithmetic of angles, vectors, rotations, matrices, boxes, curves and gradients. Angles
 * go in and out in degrees and are turned into radians only inside. Input without a direction or
 * an inverse gets a fixed answer, such as zero or identity, in place of a division by nearly
 * nothing. The functions lean on each other: Slerp of vectors turns with AngleAxis, LookRotation
 * falls back on FromToRotation, and RotateTowards measures with Angle and then calls Slerp.
 */
#include "engine/scene/Maths.h"

#include <algorithm>

namespace Maths {
// The shorter way round, above -180 and up to 180: from 350 to 10 it is 20, from 10 to 350 it is
// 340 - 360 = -20.
float DeltaAngle(float from, float to) {
  float delta = Repeat(to - from, 360);
  return delta > 180 ? delta - 360 : delta;
}
// The result isn't wrapped: halfway from 350 to 10 is 360, not 0.
float LerpAngle(float from, float to, float t) { return from + DeltaAngle(from, to) * Clamp01(t); }
// Lands exactly on the goal once it is within a step, so it can't swing around it.
float MoveTowards(float from, float to, float step) {
  return std::abs(to - from) <= step ? to : from + (to > from ? step : -step);
}
}  // namespace Maths

namespace {
constexpr float kTooShort = 1e-5f;

float AngleOf(float dot, float lengths) {
  if (lengths < 1e-15f) return 0;
  // Rounding can bring the quotient slightly above 1, where acos gives no number; hence the clamp.
  return std::acos(Maths::Clamp(dot / lengths, -1, 1)) * Maths::kDegrees;
}
}  // namespace

Vector2 Vector2::Normalized() const {
  float length = Length();
  return length > kTooShort ? *this / length : Vector2();
}
float Vector2::Angle(Vector2 a, Vector2 b) { return AngleOf(Dot(a, b), std::sqrt(a.SqrLength() * b.SqrLength())); }

// Zero for a vector that is too short. AngleAxis and LookRotation compare with zero to notice a
// missing direction.
Vector3 Vector3::Normalized() const {
  float length = Length();
  return length > kTooShort ? *this / length : zero;
}
float Vector3::Angle(Vector3 a, Vector3 b) { return AngleOf(Dot(a, b), std::sqrt(a.SqrLength() * b.SqrLength())); }
Vector3 Vector3::Project(Vector3 v, Vector3 onto) {
  float square = onto.SqrLength();
  return square < 1e-15f ? zero : onto * (Dot(v, onto) / square);
}
// Direction and length change separately: halfway from (2, 0, 0) to (0, 0, 4) is a turn of 45
// degrees with length 3.
Vector3 Vector3::Slerp(Vector3 from, Vector3 to, float t) {
  t = Maths::Clamp01(t);
  float fromLength = from.Length(), toLength = to.Length();
  if (fromLength < kTooShort || toLength < kTooShort) return Lerp(from, to, t);
  Vector3 a = from / fromLength, b = to / toLength;
  float angle = Angle(a, b);
  if (angle < 0.01f) return Lerp(from, to, t);
  Vector3 axis = Cross(a, b);
  if (axis.Length() < kTooShort)
    axis = std::abs(a.y) < 0.9f ? Cross(a, up) : Cross(a, right);  // opposite: any way round
  return Quaternion::AngleAxis(angle * t, axis) * a * Maths::Lerp(fromLength, toLength, t);
}
Vector3 Vector3::MoveTowards(Vector3 from, Vector3 to, float step) {
  Vector3 way = to - from;
  float length = way.Length();
  // The test for 0 matters with a negative step, which the first test lets through; it avoids 0 /
  // 0.
  return length <= step || length == 0 ? to : from + way * (step / length);
}

// The right one acts first: (a * b) * v is a * (b * v).
Quaternion operator*(Quaternion a, Quaternion b) {
  return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
          a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
}
// Needs a quaternion of unit length. A turn of 90 degrees about up takes forward to right.
Vector3 operator*(Quaternion q, Vector3 v) {
  Vector3 axis{q.x, q.y, q.z};
  Vector3 t = Vector3::Cross(axis, v) * 2;
  return v + t * q.w + Vector3::Cross(axis, t);
}
// Rolls about z first, then pitches about x, then turns about y. EulerAngles undoes just this
// order, so the two must change together.
Quaternion Quaternion::Euler(float x, float y, float z) {
  constexpr float kHalf = Maths::kRadians / 2;
  const float sx = std::sin(x * kHalf), cx = std::cos(x * kHalf), sy = std::sin(y * kHalf), cy = std::cos(y * kHalf),
              sz = std::sin(z * kHalf), cz = std::cos(z * kHalf);
  return {cy * sx * cz + sy * cx * sz, sy * cx * cz - cy * sx * sz, cy * cx * sz - sy * sx * cz,
          cy * cx * cz + sy * sx * sz};
}
// Gives angles of the same rotation, not always those it was made from: pitch stays within 90
// degrees of level, so Euler(100, 0, 0) comes back as (80, 180, 180).
Vector3 Quaternion::EulerAngles() const {
  Vector3 ahead = *this * Vector3::forward;
  float pitch = std::asin(Maths::Clamp(-ahead.y, -1, 1));
  float heading, roll;
  if (std::abs(ahead.y) > 0.999999f) {  // straight up or down: heading and roll are one turn, told as heading
    Vector3 side = *this * Vector3::right;
    heading = std::atan2(-side.z, side.x);
    roll = 0;
  } else {
    heading = std::atan2(ahead.x, ahead.z);
    roll = std::atan2((*this * Vector3::right).y, (*this * Vector3::up).y);
  }
  auto positive = [](float radians) {
    float degrees = radians * Maths::kDegrees;
    // Tiny negative values from rounding become 0 below instead of jumping to almost 360.
    if (degrees < -1e-4f) degrees += 360;
    return std::fmax(degrees, 0.0f);
  };
  return {positive(pitch), positive(heading), positive(roll)};
}
Quaternion Quaternion::AngleAxis(float angle, Vector3 axis) {
  axis = axis.Normalized();
  float half = angle * Maths::kRadians / 2;
  if (axis == Vector3::zero) return identity;
  float s = std::sin(half);
  return {axis.x * s, axis.y * s, axis.z * s, std::cos(half)};
}
// Builds right, up and forward at right angles and turns these axes into a quaternion. The given
// up is only a hint, since the real one is computed from the other two.
Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
  Vector3 z = forward.Normalized();
  if (z == Vector3::zero) return identity;
  Vector3 x = Vector3::Cross(up, z).Normalized();
  // Looking along up itself leaves the sideways axis open, so the direct turn from forward is
  // taken.
  if (x == Vector3::zero) return FromToRotation(Vector3::forward, z);
  Vector3 y = Vector3::Cross(z, x);
  float trace = x.x + y.y + z.z;
  Quaternion q;
  // Each branch divides by a component that is surely not near 0. Looking straight back has w = 0
  // and trace -1; the branch for y then gives s = 4 and (0, 1, 0, 0).
  if (trace > 0) {
    float s = std::sqrt(trace + 1) * 2;
    q = {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
  } else if (x.x > y.y && x.x > z.z) {
    float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
    q = {s / 4, (x.y + y.x) / s, (z.x + x.z) / s, (y.z - z.y) / s};
  } else if (y.y > z.z) {
    float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
    q = {(x.y + y.x) / s, s / 4, (y.z + z.y) / s, (z.x - x.z) / s};
  } else {
    float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    q = {(z.x + x.z) / s, (y.z + z.y) / s, s / 4, (x.y - y.x) / s};
  }
  return q.Normalized();
}
Quaternion Quaternion::FromToRotation(Vector3 from, Vector3 to) {
  Vector3 a = from.Normalized(), b = to.Normalized();
  if (a == Vector3::zero || b == Vector3::zero) return identity;
  Vector3 axis = Vector3::Cross(a, b);
  if (axis.Length() > 1e-6f) return AngleAxis(Vector3::Angle(a, b), axis);
  // No usable axis: the directions are either the same, with nothing to turn, or opposite, where
  // half a turn about any perpendicular axis will do.
  if (Vector3::Dot(a, b) > 0) return identity;
  return AngleAxis(180, std::abs(a.y) < 0.9f ? Vector3::Cross(a, Vector3::up) : Vector3::Cross(a, Vector3::right));
}
Quaternion Quaternion::Normalized() const {
  float length = std::sqrt(Dot(*this, *this));
  return length < 1e-10f ? identity : Quaternion{x / length, y / length, z / length, w / length};
}
float Quaternion::Angle(Quaternion a, Quaternion b) {
  // A quaternion and its negative are the same rotation, so the sign of the product is dropped.
  float dot = std::fmin(std::abs(Dot(a, b)), 1.0f);
  // Turns below about 0.16 degrees count as none, and RotateTowards then goes straight to its
  // goal.
  return dot > 0.999999f ? 0 : std::acos(dot) * 2 * Maths::kDegrees;
}
Quaternion Quaternion::Lerp(Quaternion from, Quaternion to, float t) {
  t = Maths::Clamp01(t);
  // Flips the goal's sign if that is the nearer of its two forms; otherwise the turn would go the
  // long way round.
  float s = Dot(from, to) < 0 ? -t : t;
  return Quaternion{from.x * (1 - t) + to.x * s, from.y * (1 - t) + to.y * s, from.z * (1 - t) + to.z * s,
                    from.w * (1 - t) + to.w * s}
      .Normalized();
}
Quaternion Quaternion::Slerp(Quaternion from, Quaternion to, float t) {
  t = Maths::Clamp01(t);
  float dot = Dot(from, to);
  // Close together, sin(angle) nears 0 and would spoil the divisions below; the straight mix
  // hardly differs there.
  if (std::abs(dot) > 0.9995f) return Lerp(from, to, t);
  float angle = std::acos(std::abs(dot));
  float a = std::sin((1 - t) * angle) / std::sin(angle);
  float b = std::sin(t * angle) / std::sin(angle) * (dot < 0 ? -1.0f : 1.0f);
  return Quaternion{from.x * a + to.x * b, from.y * a + to.y * b, from.z * a + to.z * b, from.w * a + to.w * b}
      .Normalized();
}
Quaternion Quaternion::RotateTowards(Quaternion from, Quaternion to, float degrees) {
  float angle = Angle(from, to);
  // With 90 degrees to go and 30 allowed, this is a third of the way.
  return angle <= degrees ? to : Slerp(from, to, degrees / angle);
}

// The columns are the turned and scaled axes, then the position. So a point is scaled first, then
// turned, then moved: scale 2 and position (1, 0, 0) take (1, 0, 0) to (3, 0, 0).
Matrix4x4 Matrix4x4::TRS(Vector3 position, Quaternion rotation, Vector3 scale) {
  Vector3 x = rotation * Vector3::right * scale.x, y = rotation * Vector3::up * scale.y,
          z = rotation * Vector3::forward * scale.z;
  return {{{x.x, y.x, z.x, position.x}, {x.y, y.y, z.y, position.y}, {x.z, y.z, z.z, position.z}, {0, 0, 0, 1}}};
}
Matrix4x4 operator*(const Matrix4x4& a, const Matrix4x4& b) {
  Matrix4x4 r;
  for (int i = 0; i < 4; i++)
    for (int j = 0; j < 4; j++)
      r.m[i][j] = a.m[i][0] * b.m[0][j] + a.m[i][1] * b.m[1][j] + a.m[i][2] * b.m[2][j] + a.m[i][3] * b.m[3][j];
  return r;
}
Vector4 operator*(const Matrix4x4& a, Vector4 v) {
  auto row = [&](int i) { return a.m[i][0] * v.x + a.m[i][1] * v.y + a.m[i][2] * v.z + a.m[i][3] * v.w; };
  return {row(0), row(1), row(2), row(3)};
}
// Gauss-Jordan elimination: the matrix stands on the left and the identity on the right, and the
// steps that make the left an identity make the right the inverse.
Matrix4x4 Matrix4x4::Inverse() const {
  float a[4][8];
  for (int i = 0; i < 4; i++)
    for (int j = 0; j < 8; j++) a[i][j] = j < 4 ? m[i][j] : j - 4 == i ? 1.0f : 0.0f;
  for (int column = 0; column < 4; column++) {
    int pivot = column;
    // The largest value of the column becomes the divisor, which avoids a 0 on the diagonal and
    // keeps rounding errors small.
    for (int i = column + 1; i < 4; i++)
      if (std::abs(a[i][column]) > std::abs(a[pivot][column])) pivot = i;
    // No inverse, as with a scale of 0 on one axis: the answer is all zeros.
    if (std::abs(a[pivot][column]) < 1e-20f) return {{{0, 0, 0, 0}, {0, 0, 0, 0}, {0, 0, 0, 0}, {0, 0, 0, 0}}};
    std::swap(a[pivot], a[column]);
    // Copied, because the loop changes this very element; the same goes for the factor below.
    float scale = a[column][column];
    for (float& value : a[column]) value /= scale;
    for (int i = 0; i < 4; i++) {
      if (i == column) continue;
      float factor = a[i][column];
      for (int j = 0; j < 8; j++) a[i][j] -= factor * a[column][j];
    }
  }
  Matrix4x4 result;
  for (int i = 0; i < 4; i++)
    for (int j = 0; j < 4; j++) result.m[i][j] = a[i][j + 4];
  return result;
}
Vector3 Matrix4x4::MultiplyPoint(Vector3 p) const {
  Vector4 r = *this * Vector4{p.x, p.y, p.z, 1};
  // The division matters for projections; a matrix from TRS leaves w at 1.
  return r.w == 0 ? Vector3{r.x, r.y, r.z} : Vector3{r.x / r.w, r.y / r.w, r.z / r.w};
}
Vector3 Matrix4x4::MultiplyVector(Vector3 v) const {
  // With w = 0 the position of the matrix has no effect, as suits directions.
  Vector4 r = *this * Vector4{v.x, v.y, v.z, 0};
  return {r.x, r.y, r.z};
}

Color Color::Lerp(Color from, Color to, float t) {
  t = Maths::Clamp01(t);
  return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t, from.b + (to.b - from.b) * t,
          from.a + (to.a - from.a) * t};
}

bool Bounds::Contains(Vector3 p) const {
  Vector3 d = p - center;
  return std::abs(d.x) <= extents.x && std::abs(d.y) <= extents.y && std::abs(d.z) <= extents.z;
}
// Only ever grows. A box around 0 with extents 1 that takes in (3, 0, 0) reaches from -1 to 3 in
// x: center 1, extent 2.
void Bounds::Encapsulate(Vector3 p) {
  Vector3 low = Min(), high = Max();
  low = {std::fmin(low.x, p.x), std::fmin(low.y, p.y), std::fmin(low.z, p.z)};
  high = {std::fmax(high.x, p.x), std::fmax(high.y, p.y), std::fmax(high.z, p.z)};
  center = (low + high) / 2;
  extents = (high - low) / 2;
}

// Keys must be sorted by time. Before the first and from the last on, the value of that key holds;
// between two, a cubic runs through both with their slopes.
float AnimationCurve::Evaluate(float time) const {
  if (keys.empty()) return 0;
  // The first key strictly later than the time, so the span below is above 0 even where two keys
  // share a time.
  auto next = std::upper_bound(keys.begin(), keys.end(), time, [](float t, const Key& key) { return t < key.time; });
  if (next == keys.begin()) return keys.front().value;
  if (next == keys.end()) return keys.back().value;
  const Key &a = *(next - 1), &b = *next;
  float span = b.time - a.time;
  float t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
  // Tangents are slopes per unit of time, hence times the span. With flat tangents from 0 at time
  // 0 to 10 at time 2, time 0.5 gives 0.15625 * 10 = 1.5625.
  return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * a.outTangent * span + (-2 * t3 + 3 * t2) * b.value +
         (t3 - t2) * b.inTangent * span;
}

// The share of the way from one key to the next, and which they are. A jumping gradient has the next key's value.
template <class Key>
static float FindKeys(const std::vector<Key>& keys, float time, int32 mode, const Key*& from, const Key*& to) {
  // Needs sorted keys and at least one of them. Outside their range both pointers meet at the end
  // key and the share is 0, which also avoids dividing by 0.
  auto next = std::lower_bound(keys.begin(), keys.end(), time, [](const Key& key, float t) { return key.time < t; });
  to = next == keys.end() ? &keys.back() : &*next;
  from = next == keys.begin() || next == keys.end() || mode == 1 ? to : to - 1;
  return from == to ? 0 : (time - from->time) / (to->time - from->time);
}

Color Gradient::Evaluate(float time) const {
  Color color;
  if (!colorKeys.empty()) {
    const ColorKey *from, *to;
    float share = FindKeys(colorKeys, time, mode, from, to);
    color = Color::Lerp(from->color, to->color, share);
  }
  // Alpha comes from its own keys alone: what the colour keys carry is overwritten, and without
  // alpha keys it stays 1.
  color.a = 1;
  if (!alphaKeys.empty()) {
    const AlphaKey *from, *to;
    float share = FindKeys(alphaKeys, time, mode, from, to);
    color.a = Maths::Lerp(from->alpha, to->alpha, share);
  }
  return color;
}

// From here on, the names under which data gives the members; data that uses one depends on its
// spelling.
void Vector2::Fields(FieldList& f) { f("x", x)("y", y); }
void Vector3::Fields(FieldList& f) { f("x", x)("y", y)("z", z); }
void Quaternion::Fields(FieldList& f) { f("x", x)("y", y)("z", z)("w", w); }
void Vector4::Fields(FieldList& f) { f("x", x)("y", y)("z", z)("w", w); }
void Color::Fields(FieldList& f) { f("r", r)("g", g)("b", b)("a", a); }
void Rect::Fields(FieldList& f) { f("x", x)("y", y)("width", width)("height", height); }
void Bounds::Fields(FieldList& f) { f("center", center)("extents", extents); }
void AnimationCurve::Key::Fields(FieldList& f) {
  f("time", time)("value", value)("inTangent", inTangent)("outTangent", outTangent);
  f("inWeight", inWeight, Optional)("outWeight", outWeight, Optional)("weightedMode", weightedMode, Optional);
}
void AnimationCurve::Fields(FieldList& f) {
  f("keys", keys)("wrapBefore", wrapBefore, Optional)("wrapBehind", wrapBehind, Optional);
}
void Gradient::ColorKey::Fields(FieldList& f) { f("time", time)("color", color); }
void Gradient::AlphaKey::Fields(FieldList& f) { f("time", time)("alpha", alpha); }
void Gradient::Fields(FieldList& f) { f("mode", mode, Optional)("colorKeys", colorKeys)("alphaKeys", alphaKeys); }
