#pragma once
#include <poll.h>

#include <chrono>
#include <limits>
#include <vector>

#include "lang/Types.h"

// Threads that work for the game beside its own: connections, a server in the same program, ways across a level.
//
// Each takes as long as it takes, so what they bring comes in another frame every time. Tests and journeys keep them in
// step: their clock is that of the frames, and whoever gives them something to do goes on once all have done what they
// can. The same seed then plays the same fight.
class Others {
 public:
  static void KeepInStep(bool on);
  static bool AreInStep();
  static void Advance(float seconds);   // a frame begins
  static void Await();                  // in step: until all have done what they can
  static void GiveTime(float seconds);  // of the real clock, unless they are

  // What they, and the game, mean by time.
  static double Now();  // s
  static std::chrono::system_clock::time_point Date();

  // Held for a thread from before it begins until it ends.
  class Work {
   public:
    Work();
    ~Work();
    Work(const Work&) = delete;
  };

  // Held by a thread while it waits for news of these files, the first of which is an eventfd that wakes it; no longer
  // than until a time.
  class Rest {
   public:
    explicit Rest(std::vector<pollfd> files, double until = std::numeric_limits<double>::infinity());
    ~Rest();
    Rest(const Rest&) = delete;
    int Milliseconds() const;  // to wait for; -1: without an end

   private:
    friend class Others;
    bool IsOver();
    std::vector<pollfd> files_;
    const double until_;
  };
};
