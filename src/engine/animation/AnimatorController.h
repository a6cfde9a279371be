#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "lang/Handle.h"

class Animator;
struct AnimatorStateInfo;

// Something that wants to know when an animator enters a state.
class AnimatorStateBehaviour : public Object {
 public:
  virtual void OnStateEnter(Animator& animator, const AnimatorStateInfo& info) = 0;
};

// The states that a figure can be in, and their clips. Content fills it before the first use; after that it stays.
class AnimatorController final : public Object {
 public:
  struct Condition {
    std::string parameter{};
    float above = 0.5f;  // switches and triggers count as 1 when set
    bool isNot = false;  // it has to be below
    void Fields(FieldList& f) { f("parameter", parameter)("above", above, Optional)("isNot", isNot, Optional); }
  };
  // A change of state that the figure makes by itself.
  struct Transition {
    std::string to{};
    float exitTime = -1;  // how far the state must have run, as a share of its length; negative: no matter
    float duration = 0;   // of the fade, s
    std::vector<Condition> conditions{};
    void Fields(FieldList& f) {
      f("to", to)("exitTime", exitTime, Optional)("duration", duration, Optional)("conditions", conditions, Optional);
    }
  };
  struct State {
    std::string name{};
    std::string clip{};  // empty: the clip of the same name
    float speed = 1;
    std::vector<Transition> transitions{};
    std::vector<Handle<AnimatorStateBehaviour>> behaviours{};

    const AnimationClip* motion = nullptr;  // the clip, once the controller is in use
    float length = 1;                       // s, at its own speed
    void Fields(FieldList& f) {
      f("name", name)("clip", clip, Optional)("speed", speed, Optional)("transitions", transitions, Optional);
      f("behaviours", behaviours, Optional);
    }
  };

  std::string name;
  std::vector<AnimationClip> clips;
  std::vector<State> states;           // none: each clip is one
  std::string defaultState;            // empty: the first
  Map<std::string, float> parameters;  // start values, where they aren't 0

  // Poses that many figures share, each a clip of this one. A clip without poses of its own takes those that it is
  // like.
  Handle<AnimatorController> movements;
  float hips = 0;                   // m: how high they stand in these; who is smaller sinks and leaps as much less
  Handle<AnimatorController> like;  // has all clips that this one lacks
  std::vector<std::string> bones;   // all that any of the poses names

  // By its name, with or without "Base Layer." before it; null when there is none.
  Ptr<const State> Find(std::string_view state);
  Ptr<const State> Default();

  void Fields(FieldList& f) {
    f("name", name)("clips", clips)("states", states, Optional)("defaultState", defaultState, Optional);
    f("parameters", parameters, Optional)("movements", movements, Optional)("like", like, Optional);
    f("hips", hips, Optional);
  }

 private:
  void Prepare();
  void PreparePoses();
  const AnimationClip* Movement(const std::string& clip) const;
  bool isReady_ = false;
};
