/*
 * Hands drags, set angles and resets to the one camera enabled last, and tells listeners by
 * message when that camera or the player's lock changes. A drag goes from start over moves to end,
 * and dragged_ holds the camera it began with.
 */
#include "story/CameraDragCtrl.h"

#include "core/MessageDispatcher.h"
#include "core/MsgConst.h"
#include "engine/scene/Time.h"

static void Tell(bool isPossible) {
  MessageDispatcher<MsgConst>::SendMessage(isPossible ? MsgConst::Msg_EnableCameraDrag : MsgConst::Msg_UnableCameraDrag,
                                           0);
}

void CameraDragCtrl::EnableCameraDrag(Handle<Component> camera) {
  dragCam_ = camera;
  Tell(true);
}

void CameraDragCtrl::UnableCameraDrag(Handle<Component> camera) {
  // With A enabled and then B, a late call for A ends here and B stays.
  if (!dragCam_ || dragCam_ != camera) return;
  dragCam_ = nullptr;
  Tell(false);
}

void CameraDragCtrl::SetEnableDrag(bool enable) {
  enableDrag_ = enable;
  Tell(enable);
}

void CameraDragCtrl::OnPanelDrag(Vector2 delta) {
  if (Time::deltaTime == 0) return;
  if (dragged_ && *dragged_ != dragCam_) OnPanelDragStart();  // another one has taken over in the meantime
  if (auto* camera = Target()) camera->OnDragCamera(delta);
}
void CameraDragCtrl::OnPaneSetCamera(Vector2 angles) {
  auto* camera = Target();
  if (!camera) return;
  camera->OnDragCameraStart();
  camera->OnDragSetCamera(angles);
  // During a drag the end is left to OnPanelDragEnd.
  if (!dragged_) camera->OnDragCameraEnd();  // or it wouldn't follow the hero any more
}
void CameraDragCtrl::OnPanelDragStart() {
  // Kept even when null: a camera enabled midway then differs from it, and OnPanelDrag starts it
  // before its first move.
  dragged_ = dragCam_;
  if (auto* camera = Target()) camera->OnDragCameraStart();
}
void CameraDragCtrl::OnPanelDragEnd() {
  dragged_ = std::nullopt;
  if (auto* camera = Target()) camera->OnDragCameraEnd();
}
void CameraDragCtrl::OnClickReset() {
  if (auto* camera = Target()) camera->ResetCamera();
}
DragCameraResetState CameraDragCtrl::CanReset() const {
  auto* camera = Target();
  return camera ? camera->CanReset() : DragCameraResetState::NoShow;
}
