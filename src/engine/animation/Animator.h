#pragma once
#include <string>
#include <string_view>

#include "engine/animation/AnimatorController.h"
#include "engine/scene/ActiveList.h"
#include "engine/scene/Component.h"
#include "engine/scene/Maths.h"

NAMED_ENUM(HumanBone, Hips, LeftUpperLeg, RightUpperLeg, LeftLowerLeg, RightLowerLeg, LeftFoot, RightFoot, LeftToes,
           RightToes);

// Which node of a figure is which bone.
class Avatar final : public Object {
 public:
  std::string name;
  std::vector<std::string> bones;  // names of nodes, in the order of HumanBone
  void Fields(FieldList& f) { f("name", name)("bones", bones); }
};

struct AnimatorStateInfo {
  const AnimatorController::State* state = nullptr;  // null when there is none
  float normalizedTime = 0;                          // runs 1, 2, 3... are its whole part; it never stops growing
  float length = 0;                                  // s, whatever the animator's speed
  bool loop = false;

  bool IsName(std::string_view name) const;  // with or without "Base Layer." before it
};

// Plays the states of a controller once a frame, after the routines. What is asked for shows at the next evaluation,
// with exactly the time asked for.
class Animator final : public Component {
 public:
  Handle<AnimatorController> controller;  // another one begins in its default state
  Handle<Avatar> avatar;
  float speed = 1;            // 0 holds the pose
  bool unscaledTime = false;  // runs on real time
  // Lets the animation move the object, unless a component beside it has OnAnimatorMove: that one always gets the way.
  bool applyRootMotion = false;

  bool HasState(std::string_view state) const;
  void Play(std::string_view state);                        // goes on when it is in that state already
  void Play(std::string_view state, float normalizedTime);  // always from there
  // Offset and, in the first form, duration are shares: of the length of the state to come and of the present one.
  void CrossFade(std::string_view state, float duration, float offset = 0);
  void CrossFadeSeconds(std::string_view state, float duration, float offset = 0);
  bool HasRequest() const { return request_.kind != Request::None; }  // asked for, but not shown yet

  bool IsInTransition() const { return next_.state; }
  AnimatorStateInfo Current() const { return Info(shown_); }
  AnimatorStateInfo Next() const { return Info(next_); }  // while in transition

  void SetFloat(std::string_view parameter, float value) { Parameter(parameter) = value; }
  void SetBool(std::string_view parameter, bool value) { Parameter(parameter) = value ? 1.0f : 0.0f; }
  void SetTrigger(std::string_view parameter) { Parameter(parameter) = 1; }  // until a transition has used it
  float GetFloat(std::string_view parameter) const;

  Handle<SceneObject> Bone(HumanBone bone) const;

  // Way and turn of the latest evaluation, in the world.
  Vector3 deltaPosition;
  Quaternion deltaRotation;

  void Evaluate(float seconds);  // at once; 0 only shows what is asked for
  static void EvaluateAll();

  void OnEnable() override;
  void OnDisable() override;
  void Fields(FieldList& f) override;

 private:
  struct Run {
    const AnimatorController::State* state = nullptr;
    double time = 0;  // normalised
  };
  struct Request {
    enum Kind { None, Continue, Jump, Fade, FadeSeconds } kind = None;
    std::string state;
    float duration = 0, offset = 0;
  };

  AnimatorStateInfo Info(const Run& run) const;
  void Ask(Request::Kind kind, std::string_view state, float duration, float offset);
  void Restart();
  void Obey();
  void Enter(Run run, float fadeSeconds);
  void FollowTransitions();
  void Advance(Run& run, double share, float weight);
  void HandOutMotion();
  float& Parameter(std::string_view parameter);

  Run shown_, next_;
  float fade_ = 0, fadeLength_ = 0;  // s
  Request request_;
  Map<std::string, float> parameters_;
  Handle<AnimatorController> bound_;  // whose states are shown

  static inline ActiveList<Animator> all_;
};
