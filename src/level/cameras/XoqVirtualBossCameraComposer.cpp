/*
 * Turns the camera no further than it must to keep its target in the wanted part of the picture.
 * PrePipelineMutateCameraState settles the point to aim at. Once the camera has been placed,
 * MutateCameraState takes last frame's view and turns it, damped towards the dead zone and then
 * undamped into the soft zone. The pose that it stores at its end is where the next frame begins.
 */
#include "level/cameras/XoqVirtualBossCameraComposer.h"

#include "app/AppGlobal.h"
#include "battle/entity/player/EntityPlayerMain.h"
#include "level/cameras/Damper.h"
#include "level/cameras/XoqVirtualLockCamera.h"

using namespace CameraTurns;

XoqVirtualBossCameraComposer::Zone XoqVirtualBossCameraComposer::SoftGuideRect() const {
  const auto& data = camera_.ComposerData;
  const float width = camera_.m_DeadZoneWidth() / 2, height = camera_.m_DeadZoneHeight() / 2;
  return {data.m_ScreenX - width, data.m_ScreenY - height, data.m_ScreenX + width, data.m_ScreenY + height};
}

XoqVirtualBossCameraComposer::Zone XoqVirtualBossCameraComposer::HardGuideRect() const {
  const auto& data = camera_.ComposerData;
  // At a bias of 0.5 the soft zone's edge just meets that of the dead zone: with widths 0.8 and
  // 0.02 around 0.5 the middle moves by 0.39 to 0.89, and both left edges are at 0.49.
  const float x = data.m_ScreenX + data.m_BiasX * (data.m_SoftZoneWidth - camera_.m_DeadZoneWidth());
  const float y = data.m_ScreenY + data.m_BiasY * (data.m_SoftZoneHeight - camera_.m_DeadZoneHeight());
  const float width = data.m_SoftZoneWidth / 2, height = data.m_SoftZoneHeight / 2;
  return {x - width, y - height, x + width, y + height};
}

// From shares of the picture to shares of the angle that it covers.
XoqVirtualBossCameraComposer::Zone XoqVirtualBossCameraComposer::ScreenToFOV(const Zone& zone, float fov, float fovH,
                                                                             float aspect) {
  // Angles don't grow evenly across the picture. With fov 90 the edge is 1, and a place of 0.75
  // lies atan(0.5) = 26.6 degrees from the middle, a share of about 0.8.
  const float edge = std::tan(fov / 2 * Maths::kRadians);
  auto share = [](float place, float edge, float angle) {
    return 0.5f + std::atan((2 * place - 1) * edge) * Maths::kDegrees / angle;
  };
  return {share(zone.left, edge * aspect, fovH), share(zone.top, edge, fov), share(zone.right, edge * aspect, fovH),
          share(zone.bottom, edge, fov)};
}

void XoqVirtualBossCameraComposer::PrePipelineMutateCameraState(CameraState& state, Handle<SceneObject> target) {
  auto player = AppGlobal::m_MainPlayer;
  if (!target || !state.HasLookAt() || !player || !player->m_EntityGo) return;
  const auto& data = camera_.ComposerData;
  const float away = Vector3::Distance(state.ReferenceLookAt, player->GetPos()) / data.m_TrackedMaxLength;
  state.ReferenceLookAt +=
      target->Rotation() * Vector3::Lerp(data.m_TrackedObjectOffset, data.m_TrackedObjectMaxOffset, away);
  trackedPoint_ = state.ReferenceLookAt;
  if (data.m_LookaheadTime <= 0) return;
  predictor_.SetSmoothing(data.m_LookaheadSmoothing);
  predictor_.AddPosition(state.ReferenceLookAt);
  trackedPoint_ = predictor_.PredictPosition(data.m_LookaheadTime);
}

