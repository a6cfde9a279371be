#pragma once
#include "level/cameras/DragCamera.h"

// Goes around the hero as the player turns it, or by itself until it looks past him at something.
class XoqComplexFreeCamera final : public DragCamera {
 public:
  XoqComplexFreeCamera() { DragSpeedX = 8; }
  float exchangeDistance = 0, nearestDistance = 1;   // further back; the second while it looks up as far as it can
  float highestYawAngle = 45, lowestYawAngle = -30;  // limits of the pitch, which looks down when it is positive
  float startYawAngle = 20;                          // below it, it comes nearer
  float distance = 5;                                // behind the hero
  float LookYPos = 0;                                // higher
  int32 DragSpeedY = 3;                              // degrees for each kDragUnit

  float yawAngle() const { return yawAngle_; }
  void SetYawAngle(float pitch) { yawAngle_ = Maths::Clamp(pitch, lowestYawAngle, highestYawAngle); }

  void LoadXML(const std::string& path) override;
  void ProcessEvent(XoqTriggerActionType action, const std::vector<std::string>& args) override;
  void Awake() override;
  void Update() override { Drive(); }

  void OnDragCamera(Vector2 delta) override;
  void OnDragCameraStart() override {}
  void OnDragCameraEnd() override {}
  void ResetCamera() override;
  void OnDragSetCamera(Vector2) override {}
  DragCameraResetState CanReset() override { return DragCameraResetState::NoShow; }

 protected:
  void Move(float speed) override;
  void Show() override;

 private:
  void SetRFoward(Handle<SceneObject> go, float speed);  // degrees a second
  void Orbit(float degrees);
  float yawAngle_ = 20, resetYawAngle_ = 20;  // the second is its own, which the player may change
  float turnLeft_ = 0;                        // degrees that it still goes by itself
  float turnSpeed_ = 0;                       // with their sign
};
