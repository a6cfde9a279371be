#pragma once
#include <deque>
#include <string>
#include <string_view>

#include "engine/animation/AnimationClip.h"
#include "engine/scene/ActiveList.h"
#include "engine/scene/Component.h"

enum class WrapMode { Default = 0, Once = 1, Loop = 2, ClampForever = 8 };  // Default: as the clip says

// A clip in the hands of an Animation component.
struct AnimationState {
  std::string name;
  const AnimationClip* clip = nullptr;
  float length = 1;  // s
  bool enabled = false;
  float weight = 1;
  float speed = 1;  // below 0 it runs backwards
  float time = 0;   // s
  WrapMode wrapMode = WrapMode::Default;
  float NormalizedTime() const { return time / length; }
  void SetNormalizedTime(float share) { time = share * length; }
  bool IsLoop() const { return wrapMode == WrapMode::Default ? clip->loop : wrapMode == WrapMode::Loop; }
};

// Plays single clips by name, without states and fades.
class Animation final : public Component {
 public:
  std::vector<AnimationClip> clips;
  std::string clip;  // the one that plays when none is named; empty: the first
  bool playAutomatically = true;

  bool Play();                             // false when there is no such clip
  bool Play(std::string_view name);        // instead of what is playing
  void PlayQueued(std::string_view name);  // once the present one has ended
  void Stop();                             // back to the beginning
  void Sample();                           // takes the pose of what is enabled, now
  bool IsPlaying() const;
  Ptr<AnimationState> State(std::string_view name);  // null when there is none
  Ptr<AnimationState> State();                       // of the default clip
  std::deque<AnimationState>& States();

  static void EvaluateAll();
  void OnEnable() override;
  void OnDisable() override { all_.Remove(this); }  // each clip keeps its time
  void Fields(FieldList& f) override;

 private:
  void Evaluate(float seconds);

  std::deque<AnimationState> states_;  // addresses last
  std::string queued_;
  static inline ActiveList<Animation> all_;
};
