/*
 * Gathers expired belongings in a fixed order: bag items, bag fashions, then fashions on the body.
 * Only the bag fashions must also pass IsFashionEquip.
 */
#include "features/items/ExpiredItems.h"

#include "features/items/RoleBagItemVo.h"
#include "net/NetDataMgr.h"

std::vector<Shared<RoleBagItemVo>> GetItemEndTime() {
  auto store = Store();
  std::vector<Shared<RoleBagItemVo>> over;
  for (auto& [id, item] : store->RoleBagitems)
    if (item->IsItemEndTime()) over.push_back(item);
  for (auto& [id, piece] : store->RoleBagFashions)
    if (piece->IsFashionEquip() && piece->IsEquipEndTime()) over.push_back(piece);
  for (auto& [id, piece] : store->FashionsOnBody)
    if (piece->IsEquipEndTime()) over.push_back(piece);
  return over;
}
