#include "core/common/Draws.h"

#include "content/RandomBySeed.h"
#include "engine/scene/Random.h"

namespace CommonUtil {

int32 GetRandomValueByWeight(const Map<int32, int32>& weights, int32 seed) {
  int32 total = 0;
  for (auto& [key, weight] : weights) total += weight;
  int32 left = seed == 0 ? Random::Range(0, total) : RandomBySeed::random(seed).Range(0, total);
  int32 result = 0;
  for (auto& [key, weight] : weights) {
    result = key;
    if (left < weight) break;
    left -= weight;
  }
  return result;
}

bool IsRadomTrue(int32 percent) { return Random::Range(0, 100) < percent; }

}  // namespace CommonUtil
