/*
 * Plays the states of a controller on a figure. Play and CrossFade just note a request; the next
 * Evaluate obeys it or else looks for a transition, and both begin a state through Enter. Advance
 * then moves the shown state and the one fading in, gathers root motion, poses tracks and tells
 * events. After that PoseBones turns the bones, and Move hands the gathered motion to components
 * or applies it to the object.
 */
#include "engine/animation/Animator.h"

#include <cmath>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

namespace {

// How far a curve has come between two moments, full rounds included.
float Way(const AnimationCurve& curve, double from, double to, bool loop) {
  if (curve.keys.empty()) return 0;
  auto at = [&](double time) { return curve.Evaluate(static_cast<float>(time)); };
  // Times past the end are held at 1, so a finished clip adds no more way.
  if (!loop) return at(std::min(to, 1.0)) - at(std::min(from, 1.0));
  double rounds = std::floor(to) - std::floor(from);
  // For a curve rising evenly from 0 to 2, going from 0.9 to 1.2 gives 0.4 - 1.8 + 2 = 0.6.
  return at(to - std::floor(to)) - at(from - std::floor(from)) + static_cast<float>(rounds) * (at(1) - at(0));
}

}  // namespace

bool AnimatorStateInfo::IsName(std::string_view name) const {
  // For a state "Run" both "Run" and "Base Layer.Run" match, but "FastRun" leaves "Fast" and
  // doesn't.
  if (!state || !name.ends_with(state->name)) return false;
  name.remove_suffix(state->name.size());
  return name.empty() || name == "Base Layer.";
}

AnimatorStateInfo Animator::Info(const Run& run) const {
  if (!bound_ || !run.state) return {};
  const AnimationClip* motion = run.state->motion;
  // The time isn't wrapped: 2.5 means halfway through the third round.
  return {run.state, static_cast<float>(run.time), run.state->length, motion && motion->loop};
}

// --- requests ---

bool Animator::HasState(std::string_view state) const { return controller && controller->Find(state); }

void Animator::Play(std::string_view state) { Ask(Request::Continue, state, 0, 0); }
void Animator::Play(std::string_view state, float normalizedTime) { Ask(Request::Jump, state, 0, normalizedTime); }
void Animator::CrossFade(std::string_view state, float duration, float offset) {
  Ask(Request::Fade, state, duration, offset);
}
void Animator::CrossFadeSeconds(std::string_view state, float duration, float offset) {
  Ask(Request::FadeSeconds, state, duration, offset);
}

void Animator::Ask(Request::Kind kind, std::string_view state, float duration, float offset) {
  // An unknown state is ignored and leaves an earlier request standing; a known one replaces it,
  // so the last before an evaluation counts.
  if (!HasState(state)) return;
  request_.kind = kind;
  request_.state = state;
  request_.duration = duration;
  request_.offset = offset;
}

void Animator::Obey() {
  // Taken off before any state is entered, as OnStateEnter may ask for another one and that
  // request has to survive until the next evaluation.
  auto kind = std::exchange(request_.kind, Request::None);
  auto state = bound_->Find(request_.state);
  if (!state) return;  // the controller has changed since
  float duration = request_.duration, offset = request_.offset;
  switch (kind) {
    case Request::None: break;
    case Request::Continue:
      if (state == next_.state) break;
      // Asking for the shown state during a fade breaks the fade off, and the state goes on from
      // its present time without being entered again.
      if (state == shown_.state)
        next_ = {};
      else
        Enter(*state, 0);
      break;
    // Enters the state even if it is already shown, at a share of its length.
    case Request::Jump: Enter(*state, static_cast<double>(offset)); break;
    case Request::Fade:
      // The duration is a share of the shown state's length: 0.25 of a 2 s state fades for 0.5 s.
      Enter(*state, static_cast<double>(offset), shown_.state ? duration * shown_.state->length : 0);
      break;
    // Here both values are seconds: an offset of 1 s into a 4 s state starts at 0.25.
    case Request::FadeSeconds: Enter(*state, static_cast<double>(offset / state->length), duration); break;
  }
}

