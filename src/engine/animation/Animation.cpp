/*
 * Plays clips on an object by name. Play enables one state and switches the others off;
 * EvaluateAll then moves the times of enabled states, ends those that are over, poses the object
 * and starts a queued clip once nothing plays. The states are built from the clips on first use
 * and point into them.
 */
#include "engine/animation/Animation.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "engine/scene/Time.h"

std::deque<AnimationState>& Animation::States() {
  // Only the number of clips is compared. A rebuild replaces the states, so pointers got from
  // State don't outlive it. The least length keeps NormalizedTime from dividing by zero.
  if (states_.size() == clips.size()) return states_;
  states_.clear();
  for (const AnimationClip& one : clips)
    states_.push_back({.name = one.name, .clip = &one, .length = std::max(one.length, 0.001f)});
  return states_;
}

Ptr<AnimationState> Animation::State(std::string_view name) {
  for (auto& state : States())
    if (state.name == name) return &state;
  return nullptr;
}

Ptr<AnimationState> Animation::State() {
  return clip.empty() && !States().empty() ? Ptr(&states_.front()) : State(clip);
}

bool Animation::Play() {
  auto state = State();
  return state && Play(state->name);
}

bool Animation::Play(std::string_view name) {
  auto wanted = State(name);
  if (!wanted) return false;
  for (auto& state : states_) {
    if (&state == wanted.Get()) continue;
    state.enabled = false;
    state.time = 0;
  }
  // Its time is left as it is: playing a clip that is under way goes on from there, while the
  // others were set back to 0.
  wanted->enabled = true;
  wanted->weight = 1;
  queued_.clear();
  return true;
}

void Animation::PlayQueued(std::string_view name) {
  if (IsPlaying())
    queued_ = name;
  else
    Play(name);
}

void Animation::Stop() {
  for (auto& state : States()) {
    state.enabled = false;
    state.time = 0;
  }
  queued_.clear();
}

bool Animation::IsPlaying() const {
  return std::any_of(states_.begin(), states_.end(), [](const AnimationState& state) { return state.enabled; });
}

void Animation::Sample() {
  for (auto& state : States()) {
    if (!state.enabled || state.weight <= 0) continue;
    float rounds = state.NormalizedTime();
    // Rounds of 2.25 show the pose at 0.25 in a loop and the last pose otherwise.
    state.clip->Pose(*object, state.IsLoop() ? rounds - std::floor(rounds) : Maths::Clamp01(rounds));
  }
}

void Animation::Evaluate(float seconds) {
  for (auto& state : States()) {
    if (!state.enabled) continue;
    state.time += seconds * state.speed;
    bool isOver = state.speed < 0 ? state.time <= 0 : state.time >= state.length;
    if (!isOver || state.IsLoop()) continue;
    if (state.wrapMode == WrapMode::ClampForever) {
      state.time = state.speed < 0 ? 0 : state.length;
      // A clamped clip stays enabled at its end and still counts as playing, which would hold a
      // queued clip back for good. So it ends here once one waits.
      if (queued_.empty()) continue;
    }
    Sample();  // its last pose stays
    state.enabled = false;
    state.time = 0;
  }
  Sample();
  // Copied, because Play takes a view of the name and clears queued_.
  if (!queued_.empty() && !IsPlaying()) Play(std::string(queued_));
}

void Animation::EvaluateAll() {
  all_.Run("animation", [](Animation& animation) { animation.Evaluate(Time::deltaTime); });
}

void Animation::OnEnable() {
  all_.Add(this);
  if (playAutomatically) Play();
}
void Animation::Fields(FieldList& f) {
  f("clips", clips)("clip", clip, Optional)("playAutomatically", playAutomatically, Optional);
}
