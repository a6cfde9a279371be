/*
 * Hides the purchase and ticket dialogs first, then walks the children of fixedLayout4, where
 * details are only switched off but skill tips are destroyed; without roots nothing happens.
 */
#include "ui/LooseWindows.h"

#include "features/draws/ExchangeDrawTicket.h"
#include "features/items/DetailControl.h"
#include "features/shop/CommonBuyItem.h"
#include "features/soulcores/SkillLInkTips.h"
#include "ui/GameUIRoots.h"
#include "ui/SmallWords.h"

void HideLooseWindows() {
  auto roots = GameUIRoots::Instance;
  if (!roots) return;
  Show(roots->CommonBuyItem, false);
  Show(roots->exchangeDrawTicket, false);
  if (!roots->fixedLayout4) return;
  for (auto& child : roots->fixedLayout4->Children()) {
    if (child->Get<DetailControl>()) child->SetActive(false);
    if (child->Get<SkillLInkTips>()) Destroy(child);
  }
}
