/*
 * Lets the player turn a running camera and brings it back to its own heading afterwards.
 * DragCamera listens to the drag control and the joystick between start and stop; ReturningCamera
 * keeps a state and a chosen heading. A drag changes that heading, a pushed stick or a reset moves
 * it back step by step, and Drag and DragRound carry the view towards it in each frame that calls
 * them.
 */
#include "level/cameras/DragCamera.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Time.h"
#include "engine/ui/controls/Joystick.h"

void DragCamera::OnStarted() {
  if (!EnableDrag) return;
  CameraDragCtrl::Instance()->EnableCameraDrag(this);
  Joystick::OnMove().Add(On<&DragCamera::OnStick>(this));
  Joystick::OnMoveEnd().Add(On<&DragCamera::OnStickEnd>(this));
}

void DragCamera::OnStopped() {
  // Done before the camera leaves the drag control, so that a drag under way doesn't stay in
  // DragStart.
  OnDragCameraEnd();  // the finger is lifted from another camera
  CameraDragCtrl::Instance()->UnableCameraDrag(this);
  Joystick::OnMove().Remove(On<&DragCamera::OnStick>(this));
  Joystick::OnMoveEnd().Remove(On<&DragCamera::OnStickEnd>(this));
  isStickOut_ = false;
}

void DragCamera::OnDestroy() { OnStopped(); }

void DragCamera::OnStick() {
  // Further moves of the same push change nothing; the next start counts only after OnStickEnd.
  if (!std::exchange(isStickOut_, true)) OnJoystickMoveStart();
}
void DragCamera::OnStickEnd() {
  isStickOut_ = false;
  OnJoystickMoveEnd();
}

void DragCamera::TellDrag(bool isDragged) {
  MessageDispatcher<MsgConst>::SendMessage(isDragged ? MsgConst::Msg_CameraDragStart : MsgConst::Msg_CameraDragNone, 0,
                                           this);
}

void ReturningCamera::SetDragState(DragCameraState state) {
  dragState_ = state;
  // The other states send no message, so the listeners keep what the last start or None told them.
  if (state == DragCameraState::None || state == DragCameraState::DragStart)
    TellDrag(state == DragCameraState::DragStart);
  if (state == DragCameraState::RecoveryRotateAround) DragSpeedXReset = 32;
  if (state == DragCameraState::RecoveryRotateAroundReset) DragSpeedXReset = 160;
}

void ReturningCamera::OnDragCameraStart() {
  // Only an untouched view supplies the heading. A new drag during a pause or a recovery goes on
  // from the chosen one, so the view doesn't leap.
  if (dragState_ == DragCameraState::None) dragEluY_ = Maths::Repeat(HeadingNow(), 360);
  SetDragState(DragCameraState::DragStart);
}
void ReturningCamera::OnDragCamera(Vector2 delta) {
  if (!IsStart() || !IsRealCameraActive) return;
  // With a DragSpeedX of 12, a move of 45 pixels is 18 degrees: from 350 the heading goes to 8.
  dragEluY_ = Maths::Repeat(dragEluY_ + delta.x / kDragUnit * static_cast<float>(DragSpeedX), 360);
}
void ReturningCamera::OnDragSetCamera(Vector2 angles) {
  if (dragState_ == DragCameraState::DragStart) VirtualCamera->SetEulerAngles({angles.x, angles.y, 0});
}
void ReturningCamera::OnDragCameraEnd() {
  // An end without a drag must not interrupt a recovery.
  if (dragState_ == DragCameraState::DragStart) SetDragState(DragCameraState::DragEnd);
}
void ReturningCamera::ResetCamera() {
  if (IsDragged()) SetDragState(DragCameraState::RecoveryRotateAroundReset);
}
DragCameraResetState ReturningCamera::CanReset() {
  // There is nothing to reset in None, and a reset under way needs no second one.
  return dragState_ == DragCameraState::None || dragState_ == DragCameraState::RecoveryRotateAroundReset
             ? DragCameraResetState::CannotReset
             : DragCameraResetState::CanReset;
}

void ReturningCamera::BlendIn(float seconds) {
  OnDragCameraEnd();
  LevelCamera::BlendIn(seconds);
}

void ReturningCamera::OnJoystickMoveStart() {
  if (dragState_ == DragCameraState::DragEnd || dragState_ == DragCameraState::RecoveryRotateAroundStop)
    SetDragState(DragCameraState::RecoveryRotateAround);
}
void ReturningCamera::OnJoystickMoveEnd() {
  if (dragState_ == DragCameraState::RecoveryRotateAround) SetDragState(DragCameraState::RecoveryRotateAroundStop);
}

float ReturningCamera::Drag(float speed) {
  const bool isReset = dragState_ == DragCameraState::RecoveryRotateAroundReset;
  // Under the finger and in a reset the view follows at dragRate; otherwise it follows at the
  // camera's own speed.
  const float share =
      isReset || dragState_ == DragCameraState::DragStart ? InThisFrame(dragRate) : Time::deltaTime * speed;
  if (isReset || dragState_ == DragCameraState::RecoveryRotateAround) {
    const float step = Time::deltaTime * static_cast<float>(DragSpeedXReset), own = OwnHeading();
    // DeltaAngle gives the shorter way, so the heading crosses 0 rather than going all the way
    // round.
    dragEluY_ = Maths::Repeat(dragEluY_ + (Maths::DeltaAngle(dragEluY_, own) >= 0 ? step : -step), 360);
    // The margin takes in an overshoot, which is no larger than a step. At 32 degrees a second and
    // 0.02 s a step is 0.64, so the recovery ends within 1.64 degrees.
    if (std::abs(Maths::DeltaAngle(dragEluY_, own)) < step + 1) SetDragState(DragCameraState::None);
  }
  return share;
}

void ReturningCamera::DragRound(float speed) {
  // Drag comes first because it may move dragEluY_, which the turn below aims at.
  const float share = Drag(speed), heading = VirtualCamera->EulerAngles().y;
  VirtualCamera->RotateAround(hero->Position(), Vector3::up, Maths::DeltaAngle(heading, dragEluY_) * share);
}
