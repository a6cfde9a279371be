#pragma once
#include "ui/ScreenBase.h"
#include "lang/Lang.h"

// The screen on which equipment is put on.
class EquipBagScreen : public ScreenBase {
 public:

  uint64 ShownEquip() const { NOT_BUILT; }  // in the panel of its details; 0: none
  static void SendWearEquip() { NOT_BUILT; }  // tells the server of what has been put on
  void UpdateBag(int32 type) { NOT_SHOWN; }
  void CloseEquipInfoPanel(bool unSelect) { NOT_SHOWN; }
};