void Animator::Enter(const AnimatorController::State& state, double time, float fadeSeconds) {
  Run run{&state, time, true};
  KeepPose(fadeSeconds);
  // At most two states run at once. A fade still under way is cut short: the state that was coming
  // in counts as shown, and the new one follows it.
  if (next_.state) shown_ = next_;
  next_ = {};
  if (fadeSeconds > 0 && shown_.state) {
    next_ = run;
    fade_ = 0;
    fadeLength_ = static_cast<double>(fadeSeconds);
  } else {
    shown_ = run;
  }
  // Told last, when shown_ and next_ are settled, so a behaviour that asks the animator sees the
  // new situation.
  for (const auto& behaviour : state.behaviours)
    Guard("OnStateEnter", [&] { behaviour->OnStateEnter(*this, Info(run)); });
}

// --- evaluation ---

void Animator::EvaluateAll() {
  all_.Run("animation", [](Animator& animator) {
    animator.Evaluate(animator.unscaledTime ? Time::unscaledDeltaTime : Time::deltaTime);
  });
}

void Animator::Restart() {
  shown_ = next_ = {};
  // The nodes were found for the old controller's bones. With none known, KeepPose sets no time
  // for blending, so the first state takes its pose at once.
  bones_.clear();
  // Must be set before Enter, since Info gives nothing without it.
  bound_ = controller;
  if (!bound_) return;
  if (auto state = bound_->Default()) Enter(*state, 0);
}

void Animator::Evaluate(float realSeconds) {
  // Notices a replaced controller as well as the null left by OnDisable. A request that is waiting
  // is obeyed right after the restart.
  if (controller != bound_) Restart();
  if (!bound_ || !shown_.state) return;
  // A request goes before transitions, and no transition is followed while a fade runs.
  if (HasRequest())
    Obey();
  else if (!next_.state && !shown_.state->transitions.empty())
    FollowTransitions();

  deltaPosition = {};
  deltaRotation = {};
  double seconds = static_cast<double>(realSeconds * speed);
  if (!next_.state) {
    Advance(shown_, seconds, 1);
  } else {
    // The step in which a state enters doesn't count, so its weight starts at 0. After 0.1 s of a
    // 0.4 s fade it has 0.25 and the shown state 0.75. Enter starts a fade only with a length
    // above 0.
    if (!next_.isNew) fade_ += seconds;
    auto weight = static_cast<float>(std::min(fade_ / fadeLength_, 1.0));
    Advance(shown_, seconds, 1 - weight);
    // Comes second on purpose of order: tracks are not mixed by weight, so where both states move
    // a node, the pose of the new one stands.
    Advance(next_, seconds, weight);
    // The new state takes over with its time and isn't entered again.
    if (weight >= 1) shown_ = std::exchange(next_, {});
  }
  // Gets the seconds without the speed, so a kept pose still fades out when the animator is slowed
  // or halted.
  if (!bound_->bones.empty()) PoseBones(realSeconds);
  Move();
}

void Animator::Advance(Run& run, double seconds, float weight) {
  double from = run.time;
  // A state that has just entered stands still for one step and shows its start. It makes no way
  // then, and an event at its very beginning is told in the next step.
  if (!std::exchange(run.isNew, false)) run.time += seconds / static_cast<double>(run.state->length);
  const AnimationClip* motion = run.state->motion;
  if (!motion) return;
  if (motion->HasRootMotion()) {
    // The weight shares out the way during a fade: 1 m at 0.25 and 2 m at 0.75 add up to 1.75 m.
    auto way = [&](const AnimationCurve& curve) { return weight * Way(curve, from, run.time, motion->loop); };
    deltaPosition += object->Rotation() * Vector3(way(motion->rootX), way(motion->rootY), way(motion->rootZ));
    deltaRotation = Quaternion::Euler(0, way(motion->rootYaw), 0) * deltaRotation;
  }
  if (!motion->tracks.empty()) motion->Pose(*object, TimeIn(run));
  // Weight plays no part here, so both states of a fade tell their events.
  if (!motion->events.empty()) TellEvents(run, from);
}

