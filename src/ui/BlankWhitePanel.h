#pragma once
#include "engine/scene/Component.h"

// The screen fades to white and back.
class BlankWhitePanel final : public Component {
 public:
  static inline int32 toMusic = 0;  // 1: the next fade-in has the gate's music

  static void FadeIn(Action<> callback) { Pass(callback); }
  static void FadeOut(Action<> callback) { Pass(callback); }
  static void FadeInThenFadeOut(Action<> callback) { Pass(callback); }

 private:
  static void Pass(const Action<>& callback) {
    NOT_SHOWN;
    callback();
  }
};
