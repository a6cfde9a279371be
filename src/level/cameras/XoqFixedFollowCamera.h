#pragma once
#include "level/cameras/DragCamera.h"

// The usual camera: behind the hero, turned by the player, and back behind him when he runs.
class XoqFixedFollowCamera final : public DragCamera {
 public:
  XoqFixedFollowCamera();
  float nearestDistance = 1;                             // while it looks up as far as it can
  float highestYawAngle = 45, lowestYawAngle = -16;      // limits of the pitch, which looks down when it is positive
  float resetYawAngle = 10;                              // pitch that it has by itself
  float startYawAngle = 10;                              // below it, it comes nearer
  float distance = 4;                                    // from the point that it looks at
  float LookYOffset = 1.5f, LookXOffset = 0;             // of that point above and beside the hero
  float fieldOfView = -1;                                // -1: the real camera keeps its own
  int32 DragSpeedY = 3;                                  // degrees for each kDragUnit
  float recoveryDuration = 1, recoveryFreeDuration = 2;  // s until the pitch is back: when asked for, when he runs
  float recoveryFreePower = 0.01f;                       // share of the way in 1/60 s when he runs

  float yawAngle() const { return yawAngle_; }
  void SetYawAngle(float pitch) { yawAngle_ = Maths::Clamp(pitch, lowestYawAngle, highestYawAngle); }
  void initVirtualCamera();  // right behind the hero

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Start() override;
  void LateUpdate() override { Drive(); }

  void OnDragCamera(Vector2 delta) override;
  void OnDragCameraStart() override { SetDragState(DragCameraState::DragStart); }
  void OnDragCameraEnd() override;
  void ResetCamera() override { SetDragState(DragCameraState::RecoveryRotateAroundReset); }
  void OnDragSetCamera(Vector2 angles) override;
  DragCameraResetState CanReset() override;

 protected:
  void OnStarted() override;
  void OnStopped() override;
  void OnJoystickMoveStart() override { OnMove(); }
  void OnJoystickMoveEnd() override { OnMoveEnd(); }
  void MissTargets() override { FindParams(); }
  void BlendIn(float seconds) override;
  void Move(float speed) override;
  void Show() override;
  void StopRealCamera(const Words& args) override;
  void BeginExcuteHeroAnim() override;
  void EndExcuteHeroAnim(const Words& args) override;
  void FixCameraPos() override;

 private:
  void SetDragState(DragCameraState state);
  void OnMove();
  void OnMoveEnd();
  Routine DragStateReset();
  void Face(float heading);
  void Turn(float heading);  // around the hero, who keeps his place in the picture
  Vector3 LookPoint() const;
  void Recover(float duration, float share, float pitch);
  void NPCDialogueCamera(const Words& args);
  void StartAtOnce();

  DragCameraState dragState_ = DragCameraState::None;
  float yawAngle_ = 20;
  float ownYawAngle_ = 20;         // to come back to from another camera's
  float currentRecoveryTime_ = 0;  // s
  float tRecoveryEluY_ = 0;        // heading to come back to
};
