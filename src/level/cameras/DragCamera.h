#pragma once
#include "level/cameras/LevelCamera.h"
#include "story/CameraDragCtrl.h"

// A camera that the player may turn while it runs.
class DragCamera : public LevelCamera, public IXoqCameraDrag {
 public:
  bool EnableDrag = false;
  int32 DragSpeedX = 12;  // degrees for each kDragUnit
  void OnDestroy() override;

 protected:
  static constexpr float kDragUnit = 30;  // pixels
  void OnStarted() override;
  void OnStopped() override;
  virtual void OnJoystickMoveStart() {}
  virtual void OnJoystickMoveEnd() {}
  void TellDrag(bool isDragged);  // the reset button follows

 private:
  void OnStick();
  void OnStickEnd();
  bool isStickOut_ = false;
};

enum class DragCameraState : int32 {
  None,
  DragStart,  // under the finger
  DragEnd,    // it stays as the player left it
  RecoveryRotateAround,
  RecoveryRotateAroundStop,
  RecoveryRotateAroundReset
};

// One that turns back to its own view once the hero goes on, and faster when the player asks for it.
class ReturningCamera : public DragCamera {
 public:
  int32 DragSpeedXReset = 32;  // degrees a second
  float dragRate = 0.8f;       // share of the way to the dragged view in 1/60 s

  DragCameraState dragState() const { return dragState_; }
  float dragEluY() const { return dragEluY_; }  // heading that the player has chosen, 0 to 360

  void OnDragCamera(Vector2 delta) override;
  void OnDragCameraStart() override;
  void OnDragCameraEnd() override;
  void ResetCamera() override;
  void OnDragSetCamera(Vector2 angles) override;
  DragCameraResetState CanReset() override;

 protected:
  virtual float OwnHeading() = 0;  // that it would have now if nobody had turned it
  virtual float HeadingNow() { return VirtualCamera->EulerAngles().y; }
  bool IsDragged() const { return EnableDrag && dragState_ != DragCameraState::None; }
  float Drag(float speed);  // share of the way to the dragged view in this frame
  // Goes that way round the hero, who keeps his place in the picture. How it follows him doesn't change by that.
  void DragRound(float speed);
  void BlendIn(float seconds) override;
  void OnJoystickMoveStart() override;
  void OnJoystickMoveEnd() override;

 private:
  void SetDragState(DragCameraState state);
  DragCameraState dragState_ = DragCameraState::None;
  float dragEluY_ = 0;
};
