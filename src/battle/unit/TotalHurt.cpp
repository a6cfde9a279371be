/*
 * Scales, merges and totals the damage slot by slot; the total converts each kind before adding,
 * so fractions never combine.
 */
#include "battle/unit/TotalHurt.h"

void TotalHurt::TotalValMul(float factor) {
  for (float& value : values_) value *= factor;
}

void TotalHurt::operator+=(const TotalHurt& other) {
  for (size_t i = 0; i < values_.size(); i++) values_[i] += other.values_[i];
}

int32 TotalHurt::TotalVal() const {
  int32 total = 0;
  for (float value : values_) total += ToInt(value);
  return total;
}
