#pragma once
#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class Camera;

struct LensSettings {
  float FieldOfView = 40;  // degrees from the lower to the upper edge
  float OrthographicSize = 10;
  float NearClipPlane = 0.1f, FarClipPlane = 5000;
  bool Orthographic = false;
  float Aspect = 1;  // width by height

  static LensSettings FromCamera(Handle<Camera> camera);
  static LensSettings Lerp(const LensSettings& a, const LensSettings& b, float t);
};

// A view that is being worked out.
struct CameraState {
  static const Vector3 kNoPoint;

  LensSettings Lens;
  Vector3 ReferenceUp = Vector3::up;
  Vector3 ReferenceLookAt = kNoPoint;  // the point that it looks at
  Vector3 RawPosition;
  Quaternion RawOrientation;

  bool HasLookAt() const { return ReferenceLookAt == ReferenceLookAt; }
  // The point that both look at moves steadily, and keeps its place in the picture.
  static CameraState Lerp(const CameraState& a, const CameraState& b, float t);
  // What is looked at from these distances changes its size steadily.
  static float InterpolateFOV(float fovA, float fovB, float distanceA, float distanceB, float t);
};

inline constexpr Vector3 CameraState::kNoPoint{NAN, NAN, NAN};

// Turns of a camera: x up and down about its own axis, positive downwards, y about the world's. Degrees.
namespace CameraTurns {

float SignedAngle(Vector3 from, Vector3 to, Vector3 normal);
bool AlmostZero(Vector3 v);
Quaternion ApplyCameraRotation(Quaternion orient, Vector2 turn, Vector3 worldUp);
Vector2 GetCameraRotationToTarget(Quaternion orient, Vector3 lookAtDir, Vector3 worldUp);
Quaternion SlerpWithReferenceUp(Quaternion a, Quaternion b, float t, Vector3 up);

}  // namespace CameraTurns
