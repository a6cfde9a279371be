/*
 * Draws from one generator per thread, made at its first use with the next seed, so threads share
 * no generator state.
 */
#include "engine/scene/Random.h"

#include <atomic>
#include <random>

namespace {
std::atomic<uint64> nextSeed = std::random_device()();

std::mt19937_64& Source() {
  thread_local std::mt19937_64 source{nextSeed++};
  return source;
}
}  // namespace

void Random::Seed(uint64 seed) {
  Source().seed(seed);
  nextSeed = seed + 1;
}

int32 Random::Range(int32 low, int32 high) {
  if (low == high) return low;
  // Range(5, 2) becomes 3 to 6 with 6 excluded, so it gives 3, 4 or 5.
  if (low > high) std::swap(++low, ++high);  // reversed bounds: the first stays included, the second excluded
  return std::uniform_int_distribution<int32>(low, high - 1)(Source());
}

float Random::Range(float low, float high) {
  float share = static_cast<float>(static_cast<double>(Source()() >> 11) / 9007199254740991.0);
  return low + (high - low) * share;
}

Vector2 Random::InsideUnitCircle() {
  float angle = Range(0.0f, 2 * Maths::kPi);
  // Area grows with the square of the radius, so without the root points would crowd the centre:
  // 0.25 gives radius 0.5, which encloses a quarter of the area.
  float radius = std::sqrt(Value());
  return {std::cos(angle) * radius, std::sin(angle) * radius};
}
