/*
 * Holds value types for places, rotations, colours, boxes and curves over time, with float helpers
 * in Maths beneath them. Short operations are inline here, while longer ones are only declared.
 * The inline blends clamp their share through Maths::Clamp01, so they stay between both ends. A
 * Quaternion rotates a Vector3, and Matrix4x4::TRS takes position, rotation and scale together.
 * The members are public, so callers must keep rules such as unit length or the order of keys
 * themselves.
 */
#pragma once
#include <cmath>

#include "lang/FieldList.h"

// x right, y up, z forward, left-handed; angles in degrees.

namespace Maths {
inline constexpr float kPi = 3.14159265358979f;
inline constexpr float kRadians = kPi / 180.0f;  // times degrees
inline constexpr float kDegrees = 180.0f / kPi;  // times radians

// T comes from value alone, so Clamp(x, 0, length) takes an int 0 beside floats. A NaN value fails
// both comparisons and comes back as NaN. low must not exceed high.
template <class T>
constexpr T Clamp(T value, std::type_identity_t<T> low, std::type_identity_t<T> high) {
  return value < low ? low : value > high ? high : value;
}
inline float Clamp01(float value) { return Clamp(value, 0.0f, 1.0f); }
inline float Lerp(float from, float to, float t) { return from + (to - from) * Clamp01(t); }
// floor rounds down for negatives too, so they wrap upwards: Repeat(-30, 360) takes away -1 times
// 360 and gives 330. A tiny negative value can round up to length itself, so the result may equal
// length. A length of 0 gives NaN.
inline float Repeat(float value, float length) { return Clamp(value - std::floor(value / length) * length, 0, length); }
float DeltaAngle(float from, float to);          // the shorter way, -180 to 180
float LerpAngle(float from, float to, float t);  // along the shorter way
float MoveTowards(float from, float to, float step);
// The tolerance is a millionth of the larger magnitude: at 1000 it is about 0.001, so 1000.0005 is
// near. As the comparison is strict, 0 matches 0 only thanks to the floor of 1e-37; beside 0, even
// 1e-10 is not near.
inline bool Near(float a, float b) {
  return std::abs(b - a) < std::fmax(1e-6f * std::fmax(std::abs(a), std::abs(b)), 1e-37f);
}
}  // namespace Maths

struct Vector2 {
  float x = 0, y = 0;

  friend Vector2 operator+(Vector2 a, Vector2 b) { return {a.x + b.x, a.y + b.y}; }
  friend Vector2 operator-(Vector2 a, Vector2 b) { return {a.x - b.x, a.y - b.y}; }
  friend Vector2 operator*(Vector2 a, float s) { return {a.x * s, a.y * s}; }
  friend Vector2 operator*(float s, Vector2 a) { return a * s; }
  friend Vector2 operator/(Vector2 a, float s) { return {a.x / s, a.y / s}; }
  Vector2 operator-() const { return {-x, -y}; }
  Vector2& operator+=(Vector2 b) { return *this = *this + b; }
  Vector2& operator-=(Vector2 b) { return *this = *this - b; }
  Vector2& operator*=(float s) { return *this = *this * s; }
  friend bool operator==(Vector2, Vector2) = default;  // to the last bit

  // Orders vectors as Length does, without the root; compare it with a squared limit.
  float SqrLength() const { return x * x + y * y; }
  float Length() const { return std::sqrt(SqrLength()); }
  Vector2 Normalized() const;  // zero when too short to have a direction
  static float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }
  static float Distance(Vector2 a, Vector2 b) { return (a - b).Length(); }
  static float Angle(Vector2 a, Vector2 b);  // 0 to 180
  static Vector2 Lerp(Vector2 from, Vector2 to, float t) { return from + (to - from) * Maths::Clamp01(t); }
  void Fields(FieldList& f);
};

struct Vector3 {
  float x = 0, y = 0, z = 0;

  static const Vector3 zero, one, up, down, left, right, forward, back;

