#pragma once
#include <gtest/gtest.h>

#include <chrono>

#include "engine/scene/Others.h"
#include "engine/scene/World.h"
#include "engine/ui/Hands.h"

// Whether somebody has failed without whom nothing more can come.
inline bool (*isHopeless)() = [] { return false; };

// Until something holds that waits for others; what it asks for may still be absent. Those who aren't kept in step need
// real time: then the clock of the game runs five times as fast as ours, but no frame is longer than in the real one: a
// busy machine slows the game, and the patience.
template <class F>
bool Play(F until, double limit = 30) {
  using Clock = std::chrono::steady_clock;
  constexpr double kSpeed = 5, kLongest = 0.1, kInStep = 1 / 30.0;
  auto holds = [&until] {
    try {
      return static_cast<bool>(until());
    } catch (const Abandon&) { return false; }
  };
  auto last = Clock::now();
  for (double played = 0; !holds();) {
    if (played > limit * kSpeed || isHopeless()) return static_cast<bool>(until());  // or it throws what was absent
    Others::GiveTime(0.001f);
    const auto now = Clock::now();
    const double real = std::chrono::duration<double>(now - last).count();
    const double frame = Others::AreInStep() ? kInStep : std::min(kSpeed * real, kLongest);
    World::Advance(static_cast<float>(frame));
    played += frame;
    last = now;
  }
  return true;
}

// Waits until a player can click what "find" gives, and does.
template <class Find>
testing::AssertionResult ClickOnceShown(Find find, double limit = 30) {
  if (!Play([&] { return Hands::Obstacle(find()).empty(); }, limit))
    return testing::AssertionFailure() << Hands::Obstacle(find());
  Hands::Click(find());
  return testing::AssertionSuccess();
}
