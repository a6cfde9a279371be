#pragma once
#include "Forward.h"
#include "ui/ScreenBase.h"

// Strengthens and refines places of equipment.
class StrengthenScreen : public ScreenBase {
 public:
  void OnRefineResult(bool success) { NOT_SHOWN; }
  void OnStResult(Shared<Proto::CS::StrengEquipRes> reply) { NOT_SHOWN; }  // none: no answer came
};
