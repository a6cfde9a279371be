#pragma once
#include "level/cameras/CameraState.h"

class SceneObject;
class XoqVirtualLockCamera;

// Where the lock camera stands, seen from the hero who looks at the target.
struct XoqVirtualBossCameraTransposerData {
  Vector3 m_FollowOffset{0, 2.51f, -6};
  float m_XDamping = 0.1f, m_YDamping = 0.1f, m_ZDamping = 0.1f;  // s until it has gone most of the way, by axis
};

// Puts the lock camera behind the hero.
class XoqVirtualBossCameraTransposer {
 public:
  explicit XoqVirtualBossCameraTransposer(XoqVirtualLockCamera& camera) : camera_(camera) {}
  // Below 0 s there has been no frame before. A share above 0 is how far the camera has come from its old place.
  void MutateCameraState(CameraState& state, float deltaTime, float percent, Handle<SceneObject> target);

 private:
  Quaternion GetReferenceOrientation(Vector3 worldUp, Handle<SceneObject> target) const;
  XoqVirtualLockCamera& camera_;
  Vector3 followedPlace_;  // of the hero, a little later than he is there
  Quaternion frame_;       // from him to the target, a little later, too
};
