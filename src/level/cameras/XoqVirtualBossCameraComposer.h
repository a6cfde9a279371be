#pragma once
#include "level/cameras/CameraState.h"
#include "level/cameras/PositionPredictor.h"

class SceneObject;
class XoqVirtualLockCamera;

// Where in the picture the target is kept. Sizes and places are shares of the picture, from its upper left corner.
struct XoqVirtualBossCameraComposerData {
  Vector3 m_TrackedObjectOffset;     // aimed at beside the target, in its own axes, from close by
  Vector3 m_TrackedObjectMaxOffset;  // and from so far away:
  float m_TrackedMaxLength = 20;
  float m_LookaheadTime = 0;  // s; aims at where it will be
  float m_LookaheadSmoothing = 10;
  float m_HorizontalDamping = 0.5f, m_VerticalDamping = 0.5f;  // s until it has turned most of the way
  float m_ScreenX = 0.5f, m_ScreenY = 0.5f;                    // middle of both zones
  float m_DeadZoneWidth = 0.02f, m_DeadZoneHeight = 0.1f;      // inside it doesn't turn
  float m_SoftZoneWidth = 0.8f, m_SoftZoneHeight = 0.8f;       // which the target never leaves
  float m_BiasX = 0, m_BiasY = 0;                              // moves the soft zone off the middle
};

// Turns the lock camera to its target.
class XoqVirtualBossCameraComposer {
 public:
  explicit XoqVirtualBossCameraComposer(XoqVirtualLockCamera& camera) : camera_(camera) {}

  // In this order, with the placing of the camera between them. Below 0 s there has been no frame before.
  void PrePipelineMutateCameraState(CameraState& state, Handle<SceneObject> target);
  void MutateCameraState(CameraState& state, float deltaTime);

 private:
  struct Zone {
    float left, top, right, bottom;
  };
  Zone SoftGuideRect() const;  // where it doesn't turn
  Zone HardGuideRect() const;  // which the target never leaves
  static Zone ScreenToFOV(const Zone& zone, float fov, float fovH, float aspect);
  static void ClampVerticalBounds(Zone& zone, Vector3 way, Vector3 up, float fov);
  void RotateToScreenBounds(const CameraState& state, Zone zone, Quaternion& orientation, float fov, float fovH,
                            float deltaTime) const;

  XoqVirtualLockCamera& camera_;
  PositionPredictor predictor_;
  Vector3 trackedPoint_;

  // Of the frame before.
  Vector3 cameraPosBefore_, lookAtBefore_;
  Vector2 screenOffsetBefore_;  // turn from the middle of the picture to the target
  Quaternion orientationBefore_;
};
