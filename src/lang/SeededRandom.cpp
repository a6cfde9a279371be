/*
 * Fills a table of 55 numbers from the seed, stirs it four times, then draws by subtracting one
 * entry from another and storing the result in place of the first. Every draw changes the table,
 * so equal seeds agree only while the calls come in the same order.
 */
#include "lang/SeededRandom.h"

#include <limits>

#include "lang/Abandon.h"

// A subtractive generator; every step wraps in 32 bits.
namespace {
constexpr int32 kMax = std::numeric_limits<int32>::max();
}

SeededRandom::SeededRandom(int32 seed) {
  // The smallest int32 cannot be negated, so kMax stands in. A seed and its negative give the same
  // draws.
  int32 last = 161803398 - (seed == std::numeric_limits<int32>::min() ? kMax : seed < 0 ? -seed : seed);
  state_[55] = last;
  int32 next = 1;
  for (int i = 1; i <= 54; i++) {
    // 21 and 55 share no factor, so this reaches each slot from 1 to 54 once: 21, 42, 8 and so on.
    int k = 21 * i % 55;
    state_[k] = next;
    next = last - next;
    if (next < 0) next += kMax;
    last = state_[k];
  }
  for (int round = 0; round < 4; round++) {
    for (int i = 1; i <= 55; i++) {
      state_[i] -= state_[1 + (i + 30) % 55];
      if (state_[i] < 0) state_[i] += kMax;
    }
  }
}

int32 SeededRandom::Next() {
  if (++a_ == 56) a_ = 1;
  if (++b_ == 56) b_ = 1;
  int32 sample = state_[a_] - state_[b_];
  if (sample == kMax) sample--;
  if (sample < 0) sample += kMax;
  state_[a_] = sample;
  return sample;
}

int32 SeededRandom::Range(int32 low, int32 high) {
  if (low > high) Give("a range that ends before it begins");
  const int64 range = int64{high} - low;
  double part = Next();  // 0 to 1
  // A range wider than kMax costs a second draw for the sign, which shifts all later draws.
  if (range <= kMax)
    part *= 1.0 / kMax;
  else  // one draw is too coarse for it
    part = ((Next() % 2 ? part : -part) + (kMax - 1.0)) / (2.0 * kMax - 1);
  return static_cast<int32>(low + static_cast<int64>(part * static_cast<double>(range)));
}
