#include "engine/animation/AnimationClip.h"

#include "engine/scene/SceneObject.h"

void AnimationClip::Pose(const SceneObject& object, float time) const {
  for (const Track& track : tracks) {
    auto node = track.path.empty() ? Handle<SceneObject>(const_cast<SceneObject*>(&object)) : object.Find(track.path);
    if (!node) continue;
    auto take = [time](const AnimationCurve& curve, float& value) {
      if (!curve.keys.empty()) value = curve.Evaluate(time);
    };
    take(track.x, node->localPosition.x);
    take(track.y, node->localPosition.y);
    take(track.z, node->localPosition.z);
    if (track.pitch.keys.empty() && track.yaw.keys.empty() && track.roll.keys.empty()) continue;
    Vector3 angles = node->LocalEulerAngles();
    take(track.pitch, angles.x);
    take(track.yaw, angles.y);
    take(track.roll, angles.z);
    node->SetLocalEulerAngles(angles);
  }
}
