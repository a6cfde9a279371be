/*
 * Small sums without state: a job's hero group, rounding up to a power of two, and drawing
 * different numbers at random.
 */
#include "core/ex/Collections.h"

#include "engine/scene/Random.h"

int32 Ex::GetRoleIndex(int32 roleJob) {
  if (roleJob >= 1006 && roleJob <= 1008) return 1;
  return roleJob == 1009 || roleJob == 1010 ? 2 : 0;
}

uint32 MathUtils::UpPowerOf2(uint32 value) {
  // The decrement keeps exact powers: 8 stays 8, while 5 goes 4, 7, 8. Zero wraps to all ones and
  // back to 0.
  value--;
  for (int shift = 1; shift <= 16; shift *= 2) value |= value >> shift;
  return value + 1;
}

std::vector<int32> MathUtils::RandomIntRange(int32 min, int32 max, int32 count) {
  int32 span = max - min;
  if (span <= 0 || span < count) return {};
  std::vector<int32> pool, drawn;
  for (int32 value = min; value <= max; value++) pool.push_back(value);
  while (std::ssize(drawn) < count) {
    // The drawn place is filled with the last item and the pool shrinks, so no number comes twice.
    auto& place = pool[static_cast<size_t>(Random::Range(0, static_cast<int32>(pool.size())))];
    drawn.push_back(place);
    place = pool.back();
    pool.pop_back();
  }
  return drawn;
}