float Animator::TimeIn(const Run& run) {
  return static_cast<float>(run.state->motion->loop ? run.time - std::floor(run.time) : std::min(run.time, 1.0));
}

// Figures never jump into another pose: what the last state left turns into what the new one wants.
void Animator::KeepPose(float fadeSeconds) {
  constexpr float kLeast = 0.08f;
  kept_.clear();
  // A node that wasn't found still takes a place, so that index i stays bone i.
  for (auto& node : bones_) kept_.push_back(node ? Kept{node->localPosition, node->localRotation} : Kept{});
  keptFor_ = bones_.empty() ? 0 : std::max(fadeSeconds, kLeast);
  // Until PoseBones sees the negative value, the kept rotations are whole ones; from then on they
  // are differences from the new pose.
  sinceKept_ = -1;  // it has not been compared with the new one
}

void Animator::PoseBones(float seconds) {
  // Bones follow the new state from the start of a fade. The softness comes from the kept pose,
  // not from mixing two clips.
  const Run& run = next_.state ? next_ : shown_;
  const AnimationClip* motion = run.state->motion;
  if (!motion || motion->bones.empty()) return;
  const bool isBackwards = motion->loop && Parameter("SpeedZ") < 0;  // a walk, seen from the end
  // Turning round swaps time t for 1 - t, which would make the pose jump, so it is kept as if a
  // new state had begun.
  if (isBackwards != std::exchange(isBackwards_, isBackwards)) KeepPose(0);
  constexpr float kApart = 1;      // m: a bone goes so far at once only where the whole figure makes up for it
  constexpr float kFastest = 900;  // degrees a second
  const float time = isBackwards ? 1 - TimeIn(run) : TimeIn(run);
  if (sinceKept_ < 0) {
    sinceKept_ = 0;
    for (size_t i = 0; i < std::min(kept_.size(), motion->bones.size()); i++) {
      if (motion->bones[i].isPlace) continue;
      Quaternion& apart = kept_[i].rotation;
      // What must be added to the new pose to get the old one. Put back in full at weight 0, it
      // leaves the bone where it stood, and it shrinks to nothing by weight 1.
      apart = Quaternion::Euler(motion->PoseOf(i, time)).Inverse() * apart;
      // The bone with the farthest way sets the time for all: 180 degrees take at least 0.2 s.
      keptFor_ = std::max(keptFor_, Quaternion::Angle({}, apart) / kFastest);
    }
  }
  sinceKept_ += seconds;
  // A keptFor_ of 0 gives weight 1 without a division.
  float weight = sinceKept_ < keptFor_ ? sinceKept_ / keptFor_ : 1;
  const float hips = bound_->movements ? bound_->movements->hips : 0;
  // Index i has to mean the same bone in the motion, in the controller's list and in kept_.
  bones_.resize(motion->bones.size());
  for (size_t i = 0; i < bones_.size(); i++) {
    // Looked up by name until found, then remembered.
    if (!bones_[i]) bones_[i] = object->FindBelow(AnimationClip::NodeOf(bound_->bones[i]));
    if (!bones_[i]) continue;
    SceneObject& node = *bones_[i];
    Vector3 pose = motion->PoseOf(i, time);
    // Fits places to the figure's size: with hips at 1, a parent at height 0.5 halves them.
    if (motion->bones[i].isPlace && hips > 0) pose = pose * (node.Parent()->localPosition.y / hips);
    bool isKept = weight < 1 && i < kept_.size();
    if (motion->bones[i].isPlace)
      node.localPosition = isKept && Vector3::Distance(kept_[i].position, pose) < kApart
                               ? Vector3::Lerp(kept_[i].position, pose, weight)
                               : pose;
    else
      node.localRotation =
          Quaternion::Euler(pose) * (isKept ? Quaternion::Slerp(kept_[i].rotation, {}, weight) : Quaternion());
  }
}

