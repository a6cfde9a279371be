/*
 * Keeps a generator for each seed used, so draws continue from call to call until a reset.
 */
#include "core/RandomBySeed.h"

#include <unordered_map>

#include "lang/Statics.h"

namespace RandomBySeed {

static std::unordered_map<int32, SeededRandom>& Sources() {
  static std::unordered_map<int32, SeededRandom> sources;
  if (sources.empty()) AtReset([] { sources.clear(); });
  return sources;
}

SeededRandom& random(int32 seed) { return Sources().try_emplace(seed, seed).first->second; }
// Assigned in place, so references handed out earlier stay valid.
void ResetRandom(int32 seed) { Sources().insert_or_assign(seed, SeededRandom(seed)); }

}  // namespace RandomBySeed
