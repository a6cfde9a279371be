#pragma once
#include <functional>

#include "lang/Types.h"

// The frame loop. Everything runs on the thread that calls Advance.
class World {
 public:
  // Plays one frame that lasts this long in real time:
  //  1. clocks advance, input, posted jobs     6. animation and timelines
  //  2. fixed steps, moves and triggers        7. LateUpdate, layout of widgets
  //  3. Start                                  8. render callbacks
  //  4. pointer events, Update, tweens         9. destruction takes effect
  //  5. routines whose wait is over           10. routines that wait for the end of the frame
  static void Advance(float seconds);
  static void AdvanceFor(float seconds, float frame = 0.02f);  // as many frames as it takes

  static void SendPause(bool toBackground);
  static void SendFocus(bool gained);
  static void RequestQuit() { quitting_ = true; }  // the frame is finished first
  static bool IsQuitting() { return quitting_; }
  static void Quit();  // quit callbacks, then everything is destroyed

  // An empty world at time zero, for the next test.
  static void Reset();

 private:
  static inline bool quitting_ = false;
};

// The only way from another thread into the game: the job runs at the start of the next frame.
void RunOnMain(std::function<void()> job);
