/*
 * Runs a list of animation names on an animator, one routine for each request, with an idle name
 * at the end. The public methods build the list and start Play, which looks once a frame whether
 * the next one is due. Names that the model has no clip for are skipped.
 */
#include "fx/avatar/AvatarAnimControl.h"

#include "engine/animation/Animator.h"

namespace {

// Clips of some models are called "model#state".
bool IsClipOf(const std::string& state, const std::string& clip) {
  // The state "idle" fits the clips "idle" and "hero#idle": what follows the last # counts.
  return clip == state || (clip.find('#') != std::string::npos && clip.substr(clip.rfind('#') + 1) == state);
}

// The first from there on that the model has.
size_t NextAnimation(const Animator& animator, const std::vector<std::string>& names, size_t from) {
  if (animator.controller)
    for (; from < names.size(); from++)
      for (auto& clip : animator.controller->clips)
        if (IsClipOf(names[from], clip.name)) return from;
  return names.size();
}

}  // namespace

void AvatarAnimControl::PlayOneAnimation(Handle<Animator> animator, const std::string& name, bool force,
                                         const std::string& thenIdle) {
  PlayAnimation(animator, {name}, force, thenIdle);
}

void AvatarAnimControl::PlayAnimation(Handle<Animator> animator, std::vector<std::string> names, bool force,
                                      const std::string& thenIdle) {
  if (!animator) return;
  names.push_back(thenIdle);
  StartRoutine(Play(animator, std::move(names), force));
}

void AvatarAnimControl::PlayLoginAnimation(Handle<Animator> animator, const std::string& name, bool force,
                                           const std::string& thenIdle) {
  if (!animator) return;
  // Entries whose animator is gone are dropped first, or the map would keep them for good.
  std::erase_if(loginAnimations_, [](auto& running) { return !running.first; });
  auto run = StartRoutine(Play(animator, {name, thenIdle}, force));
  auto& running = loginAnimations_[animator];
  if (running) StopRoutine(running);
  running = run;
}

// The names are taken as a copy, because the routine runs on after its caller has returned.
Routine AvatarAnimControl::Play(Handle<Animator> animator, std::vector<std::string> names, bool force) {
  for (size_t next = 0; animator && next < names.size();) {
    if (force || animator->Current().normalizedTime >= 1) {
      next = NextAnimation(*animator, names, next);
      if (next < names.size()) animator->Play(names[next++]);
      // Just the first animation may cut in; later ones wait for a normalizedTime of 1, the end of
      // the present one.
      force = false;
    }
    AWAIT(NextFrame());
  }
}
