#pragma once
#include <string>
#include <vector>

#include "engine/scene/Maths.h"
#include "lang/FieldList.h"

class SceneObject;

// A stretch of movement. Its own times run from 0 to 1, whatever its length.
struct AnimationClip {
  struct Event {
    float time = 0;
    std::string operation{};  // told to AnimationReceiver
    void Fields(FieldList& f) { f("time", time)("operation", operation); }
  };

  // Pose of one node relative to its parent; what has no keys stays as it is.
  struct Track {
    std::string path{};  // below the animated object; empty for itself
    AnimationCurve x{}, y{}, z{};
    AnimationCurve pitch{}, yaw{}, roll{};
    void Fields(FieldList& f) {
      f("path", path)("x", x, Optional)("y", y, Optional)("z", z, Optional);
      f("pitch", pitch, Optional)("yaw", yaw, Optional)("roll", roll, Optional);
    }
  };

  std::string name{};
  float length = 1;  // s
  bool loop = false;
  std::vector<Event> events{};
  std::vector<Track> tracks{};
  AnimationCurve rootX{}, rootY{}, rootZ{}, rootYaw{};  // way that the whole figure makes, along its own axes

  bool HasRootMotion() const {
    return !(rootX.keys.empty() && rootY.keys.empty() && rootZ.keys.empty() && rootYaw.keys.empty());
  }
  void Pose(const SceneObject& object, float time) const;

  void Fields(FieldList& f) {
    f("name", name)("length", length)("loop", loop)("events", events, Optional)("tracks", tracks, Optional);
    f("rootX", rootX, Optional)("rootY", rootY, Optional)("rootZ", rootZ, Optional)("rootYaw", rootYaw, Optional);
  }
};

// A component beside an animator that takes the events of its clips.
class AnimationReceiver {
 public:
  virtual ~AnimationReceiver() = default;
  virtual void OnAnimationEvent(const std::string& operation) = 0;
};
