#include "battle/unit/RoleAttrLayer.h"

#include "com/com_item.pb.h"
#include "data/DataManager.h"
#include "data/data_attribute_score.pb.h"

float GetAttbuiteScore(int32 type) {
  auto row = DataManager::Instance()->GetAttributeScoreInfo(type);
  return row ? row->score() : 1;
}

void AddAttrByEquipWashType(Proto::Com::RoleAttrLayer& layer, int32 type, int32 value) { NOT_BUILT; }

void AddAttrByEquipWashType(Proto::Com::RoleAttrLayer& layer, const Proto::Com::EquipAttr& attribute) {
  AddAttrByEquipWashType(layer, attribute.type(), attribute.val());
}
