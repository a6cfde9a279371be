#pragma once
#include "engine/scene/Maths.h"

// The random source of the game, and of its server. Nothing may depend on its sequence; draws that must agree use
// SeededRandom.
class Random {
 public:
  static void Seed(uint64 seed);              // for tests: dice of this thread, and of those that begin to throw later
  static int32 Range(int32 low, int32 high);  // high excluded; low when they are equal
  static float Range(float low, float high);  // both included
  static float Value() { return Range(0.0f, 1.0f); }
  static Vector2 InsideUnitCircle();
};