  constexpr Vector3() = default;
  constexpr Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) {}
  // Implicit, so a Vector2 can be passed where a Vector3 is taken, with z at 0. The way back is
  // explicit because it drops z.
  constexpr Vector3(Vector2 v) : x(v.x), y(v.y) {}
  explicit operator Vector2() const { return {x, y}; }

  friend Vector3 operator+(Vector3 a, Vector3 b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
  friend Vector3 operator-(Vector3 a, Vector3 b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
  friend Vector3 operator*(Vector3 a, float s) { return {a.x * s, a.y * s, a.z * s}; }
  friend Vector3 operator*(float s, Vector3 a) { return a * s; }
  // Nothing checks for 0: dividing by it gives infinities or NaN, for which IsFinite is false.
  friend Vector3 operator/(Vector3 a, float s) { return {a.x / s, a.y / s, a.z / s}; }
  Vector3 operator-() const { return {-x, -y, -z}; }
  Vector3& operator+=(Vector3 b) { return *this = *this + b; }
  Vector3& operator-=(Vector3 b) { return *this = *this - b; }
  Vector3& operator*=(float s) { return *this = *this * s; }
  Vector3& operator/=(float s) { return *this = *this / s; }
  friend bool operator==(Vector3, Vector3) = default;  // to the last bit

  float SqrLength() const { return x * x + y * y + z * z; }
  float Length() const { return std::sqrt(SqrLength()); }
  Vector3 Normalized() const;  // zero when too short to have a direction
  // Drops the height, as y is up. The result is not normalized again, so a sloping unit vector
  // gets shorter.
  Vector3 Flat() const { return {x, 0, z}; }
  bool IsFinite() const { return std::isfinite(x) && std::isfinite(y) && std::isfinite(z); }

  static float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
  // Right cross up gives forward, and swapping a and b flips the sign. Parallel vectors give zero,
  // so they yield no normal.
  static Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
  }
  static Vector3 Scale(Vector3 a, Vector3 b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
  static float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }
  static float Angle(Vector3 a, Vector3 b);  // 0 to 180
  static Vector3 Project(Vector3 v, Vector3 onto);
  static Vector3 ProjectOnPlane(Vector3 v, Vector3 normal) { return v - Project(v, normal); }
  static Vector3 Lerp(Vector3 from, Vector3 to, float t) { return from + (to - from) * Maths::Clamp01(t); }
  static Vector3 Slerp(Vector3 from, Vector3 to, float t);
  static Vector3 MoveTowards(Vector3 from, Vector3 to, float step);
  void Fields(FieldList& f);
};

inline constexpr Vector3 Vector3::zero{0, 0, 0}, Vector3::one{1, 1, 1}, Vector3::up{0, 1, 0}, Vector3::down{0, -1, 0},
    Vector3::left{-1, 0, 0}, Vector3::right{1, 0, 0}, Vector3::forward{0, 0, 1}, Vector3::back{0, 0, -1};

struct Quaternion {
  float x = 0, y = 0, z = 0, w = 1;

  static const Quaternion identity;

  friend Quaternion operator*(Quaternion a, Quaternion b);  // b first, then a
  friend Vector3 operator*(Quaternion rotation, Vector3 v);
  // Compares the four numbers, so a quaternion and its negation are unequal though both stand for
  // the same rotation.
  friend bool operator==(Quaternion, Quaternion) = default;

  static Quaternion Euler(float x, float y, float z);  // rolls about z, then pitches about x, then turns about y
  static Quaternion Euler(Vector3 angles) { return Euler(angles.x, angles.y, angles.z); }
  Vector3 EulerAngles() const;  // each from 0 up to 360
  static Quaternion AngleAxis(float angle, Vector3 axis);
  static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::up);  // no direction gives no rotation
  static Quaternion FromToRotation(Vector3 from, Vector3 to);
  // Negating x, y and z undoes the rotation only at unit length, as nothing is divided by the
  // squared length; normalize first if it may have drifted.
  Quaternion Inverse() const { return {-x, -y, -z, w}; }
  Quaternion Normalized() const;
  static float Dot(Quaternion a, Quaternion b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }
  static float Angle(Quaternion a, Quaternion b);                   // 0 to 180
  static Quaternion Lerp(Quaternion from, Quaternion to, float t);  // the shorter way
  static Quaternion Slerp(Quaternion from, Quaternion to, float t);
  static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees);
  void Fields(FieldList& f);
};
inline constexpr Quaternion Quaternion::identity{0, 0, 0, 1};

