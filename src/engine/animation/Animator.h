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
  Ptr<const AnimatorController::State> state;  // null when there is none
  float normalizedTime = 0;                    // runs 1, 2, 3... are its whole part; it never stops growing
  float length = 0;                            // s, whatever the animator's speed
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

  bool IsInTransition() const { return bound_ && next_.state; }
  AnimatorStateInfo Current() const { return Info(shown_); }
  AnimatorStateInfo Next() const { return Info(next_); }  // while in transition

  void SetFloat(const std::string& parameter, float value) { parameters_[parameter] = {value, false}; }
  void SetBool(const std::string& parameter, bool value) { parameters_[parameter] = {value ? 1.0f : 0.0f, false}; }
  void SetTrigger(const std::string& parameter) { parameters_[parameter] = {1, true}; }  // until a transition uses it
  float Parameter(const std::string& name) const;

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
    Ptr<const AnimatorController::State> state;
    double time = 0;     // normalised
    bool isNew = false;  // shown for the first time: exactly as asked for
  };
  struct Request {
    enum Kind { None, Continue, Jump, Fade, FadeSeconds } kind = None;
    std::string state;
    float duration = 0, offset = 0;
  };

  struct Value {
    float number = 0;
    bool isTrigger = false;
  };

  AnimatorStateInfo Info(const Run& run) const;
  void Ask(Request::Kind kind, std::string_view state, float duration, float offset);
  void Restart();
  void Obey();
  void Enter(const AnimatorController::State& state, double time, float fadeSeconds = 0);
  void FollowTransitions();
  void Advance(Run& run, double seconds, float weight);
  static float TimeIn(const Run& run);  // 0 to 1
  void KeepPose(float fadeSeconds);
  void PoseBones(float seconds);
  void TellEvents(const Run& run, double from);
  void Move();

  Run shown_, next_;
  double fade_ = 0, fadeLength_ = 0;  // s
  Request request_;
  Map<std::string, Value> parameters_;
  Handle<AnimatorController> bound_;  // whose states are shown

  struct Kept {
    Vector3 position;
    Quaternion rotation;
  };
  std::vector<Handle<SceneObject>> bones_;  // nodes in the order of the controller's bones
  std::vector<Kept> kept_;                  // their pose when the state changed
  float keptFor_ = 0, sinceKept_ = 0;       // s
  bool isBackwards_ = false;

  static inline ActiveList<Animator> all_;
};
