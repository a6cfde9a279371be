#pragma once
#include "lang/Types.h"

// Seconds as the current frame has them; the frame loop writes them.
class Time {
 public:
  static inline float deltaTime = 0;          // game time since the last frame; in a fixed step its length
  static inline float unscaledDeltaTime = 0;  // real time since the last frame
  static inline float smoothDeltaTime = 0;
  static inline double time = 0;  // game time since the start
  static inline double unscaledTime = 0;
  static inline int32 frameCount = 0;
  static inline float timeScale = 1;  // holds from the next frame; 0 stands still
  static inline float fixedDeltaTime = 0.02f;

  static double RealtimeSinceStartup() { return unscaledTime; }
};
