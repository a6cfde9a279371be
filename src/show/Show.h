#pragma once
#include <string>
#include <vector>

// Makes cameras draw into the window. Needs its GL context.
struct Show {
  static void Begin();
  static void End();
  static inline bool isSeen = true;    // otherwise only what goes on from frame to frame is kept up
  static inline bool isBetween = false;  // other frames come before the next picture
  static void Simplify();              // the simplest picture, for machines without a graphics card
  static void Measure(float seconds);  // how long the last frame took: slow machines get a simpler picture
  static int Bodies();                 // in the last picture of the scene, and widgets
  static int Widgets();
  static std::vector<std::string> Faults();  // of its texts
};
