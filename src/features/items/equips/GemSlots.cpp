/*
 * Shows or hides the gem slots of a piece by its type, place and quality. ShowEquipGemInfo decides
 * slot by slot and falls back to ClearEquipGemInfo for pieces that have none.
 */
#include "features/items/equips/GemSlots.h"

#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/TableEnums.h"
#include "data/data_equip.pb.h"
#include "data/data_inlaid_pos.pb.h"
#include "engine/ui/Sprite.h"

namespace CommonUtil {

void ShowEquipGemInfo(const std::vector<Handle<Sprite>>& slots, Ptr<Data::Equip> row) {
  constexpr int32 kWithSlots = 1;  // type of equipment and of slot rows
  if (row->type() != kWithSlots || row->wear_pos() == 9 || row->wear_pos() == 10) return ClearEquipGemInfo(slots);
  auto tables = DataManager::Instance();
  // The thresholds come as one text with a number for each slot; at() throws if there are fewer.
  auto thresholds = Split(tables->GetInlaidPosInfo(row->wear_pos(), kWithSlots)->level(), ';');
  bool isOpen = tables->IsFunctionOpen(FunctionType::InLay);
  for (size_t i = 0; i < slots.size(); i++)
    slots[i]->object->SetActive(isOpen && Ex::ParseInt(thresholds.at(i)) < row->quality());
}

void ClearEquipGemInfo(const std::vector<Handle<Sprite>>& slots) {
  for (auto slot : slots) slot->object->SetActive(false);
}

}  // namespace CommonUtil
