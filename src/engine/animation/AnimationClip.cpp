/*
 * Turns a time between 0 and 1 into a pose, in two separate ways. Pose writes the curves of the
 * tracks straight to the nodes below an object. For figures, TakePoses first gathers the keys of
 * each named bone, and PoseOf then reads between them; its bone index is the place in the list of
 * names given to TakePoses and is not checked.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "lang/Numbers.h"

namespace {

std::string OtherSide(std::string bone) {
  if (bone.starts_with("L "))
    bone[0] = 'R';
  else if (bone.starts_with("R "))
    bone[0] = 'L';
  return bone;
}
Vector3 OtherSide(Vector3 value, bool isPlace) {
  // Mirrored left to right: a place changes the sign of x, a turn keeps x and changes y and z.
  return isPlace ? Vector3(-value.x, value.y, value.z) : Vector3(value.x, -value.y, -value.z);
}

// Smoothly through all keys; a clip that doesn't go on and on starts and stops softly.
Vector3 At(const AnimationClip::BoneKeys& bone, float time, bool loop) {
  auto& keys = bone.keys;
  if (keys.size() == 1) return keys[0].second;
  auto count = std::ssize(keys);
  auto at = [&](std::ptrdiff_t i) {
    if (!loop) return keys[static_cast<size_t>(Maths::Clamp<std::ptrdiff_t>(i, 0, count - 1))];
    // In a loop the neighbours beyond an end come from the other end, a whole round away: with
    // keys at 0 and 0.5, index -1 is the second key at -0.5.
    auto key = keys[static_cast<size_t>((i + count) % count)];
    key.first += i < 0 ? -1.0f : i >= count ? 1.0f : 0.0f;
    return key;
  };
  std::ptrdiff_t next = 0;
  while (next < count && keys[static_cast<size_t>(next)].first <= time) next++;
  auto before = at(next - 2), from = at(next - 1), to = at(next), behind = at(next + 1);
  // Two keys may share a time, as a loop's keys at 1 and 0 do at the seam. Such a stretch has no
  // length and must not be divided by.
  float length = to.first - from.first, t = length > 1e-5f ? Maths::Clamp01((time - from.first) / length) : 0;
  float t2 = t * t, t3 = t2 * t;
  auto slope = [&](const auto& a, const auto& b) {  // over the present stretch
    float time = b.first - a.first;
    return time > 1e-5f ? (b.second - a.second) * (length / time) : Vector3();
  };
  // A cubic curve that meets both keys exactly. Halfway, each key counts 0.5, the first slope
  // 0.125 and the second -0.125.
  return from.second * (2 * t3 - 3 * t2 + 1) + slope(before, to) * (t3 - 2 * t2 + t) + to.second * (3 * t2 - 2 * t3) +
         slope(from, behind) * (t3 - t2);
}

}  // namespace

void AnimationClip::TakePoses(const AnimationClip& source, const AnimationClip* base,
                              const std::vector<std::string>& names) {
  bones.clear();
  for (auto& name : names) {
    BoneKeys bone{IsPlace(name), {}};
    for (auto& [time, pose] : source.poses) {
      float at = ParseNumber<float>(time).value_or(0);
      if (auto* value = pose.Find(name)) bone.keys.push_back({at, *value});
      // Both sides come from one half: "L Thigh" at 0.25 also sets "R Thigh" at 0.75. Bones
      // without a side mirror their own value.
      if (auto* value = source.mirrored ? pose.Find(OtherSide(name)) : nullptr)
        bone.keys.push_back({at + 0.5f, OtherSide(*value, bone.isPlace)});
    }
    if (auto* pose = base && !base->poses.empty() ? &base->poses.begin()->value : nullptr)
      for (float end : {0.0f, 1.0f}) {
        // The base pose fills an end only where the clip has no key at exactly 0 or 1.
        bool isGiven = std::any_of(bone.keys.begin(), bone.keys.end(), [&](auto& key) { return key.first == end; });
        if (!isGiven) bone.keys.push_back({end, pose->Or(name)});
      }
    // At needs at least one key, so a bone that no pose names gets a zero one.
    if (bone.keys.empty()) bone.keys.push_back({0, {}});
    // At walks the keys in rising order of time, but mirrored keys and ends were appended out of
    // order.
    std::stable_sort(bone.keys.begin(), bone.keys.end(), [](auto& a, auto& b) { return a.first < b.first; });
    bones.push_back(std::move(bone));
  }
}

std::string AnimationClip::NodeOf(std::string_view bone) {
  // "Pelvis at" and "Pelvis" both lead to the node "Bip001 Pelvis".
  return "Bip001 " + std::string(IsPlace(bone) ? bone.substr(0, bone.size() - 3) : bone);
}

Vector3 AnimationClip::PoseOf(size_t bone, float time) const { return At(bones[bone], time, loop); }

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
    // Without turning curves the rotation isn't touched, which spares it the way through Euler
    // angles and back.
    if (track.pitch.keys.empty() && track.yaw.keys.empty() && track.roll.keys.empty()) continue;
    Vector3 angles = node->LocalEulerAngles();
    take(track.pitch, angles.x);
    take(track.yaw, angles.y);
    take(track.roll, angles.z);
    node->SetLocalEulerAngles(angles);
  }
}
