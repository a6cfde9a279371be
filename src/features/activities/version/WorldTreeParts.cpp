/*
 * Pieces of the world tree's page: a step's reward, its picture, and the drag that slides the map.
 */
#include "features/activities/version/WorldTreeParts.h"

#include "data/Language.h"
#include "engine/input/Input.h"
#include "engine/ui/Widgets.h"
#include "features/items/ItemShowCompent.h"
#include "ui/SmallWords.h"

void TreeProgressRewardItem::initRewardItem(State state, int32 item, int32 count, const std::string& titleKey) {
  // With None both marks are hidden.
  Show(ItemState1, state == Waiting);
  Show(ItemState2, state == Unlocked);
  icItem->SetItemIcon(item, count);
  icItem->BindClick();
  lbTitle->SetText(GetUIText(titleKey));
}

// The names of the two pictures are the wrong way round.
void WorldTreeProgressPic::initLockFlage(bool flag) {
  // The fog goes with PickUnlocked, so it lies over steps not yet reached.
  Show(PicLocked, flag);
  Show(PickUnlocked, !flag);
  Show(goWu, !flag);
}

bool WorldTreeDrag::OnDrag(Vector2 delta) {
  if (Input::TouchCount() > 1 || !mapObject->ActiveInHierarchy()) return false;
  float& y = mapObject->localPosition.y;
  // `y` is a reference, so this moves the map itself. At 0.27 a drag of 100 moves it by 27, and it
  // stops at either limit.
  y = Maths::Clamp(y + delta.y * moveper, minDisY, maxDisY);
  return true;
}

void TreeProgressRewardItem::Fields(FieldList& f) {
  f("lbTitle", lbTitle)("icItem", icItem)("ItemState1", ItemState1)("ItemState2", ItemState2);
}
void WorldTreeProgressPic::Fields(FieldList& f) {
  f("PicLocked", PicLocked)("PickUnlocked", PickUnlocked)("goWu", goWu);
}
