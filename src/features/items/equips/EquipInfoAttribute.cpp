/*
 * Shows an attribute as name, value, icon and bar. The three forms of UpdateAttribute differ in
 * where the value comes from: a table score, a real piece, or a range that a piece can roll. All
 * of them end in Write, which fills the widgets.
 */
#include "features/items/equips/EquipInfoAttribute.h"

#include "com/com_item.pb.h"
#include "core/common/Widgets.h"
#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/data_attribute_score.pb.h"

static Ptr<Data::AttributeScore> RowOf(int32 type) { return DataManager::Instance()->GetAttributeScoreInfo(type); }
static std::string ValueText(int32 type, int32 value) {  // as on the piece itself
  return Ex::SetValToStringType(value, static_cast<Proto::CS::EquipWashType>(type));
}

void EquipInfoAttribute::Fields(FieldList& f) {
  f("lbAttributeType", lbAttributeType)("lbAttributeValue", lbAttributeValue);
  f("spAttribute", spAttribute)("spAttributeBar", spAttributeBar);
}

// Turns a score into a value by dividing it by the score of one point: 300 with a row score of 2
// gives 150. Without a row the widgets keep what they had.
void EquipInfoAttribute::UpdateAttribute(int32 type, int32 score) {
  auto row = RowOf(type);
  if (!row) return;
  const int32 value = ToInt(static_cast<float>(score) / row->score());
  Write(type, value, ValueText(type, value));
}

void EquipInfoAttribute::UpdateAttribute(const Proto::Com::EquipAttr& equipAttr) {
  Write(equipAttr.type(), equipAttr.val(), ValueText(equipAttr.type(), equipAttr.val()));
}

void EquipInfoAttribute::UpdateAttribute(int32 type, int32 score, int32 random, int32 exlv, int32 diffMode) {
  auto row = RowOf(type);
  if (!row) return;
  // The ratio scales both ends of the range. With ratio 2, score 100, random 50 and a row score of
  // 2 the text runs from 100 to 150.
  const float ratio = DataManager::Instance()->GetEquipPeakRatio(exlv, diffMode);
  auto valueOf = [&](int32 points) { return ToInt(ratio * (static_cast<float>(points) / row->score())); };
  const int32 least = valueOf(score);
  // The bar can show one value, and takes the least.
  Write(type, least, GetUIText("{0}～{1}", {ValueText(type, least), ValueText(type, valueOf(score + random))}));
}

void EquipInfoAttribute::Write(int32 type, int32 value, const std::string& text) {
  lbAttributeType->SetText(GetUIText(Ex::GetAttributeName(static_cast<Proto::CS::EquipWashType>(type))));
  lbAttributeValue->SetText(text);
  auto row = RowOf(type);
  // Name and text need no row, so they are written even for a type that the table lacks; icon and
  // bar then stay unchanged.
  if (!row) return;
  spAttribute->spriteName = row->icon_name();
  spAttributeBar->fillAmount = CommonUtil::GetAttrSliderValue(value, row->max_value());
}
