#pragma once
#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/scene/World.h"
#include "engine/ui/Hands.h"

// Until something holds that waits for others. The clock of the game runs five times as fast as ours.
template <class F>
bool Play(F until, double limit = 30) {
  using Clock = std::chrono::steady_clock;
  auto start = Clock::now(), last = start;
  while (!until()) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    auto now = Clock::now();
    if (now - start > std::chrono::duration<double>(limit)) return false;
    World::Advance(5 * std::chrono::duration<float>(now - last).count());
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
