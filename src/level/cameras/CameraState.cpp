/*
 * Works out a view between two others, and the turns of a camera that this needs.
 * CameraState::Lerp blends lens, up direction and position, then the point looked at, and last
 * rebuilds the orientation from the way to that point. GetCameraRotationToTarget measures how far
 * off centre each view has its point, and ApplyCameraRotation puts the blended offset back. Where
 * that way gives no usable direction, SlerpWithReferenceUp turns one orientation into the other.
 */
#include "level/cameras/CameraState.h"

#include "engine/render/Camera.h"

namespace CameraTurns {

// The cross product gives the sign. For parallel or opposite directions it vanishes, and the angle
// stays positive.
float SignedAngle(Vector3 from, Vector3 to, Vector3 normal) {
  const float angle = Vector3::Angle(from, to);
  return Vector3::Dot(Vector3::Cross(from, to), normal) < 0 ? -angle : angle;
}

bool AlmostZero(Vector3 v) { return v.SqrLength() < 1e-8f; }

// The heading is multiplied from the left, so it turns about the world's axis; the pitch from the
// right, so it turns about the camera's own. Swapped, the horizon would tilt.
Quaternion ApplyCameraRotation(Quaternion orient, Vector2 turn, Vector3 worldUp) {
  return Quaternion::AngleAxis(turn.y, worldUp) * orient * Quaternion::AngleAxis(turn.x, Vector3::right);
}

Vector2 GetCameraRotationToTarget(Quaternion orient, Vector3 lookAtDir, Vector3 worldUp) {
  if (AlmostZero(lookAtDir)) return {};
  // Both go into the camera's own space, where its view is simply Vector3::forward.
  const Vector3 up = orient.Inverse() * worldUp, dir = orient.Inverse() * lookAtDir;
  float horizontal = 0;
  const Vector3 flatDir = Vector3::ProjectOnPlane(dir, up);
  // A target straight above or below has no heading, so only the pitch is worked out for it.
  if (!AlmostZero(flatDir)) {
    Vector3 flatForward = Vector3::ProjectOnPlane(Vector3::forward, up);
    // The top of the camera then tells the heading: when it looks up, its top points backwards, so
    // down is ahead.
    if (AlmostZero(flatForward))  // it looks straight up or down
      flatForward = Vector3::ProjectOnPlane(up.z > 0 ? Vector3::down : Vector3::up, up);
    horizontal = SignedAngle(flatForward, flatDir, up);
  }
  const auto turned = Quaternion::AngleAxis(horizontal, up);
  return {SignedAngle(turned * Vector3::forward, dir, turned * Vector3::right), horizontal};
}

Quaternion SlerpWithReferenceUp(Quaternion a, Quaternion b, float t, Vector3 up) {
  const Vector3 forward = Vector3::ProjectOnPlane(a * Vector3::forward, up);
  // A view along the up direction has no heading to build the base from.
  if (AlmostZero(forward) || AlmostZero(Vector3::ProjectOnPlane(b * Vector3::forward, up)))
    return Quaternion::Slerp(a, b, t);
  const auto base = Quaternion::LookRotation(forward, up);
  // Relative to a level base each angle is blended by itself, which keeps the horizon from tipping
  // on the way as it could in a plain Slerp.
  const Vector3 from = (base.Inverse() * a).EulerAngles(), to = (base.Inverse() * b).EulerAngles();
  return base * Quaternion::Euler(Maths::LerpAngle(from.x, to.x, t), Maths::LerpAngle(from.y, to.y, t),
                                  Maths::LerpAngle(from.z, to.z, t));
}

}  // namespace CameraTurns

using namespace CameraTurns;

LensSettings LensSettings::FromCamera(Handle<Camera> camera) {
  if (!camera) return {};
  return {camera->fieldOfView,  camera->orthographicSize, camera->nearClipPlane,
          camera->farClipPlane, camera->orthographic,     camera->Aspect()};
}

