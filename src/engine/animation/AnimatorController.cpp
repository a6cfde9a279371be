#include "engine/animation/AnimatorController.h"

#include <algorithm>

void AnimatorController::Prepare() {
  isReady_ = true;
  if (states.empty())
    for (const AnimationClip& clip : clips) states.emplace_back().name = clip.name;
  for (State& state : states) {
    const std::string& wanted = state.clip.empty() ? state.name : state.clip;
    auto clip = std::find_if(clips.begin(), clips.end(), [&](const AnimationClip& c) { return c.name == wanted; });
    state.motion = clip == clips.end() ? nullptr : &*clip;
    // A state without length could never come to its end.
    state.length = std::max(state.motion ? state.motion->length : 1, 0.001f) / std::max(state.speed, 0.001f);
  }
}

Ptr<const AnimatorController::State> AnimatorController::Find(std::string_view state) {
  if (!isReady_) Prepare();
  constexpr std::string_view kLayer = "Base Layer.";
  if (state.starts_with(kLayer)) state.remove_prefix(kLayer.size());
  for (const State& one : states)
    if (one.name == state) return &one;
  return nullptr;
}

Ptr<const AnimatorController::State> AnimatorController::Default() {
  if (!isReady_) Prepare();
  if (auto state = defaultState.empty() ? nullptr : Find(defaultState)) return state;
  return states.empty() ? nullptr : Ptr<const State>(&states.front());
}
