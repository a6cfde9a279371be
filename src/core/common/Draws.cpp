/*
 * Picks entries at random in proportion to their weights: a number drawn below the total is
 * reduced by one weight after another until it falls within one.
 */
#include "core/common/Draws.h"

#include "core/RandomBySeed.h"
#include "core/ex/Parse.h"
#include "engine/scene/Random.h"

namespace CommonUtil {

int32 GetRandomValueByWeight(const Map<int32, int32>& weights, int32 seed) {
  int32 total = 0;
  for (auto& [key, weight] : weights) total += weight;
  int32 left = seed == 0 ? Random::Range(0, total) : RandomBySeed::random(seed).Range(0, total);
  int32 result = 0;
  // With weights 30 and 70 a draw of 45 passes the first, leaving 15, which is below 70: the
  // second key. If no weight takes it, the last key stays.
  for (auto& [key, weight] : weights) {
    result = key;
    if (left < weight) break;
    left -= weight;
  }
  return result;
}

int32 GetIdByWeight(std::string_view choices) {
  std::vector<std::pair<int32, int32>> ids;
  int32 total = 0;
  for (auto& choice : Split(choices, ',')) {
    const auto parts = Split(choice, '$');
    ids.push_back({Ex::ParseInt(parts[0]), parts.size() > 1 ? Ex::ParseInt(parts[1]) : 0});
    total += ids.back().second;
  }
  int32 left = Random::Range(0, total);
  for (auto& [id, weight] : ids)
    if ((left -= weight) < 0) return id;
  return ids[0].first;
}

bool IsRadomTrue(int32 percent) { return Random::Range(0, 100) < percent; }

}  // namespace CommonUtil
