#pragma once
#include <string>

#include "core/Singletons.h"

class Animator;

// Plays animations of models that only stand somewhere, one after the other.
class AvatarAnimControl final : public MonoSingleton<AvatarAnimControl> {
 public:
  // Then the other one.
  void PlayOneAnimation(Handle<Animator> animator, const std::string& name, bool force, const std::string& fallback) {
    NOT_SHOWN;
  }
};
