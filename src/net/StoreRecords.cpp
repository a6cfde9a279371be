/*
 * Compares guide rings with the completed ones and picks the current ring.
 */
#include "net/StoreRecords.h"

bool GuideInfoVo::IsDirty(const std::vector<int32>& rings) const {
  return std::any_of(rings.begin(), rings.end(), [&](int32 ring) { return !Has(completeRings, ring); });
}

void GuideInfoVo::UpdateCurRing() {
  // A single ring may lower CurrentRing: from 5, {3} gives 3, but {3, 4} leaves 5.
  if (doingRings.size() == 1) CurrentRing = doingRings[0];
  for (int32 ring : doingRings) CurrentRing = std::max(CurrentRing, ring);
}