void XoqVirtualBossCameraComposer::MutateCameraState(CameraState& state, float deltaTime) {
  if (deltaTime < 0) predictor_.Reset();
  if (!state.HasLookAt()) return;
  const float away = Vector3::Distance(trackedPoint_, state.RawPosition);
  if (away < 1e-4f) {
    // So close there is no direction to turn to, and the last view is kept.
    if (deltaTime >= 0) state.RawOrientation = orientationBefore_;
    return;
  }

  const auto& lens = state.Lens;
  // An orthographic picture gets the angle that it covers at the target's distance, so that the
  // rest can work in degrees for both kinds.
  const float edge =
      lens.Orthographic ? lens.OrthographicSize / away : std::tan(lens.FieldOfView / 2 * Maths::kRadians);
  const float fov = 2 * std::atan(edge) * Maths::kDegrees, fovH = 2 * std::atan(edge * lens.Aspect) * Maths::kDegrees;
  const Vector3 up = state.ReferenceUp;
  const Zone soft = ScreenToFOV(SoftGuideRect(), fov, fovH, lens.Aspect);
  Quaternion turned = state.RawOrientation;
  if (deltaTime < 0) {
    // With no frame before, the zone shrinks to its middle and the turn is undamped, so the target
    // is there at once.
    const float x = (soft.left + soft.right) / 2, y = (soft.top + soft.bottom) / 2;
    RotateToScreenBounds(state, {x, y, x, y}, turned, fov, fovH, -1);
  } else {
    // As it looked a frame ago, by what it looked at.
    const Vector3 way = lookAtBefore_ - cameraPosBefore_;
    // Rebuilt from the composer's own last result and not from the state, which may hold a blended
    // view; the target's old offset from the middle is kept under the present up.
    turned = AlmostZero(way) ? Quaternion::LookRotation(orientationBefore_ * Vector3::forward, up)
                             : ApplyCameraRotation(Quaternion::LookRotation(way, up), -screenOffsetBefore_, up);
    const Zone hard = ScreenToFOV(HardGuideRect(), fov, fovH, lens.Aspect);
    RotateToScreenBounds(state, soft, turned, fov, fovH, deltaTime);
    // Must come last and undamped: it makes up for what the damping above has left outside the
    // soft zone.
    RotateToScreenBounds(state, hard, turned, fov, fovH, -1);
  }

  cameraPosBefore_ = state.RawPosition;
  lookAtBefore_ = trackedPoint_;
  state.RawOrientation = orientationBefore_ = turned.Normalized();
  screenOffsetBefore_ = GetCameraRotationToTarget(orientationBefore_, lookAtBefore_ - cameraPosBefore_, up);
}

// Nothing can be shown beyond straight up and down.
void XoqVirtualBossCameraComposer::ClampVerticalBounds(Zone& zone, Vector3 way, Vector3 up, float fov) {
  const float angle = Vector3::Angle(way, up), half = fov / 2 + 1;
  if (angle < half) {
    // With fov 60 half is 31. A target 11 degrees from straight up gives 1 - 20/60 = 0.67, or 10
    // degrees below the middle, so the camera stops 1 degree short of the vertical.
    const float most = 1 - (half - angle) / fov;
    zone.top = std::min(zone.top, most);
    zone.bottom = std::min(zone.bottom, most);
  } else if (angle > 180 - half) {
    const float least = (angle - (180 - half)) / fov;
    zone.top = std::max(zone.top, least);
    zone.bottom = std::max(zone.bottom, least);
  }
}

// Just so far that the target comes to the zone's edge.
void XoqVirtualBossCameraComposer::RotateToScreenBounds(const CameraState& state, Zone zone, Quaternion& orientation,
                                                        float fov, float fovH, float deltaTime) const {
  const Vector3 way = trackedPoint_ - state.RawPosition, up = state.ReferenceUp;
  ClampVerticalBounds(zone, way, up, fov);
  // 0 inside the zone, otherwise the signed rest beyond its nearer edge: with limits of -2 and 2
  // degrees a target at 5 asks for a turn of 3.
  auto outside = [](float turn, float low, float high) { return turn - Maths::Clamp(turn, low, high); };
  Vector2 turn = GetCameraRotationToTarget(orientation, way, up);
  turn.x = outside(turn.x, (zone.top - 0.5f) * fov, (zone.bottom - 0.5f) * fov);
  turn.y = outside(turn.y, (zone.left - 0.5f) * fovH, (zone.right - 0.5f) * fovH);
  if (deltaTime >= 0) {
    turn.x = Damper::Damp(turn.x, camera_.m_VerticalDamping(), deltaTime);
    turn.y = Damper::Damp(turn.y, camera_.m_HorizontalDamping(), deltaTime);
  }
  orientation = ApplyCameraRotation(orientation, turn, up);
}
