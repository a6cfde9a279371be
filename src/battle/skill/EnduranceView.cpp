#include "battle/skill/EnduranceView.h"

#include "battle/entries/EntryControl.h"
#include "battle/skill/EnduranceSystem.h"
#include "battle/unit/UnitBaseInfo.h"

bool EnduranceView::CanUseEndurance(float cost) const { return EnduranceLogic->CanUseEndurance(); }

bool EnduranceView::TriggerUseEnduranceProactive(float cost) {
  costEndurance_ = 0;
  if (!EnduranceLogic->CanUseEndurance()) return false;
  const EntryAdd& more = UnitInfo->EntryControl()->UseSpAdd;
  costEndurance_ = cost <= 0 ? cost : std::max(0.0f, (1 + more.percentAdd) * cost + static_cast<float>(more.fixAdd));
  return true;
}
