/*
 * Holds one float that the whole program shares, zero until set.
 */
#pragma once

class CalculationFormula {
 public:
  static inline float critConstValue = 0;
};
