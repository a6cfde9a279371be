#pragma once
#include "lang/Lang.h"

// The energy of a hero, for its transformations.
class EnergySystem final : public Object {
 public:
  bool IsEnergyEnough(float need) const { NOT_BUILT; }
  void UseEnergy(float energy) { NOT_BUILT; }
  void AddEnergy(float energy) { NOT_BUILT; }  // below 1: a share of the maximum
  void SetEnergy(float share) { NOT_BUILT; }   // of the maximum
};
