#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "core/Singletons.h"

class Animator;

// Lets a model that is shown play animations one after another, and then idle.
class AvatarAnimControl final : public MonoSingleton<AvatarAnimControl> {
 public:
  // Forced: at once, not when the present animation has run out.
  void PlayOneAnimation(Handle<Animator> animator, const std::string& name, bool force, const std::string& thenIdle);
  void PlayAnimation(Handle<Animator> animator, std::vector<std::string> names, bool force,
                     const std::string& thenIdle);
  // One at a time on each animator.
  void PlayLoginAnimation(Handle<Animator> animator, const std::string& name, bool force, const std::string& thenIdle);

 private:
  static Routine Play(Handle<Animator> animator, std::vector<std::string> names, bool force);
  std::unordered_map<Handle<Animator>, Handle<RoutineRun>> loginAnimations_;
};
