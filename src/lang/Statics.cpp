/*
 * Keeps each reset function once and runs them in the order they were registered.
 */
#include "lang/Statics.h"

#include <algorithm>
#include <vector>

namespace {
std::vector<void (*)()> resets;
}

void AtReset(void (*reset)()) {
  if (!Has(resets, reset)) resets.push_back(reset);
}

void ResetStatics() {
  // Emptied before the run, so whatever a reset registers anew is kept for next time.
  auto all = std::move(resets);
  resets.clear();
  for (auto reset : all) reset();
}
