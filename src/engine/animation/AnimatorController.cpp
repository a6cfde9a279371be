/*
 * Makes a controller usable at its first lookup: Find and Default run Prepare once, which gathers
 * the clips, gives them movement and poses, and then ties each state to its clip. The order
 * counts, because later steps read the finished clip list. Afterwards there are bare pointers into
 * clips and states, so neither vector may change.
 */
#include "engine/animation/AnimatorController.h"

#include <algorithm>

// Shared movements come before the clips of this controller; null when neither has the name.
const AnimationClip* AnimatorController::Movement(const std::string& clip) const {
  if (auto* shared = movements ? movements->Movement(clip) : nullptr) return shared;
  auto found = std::find_if(clips.begin(), clips.end(), [&](auto& one) { return one.name == clip; });
  return found == clips.end() ? nullptr : &*found;
}

void AnimatorController::PreparePoses() {
  std::vector<const AnimationClip*> sources;
  bones.clear();
  auto add = [&](const AnimationClip& clip) {
    for (auto& [time, pose] : clip.poses)
      for (auto& [bone, turn] : pose)
        if (!Has(bones, bone)) bones.push_back(bone);
  };
  for (const AnimationClip& clip : clips) {
    auto* shared = clip.poses.empty() ? Movement(clip.like.empty() ? clip.name : clip.like) : nullptr;
    sources.push_back(shared ? shared : &clip);
    add(*sources.back());
    if (auto* base = Movement(sources.back()->base)) add(*base);
  }
  // A second pass, since bones has to be complete before a clip takes its poses.
  for (size_t i = 0; i < clips.size(); i++) clips[i].TakePoses(*sources[i], Movement(sources[i]->base), bones);
}

void AnimatorController::Prepare() {
  isReady_ = true;
  if (like) {
    if (!movements) movements = like->movements;
    // Starts from the clips of like and lets own ones replace those of the same name: walk and run
    // there, run and jump here give walk, own run, jump.
    for (const AnimationClip& clip : std::exchange(clips, like->clips)) {
      std::erase_if(clips, [&](auto& shared) { return shared.name == clip.name; });
      clips.push_back(clip);
    }
  }
  for (AnimationClip& clip : clips) {
    if (clip.ahead == 0) continue;
    const float pace = clip.loop ? clip.ahead : 0;  // what goes on and on doesn't stop at each round
    clip.rootZ.keys = {{0, 0, pace, pace}, {1, clip.ahead, pace, pace}};
  }
  PreparePoses();
  if (states.empty())
    for (const AnimationClip& clip : clips) states.emplace_back().name = clip.name;
  // A clip of 2 s at speed 2 makes a state of 1 s. Without a clip it counts as 1 s, and a speed of
  // 0 or less is taken as 0.001.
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
  // A defaultState that names no state falls back to the first one too.
  if (auto state = defaultState.empty() ? nullptr : Find(defaultState)) return state;
  return states.empty() ? nullptr : Ptr<const State>(&states.front());
}