void Animator::TellEvents(const Run& run, double from) {
  const AnimationClip& motion = *run.state->motion;
  double to = run.time, lastRound = motion.loop ? std::floor(to) : 0;
  // A step may cross the end of a loop, so each round it touches is searched. From 0.9 to 1.2,
  // events at 0.95 and 0.1 are both told, the second as 1.1.
  for (double round = motion.loop ? std::floor(from) : 0; round <= lastRound; round++) {
    for (const auto& event : motion.events) {
      double time = round + static_cast<double>(event.time);
      // The start belongs to the step and the end doesn't, so an event on the border between two
      // steps is told once, in the later.
      if (time < from || time >= to) continue;
      for (auto& component : object->GetAll<Component>())
        if (auto* receiver = dynamic_cast<AnimationReceiver*>(component.Get()))
          Guard("animation event", [&] { receiver->OnAnimationEvent(event.operation); });
    }
  }
}

void Animator::Move() {
  bool isTaken = false;
  auto& components = object->Components();
  for (size_t i = 0; i < components.size(); i++) {
    Component& component = *components[i];
    if (!(component.Type().callbacks & ComponentType::Move) || !component.IsActiveAndEnabled()) continue;
    isTaken = true;
    Guard("OnAnimatorMove", [&] { component.OnAnimatorMove(); });
  }
  // One active component that handles the movement is enough to keep it from being applied here,
  // whatever applyRootMotion says.
  if (isTaken || !applyRootMotion) return;
  object->SetPosition(object->Position() + deltaPosition);
  // Multiplied on the right, as the turn is about the object's own axes; deltaPosition was already
  // turned into the world's in Advance.
  object->SetRotation(object->Rotation() * deltaRotation);
}

float Animator::Parameter(const std::string& name) const {
  // A value set on this animator goes before the controller's own; with no controller bound the
  // rest are 0.
  if (auto* value = parameters_.Find(name)) return value->number;
  return bound_ ? bound_->parameters.Or(name) : 0;
}

void Animator::FollowTransitions() {
  auto holds = [this](const AnimatorController::Condition& condition) {
    // With above 0.5 the condition holds from just over 0.5; with isNot it holds at 0.5 and below.
    return (Parameter(condition.parameter) > condition.above) != condition.isNot;
  };
  // The first way that fits wins, so the order in the list matters.
  for (const auto& way : shown_.state->transitions) {
    // Compared with the unwrapped time: an exit time of 0.9 in a loop holds from 0.9 on, through
    // all later rounds. A way without conditions needs nothing else.
    if (shown_.time < static_cast<double>(way.exitTime)) continue;
    if (!std::all_of(way.conditions.begin(), way.conditions.end(), holds)) continue;
    auto state = bound_->Find(way.to);
    if (!state) continue;
    // Triggers are used up only when their way is taken; a way that fails leaves them set for
    // another.
    for (const auto& condition : way.conditions)
      if (auto* value = parameters_.Find(condition.parameter); value && value->isTrigger) *value = {};
    return Enter(*state, 0, way.duration);
  }
}

// --- component ---

Handle<SceneObject> Animator::Bone(HumanBone bone) const {
  auto place = static_cast<size_t>(bone);
  // Null without an avatar or when its list is too short for this bone.
  return avatar && place < avatar->bones.size() ? object->FindBelow(avatar->bones[place]) : nullptr;
}

void Animator::OnEnable() {
  all_.Add(this);
  // After a mere switching off the controller is still bound and the state goes on; otherwise it
  // begins at the default state.
  if (!bound_) Restart();
}

void Animator::OnDisable() {
  all_.Remove(this);
  if (object->ActiveInHierarchy()) return;  // only switched off: it keeps its pose
  // The object itself went inactive: the waiting request is dropped, and unbinding makes the next
  // OnEnable start afresh.
  request_.kind = Request::None;
  bound_ = nullptr;
}

void Animator::Fields(FieldList& f) {
  f("controller", controller, Optional)("avatar", avatar, Optional)("speed", speed, Optional);
  f("unscaledTime", unscaledTime, Optional)("applyRootMotion", applyRootMotion, Optional);
}
