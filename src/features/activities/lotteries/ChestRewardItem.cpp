/*
 * Fills one cell of a reward list with an item's icon and count, or hides and empties it.
 */
#include "features/activities/lotteries/ChestRewardItem.h"

#include "data/DataManager.h"
#include "data/rows/Icons.h"
#include "engine/ui/Widgets.h"
#include "ui/Pictures.h"

void ChestRewardItem::Init(int32 itemId, int32 itemNum) {
  object->SetActive(true);
  auto row = DataManager::Instance()->GetItemInfo(itemId);
  if (!row) return Console::Error("A chest holds an unknown item: " + std::to_string(itemId));
  const AtlasSprite& icon = IconRes(*row);
  if (!icon.atlas.empty()) CommonUtil::LoadSprite("Prefab/Atlas/$Icon/" + icon.atlas, icon.sprite, ItemIcon);
  ItemNum->SetText(std::to_string(itemNum));
}

void ChestRewardItem::Hide() {
  object->SetActive(false);
  // Init leaves the sprite alone when an item has no atlas, so an old name must not remain.
  ItemIcon->spriteName.clear();
  ItemNum->SetText("");
}
