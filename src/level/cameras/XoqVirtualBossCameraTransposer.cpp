#include "level/cameras/XoqVirtualBossCameraTransposer.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"
#include "level/cameras/Damper.h"
#include "level/cameras/XoqVirtualLockCamera.h"

Quaternion XoqVirtualBossCameraTransposer::GetReferenceOrientation(Vector3 worldUp, Handle<SceneObject> target) const {
  auto follow = camera_.Follow();
  if (!target || !follow) return Quaternion::identity;
  if (!camera_.IsHunHe() && !camera_.OldCamera) target = target->Root();
  const auto toTarget = Quaternion::LookRotation(target->Position() - follow->Position());
  return Quaternion::FromToRotation(toTarget * Vector3::up, worldUp) * toTarget;
}

void XoqVirtualBossCameraTransposer::MutateCameraState(CameraState& state, float deltaTime, float percent,
                                                       Handle<SceneObject> target) {
  // It follows a foe who darts past the hero, and doesn't leap round with him.
  constexpr float kTurnSpeed = 300;  // degrees a second, in real time: more than the hero needs to walk round somebody
  const auto toTarget = GetReferenceOrientation(state.ReferenceUp, target);
  frame_ = deltaTime < 0 ? toTarget : Quaternion::RotateTowards(frame_, toTarget, kTurnSpeed * Time::unscaledDeltaTime);
  const Vector3 offset = camera_.TransposerData.m_FollowOffset;
  auto follow = camera_.Follow();
  const Vector3 hero = follow ? follow->Position() : Vector3::zero;
  if (deltaTime < 0) {
    followedPlace_ = hero;
  } else {
    // In long frames it must come as far as the hero does: far behind him it would look down on both.
    const float step = std::max(deltaTime, 0.02f);
    const auto axes = CameraTurns::AlmostZero(offset)
                          ? state.RawOrientation
                          : Quaternion::LookRotation(frame_ * offset.Normalized(), state.ReferenceUp);
    followedPlace_ += axes * Damper::Damp(axes.Inverse() * (hero - followedPlace_), camera_.Damping(), step);
  }
  state.RawPosition = followedPlace_ + frame_ * offset;
  if (percent > 0) state.RawPosition = Vector3::Lerp(camera_.VirtualCamera->Position(), state.RawPosition, percent);
  state.ReferenceUp = frame_ * Vector3::up;
}
