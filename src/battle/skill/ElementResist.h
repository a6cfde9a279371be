#pragma once
#include "data/TableEnums.h"
#include "lang/Lang.h"

// The loads of the four elements that a fighter has taken.
class ElementResistEntity final : public Object {
 public:
  void SetElement_value(int32 burn, int32 poison, int32 electrified, int32 frost) { NOT_BUILT; }  // the attacker's
  void ERRecord(ELEMENT_RESIST_TYPE type, int32 value) { NOT_BUILT; }
};
