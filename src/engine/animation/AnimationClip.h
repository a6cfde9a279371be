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

  // For figures whose nodes are called "Bip001 <bone>": how far its bones are turned from their rest at some times.
  // Bones that no text names rest. "Pelvis at" is where a bone stands instead of how it is turned.
  //
  //   poses:
  //     0:
  //       L Thigh: -30
  //       L Calf: 6
  Map<std::string, Map<std::string, Vector3>> poses{};
  bool mirrored = false;  // the second half is the first with left and right changed
  std::string base{};     // begins and ends in the first pose of this one
  std::string like{};     // takes the poses of this one among the controller's movements; empty: of its own name
  float ahead = 0;        // m that the whole figure goes: short for a rootZ

  AnimationCurve rootX{}, rootY{}, rootZ{}, rootYaw{};  // way that the whole figure makes, along its own axes

  bool HasRootMotion() const {
    return !(rootX.keys.empty() && rootY.keys.empty() && rootZ.keys.empty() && rootYaw.keys.empty());
  }
  void Pose(const SceneObject& object, float time) const;

  // The way of each bone of the controller through the poses.
  struct BoneKeys {
    bool isPlace = false;
    std::vector<std::pair<float, Vector3>> keys{};
  };
  std::vector<BoneKeys> bones{};
  static bool IsPlace(std::string_view bone) { return bone.ends_with(" at"); }
  static std::string NodeOf(std::string_view bone);
  void TakePoses(const AnimationClip& source, const AnimationClip* base, const std::vector<std::string>& names);
  Vector3 PoseOf(size_t bone, float time) const;

  void Fields(FieldList& f) {
    f("name", name)("length", length)("loop", loop)("like", like, Optional)("ahead", ahead, Optional);
    f("events", events, Optional)("tracks", tracks, Optional);
    f("poses", poses, Optional)("mirrored", mirrored, Optional)("base", base, Optional);
    f("rootX", rootX, Optional)("rootY", rootY, Optional)("rootZ", rootZ, Optional)("rootYaw", rootYaw, Optional);
  }
};

// A component beside an animator that takes the events of its clips.
class AnimationReceiver {
 public:
  virtual ~AnimationReceiver() = default;
  virtual void OnAnimationEvent(const std::string& operation) = 0;
};