LensSettings LensSettings::Lerp(const LensSettings& a, const LensSettings& b, float t) {
  return {Maths::Lerp(a.FieldOfView, b.FieldOfView, t),
          Maths::Lerp(a.OrthographicSize, b.OrthographicSize, t),
          Maths::Lerp(a.NearClipPlane, b.NearClipPlane, t),
          Maths::Lerp(a.FarClipPlane, b.FarClipPlane, t),
          a.Orthographic && b.Orthographic,
          Maths::Lerp(a.Aspect, b.Aspect, t)};
}

float CameraState::InterpolateFOV(float fovA, float fovB, float distanceA, float distanceB, float t) {
  // Half the height that is seen at that distance. With 90 degrees from 1 m and 53.13 from 2 m it
  // is 1 m in both; halfway, from 1.5 m, the angle becomes 2 * atan(1 / 1.5), about 67.4 degrees.
  const float heightA = distanceA * std::tan(fovA / 2 * Maths::kRadians);
  const float heightB = distanceB * std::tan(fovB / 2 * Maths::kRadians);
  const float distance = Maths::Lerp(distanceA, distanceB, t);
  const float fov =
      distance > 1e-4f ? 2 * std::atan(Maths::Lerp(heightA, heightB, t) / distance) * Maths::kDegrees : 179;
  return Maths::Clamp(fov, std::min(fovA, fovB), std::max(fovA, fovB));
}

CameraState CameraState::Lerp(const CameraState& a, const CameraState& b, float t) {
  t = Maths::Clamp01(t);
  CameraState state;
  state.Lens = LensSettings::Lerp(a.Lens, b.Lens, t);
  state.ReferenceUp = Vector3::Slerp(a.ReferenceUp, b.ReferenceUp, t);
  state.RawPosition = Vector3::Lerp(a.RawPosition, b.RawPosition, t);

  // Without a point these are NaN, so they may be used only where both views have one.
  const Vector3 wayA = a.ReferenceLookAt - a.RawPosition, wayB = b.ReferenceLookAt - b.RawPosition;
  float lookShare = t;
  Vector3 way;
  if (a.HasLookAt() && b.HasLookAt()) {
    const float fovA = a.Lens.FieldOfView, fovB = b.Lens.FieldOfView;
    // Nearly equal angles would make the division for lookShare below meaningless.
    if (!state.Lens.Orthographic && !Maths::Near(fovA, fovB)) {
      state.Lens.FieldOfView = InterpolateFOV(fovA, fovB, std::max(wayA.Length(), a.Lens.NearClipPlane),
                                              std::max(wayB.Length(), b.Lens.NearClipPlane), t);
      lookShare = std::abs((state.Lens.FieldOfView - fovA) / (fovB - fovA));
    }
    state.ReferenceLookAt = Vector3::Lerp(a.ReferenceLookAt, b.ReferenceLookAt, lookShare);
    // Equal orientations leave the way at zero, which leads to the branch that keeps them as they
    // are.
    if (Quaternion::Angle(a.RawOrientation, b.RawOrientation) > 1e-4f) way = state.ReferenceLookAt - state.RawPosition;
  }

  const Vector3 up = state.ReferenceUp, ahead = way.Normalized();
  if (AlmostZero(way) || AlmostZero(ahead - up) || AlmostZero(ahead + up)) {
    state.RawOrientation = SlerpWithReferenceUp(a.RawOrientation, b.RawOrientation, t, up);
  } else {
    // How far each view must turn to face its point. Negated, it turns a view that faces the point
    // back to its framing: 10 degrees aside in one and 0 in the other give 5 at half the share.
    const Vector2 asideA = GetCameraRotationToTarget(a.RawOrientation, wayA, a.ReferenceUp);
    const Vector2 asideB = GetCameraRotationToTarget(b.RawOrientation, wayB, b.ReferenceUp);
    state.RawOrientation =
        ApplyCameraRotation(Quaternion::LookRotation(way, up), Vector2::Lerp(-asideA, -asideB, lookShare), up);
  }
  return state;
}