struct Vector4 {
  float x = 0, y = 0, z = 0, w = 0;
  friend bool operator==(Vector4, Vector4) = default;
  void Fields(FieldList& f);
};

struct Matrix4x4 {
  float m[4][4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};  // row, column

  static Matrix4x4 TRS(Vector3 position, Quaternion rotation, Vector3 scale);
  friend Matrix4x4 operator*(const Matrix4x4& a, const Matrix4x4& b);
  friend Vector4 operator*(const Matrix4x4& a, Vector4 v);
  Matrix4x4 Inverse() const;                   // all zero when there is none
  Vector3 MultiplyPoint(Vector3 point) const;  // with perspective
  Vector3 MultiplyVector(Vector3 vector) const;
};

struct Color {
  float r = 1, g = 1, b = 1, a = 1;
  static const Color white, black, clear, red, green, blue, yellow, gray;
  friend bool operator==(Color, Color) = default;
  // Alpha is scaled too, and nothing is clamped: white times 2 has 2 in all four, and white times
  // 0.5 is half transparent.
  friend Color operator*(Color c, float s) { return {c.r * s, c.g * s, c.b * s, c.a * s}; }
  static Color Lerp(Color from, Color to, float t);
  void Fields(FieldList& f);
};
inline constexpr Color Color::white{1, 1, 1, 1}, Color::black{0, 0, 0, 1}, Color::clear{0, 0, 0, 0},
    Color::red{1, 0, 0, 1}, Color::green{0, 1, 0, 1}, Color::blue{0, 0, 1, 1},
    Color::yellow{1, 0.92156863f, 0.01568628f, 1}, Color::gray{0.5f, 0.5f, 0.5f, 1};

struct Rect {
  float x = 0, y = 0, width = 0, height = 0;
  // The low edges count and the high ones do not, so rects that share an edge never both hold a
  // point: with x 0 and width 10, a point at 10 belongs to the next. A zero or negative size holds
  // nothing.
  bool Contains(Vector2 p) const { return p.x >= x && p.x < x + width && p.y >= y && p.y < y + height; }
  Vector2 Center() const { return {x + width / 2, y + height / 2}; }
  friend bool operator==(Rect, Rect) = default;
  void Fields(FieldList& f);
};

struct Bounds {
  Vector3 center;
  // Reaches this far to both sides: center 5 and extents 2 span 3 to 7 on an axis. Negative
  // extents would swap Min and Max.
  Vector3 extents;  // half the size
  Vector3 Min() const { return center - extents; }
  Vector3 Max() const { return center + extents; }
  bool Contains(Vector3 p) const;
  void Encapsulate(Vector3 p);
  void Fields(FieldList& f);
};

// A curve through keys with tangents; before the first and after the last key it stays level.
struct AnimationCurve {
  struct Key {
    float time = 0, value = 0, inTangent = 0, outTangent = 0;
    float inWeight = 0, outWeight = 0;  // kept as set; the curve is drawn without them
    int32 weightedMode = 0;             // 0 none, 1 in, 2 out, 3 both
    void Fields(FieldList& f);
  };
  // Must stay sorted, as Length takes the last key for the latest.
  std::vector<Key> keys;                 // by time
  int32 wrapBefore = 8, wrapBehind = 8;  // 0 or 8 level, 1 once, 2 loop, 4 back and forth; kept as set
  float Evaluate(float time) const;
  // The time of the last key, not the span between keys: keys at 2 and 5 give 5.
  float Length() const { return keys.empty() ? 0 : keys.back().time; }
  void Fields(FieldList& f);
};

// Colours and opacity by time, 0 to 1.
struct Gradient {
  struct ColorKey {
    float time = 0;
    Color color;
    void Fields(FieldList& f);
  };
  // Kept apart from the colours, so that opacity can have its keys at other times.
  struct AlphaKey {
    float time = 0, alpha = 1;
    void Fields(FieldList& f);
  };
  int32 mode = 0;  // 0 blends from key to key, 1 jumps
  std::vector<ColorKey> colorKeys;
  std::vector<AlphaKey> alphaKeys;
  Color Evaluate(float time) const;
  void Fields(FieldList& f);
};
