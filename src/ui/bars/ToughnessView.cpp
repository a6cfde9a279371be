/*
 * Fills a bar with the share of toughness a unit has left, updated by the gauge's change callback.
 */
#include "ui/bars/ToughnessView.h"

#include "battle/unit/ToughnessSystem.h"
#include "battle/unit/UnitBaseInfo.h"
#include "engine/ui/Sprite.h"

void ToughnessView::Fields(FieldList& f) { f("OuterBg", OuterBg, Optional)("OuterBar", OuterBar); }

void ToughnessView::Init(Handle<UnitBaseInfo> unit, bool /*isMonster*/) {
  OuterBar->fillAmount = 1;
  auto gauge = unit->ToughLogic();
  // Without a gauge the bar stays full.
  if (!gauge) return;
  gauge->onToughnessChange = Action<float>(this, [this, unit](float toughness) {
    // 30 of 120 gives 0.25.
    if (const float most = unit->ToughLogic()->ToughnessMax(); most > 0) OuterBar->fillAmount = toughness / most;
  });
}
