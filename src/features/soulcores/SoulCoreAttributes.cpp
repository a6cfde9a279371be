/*
 * Works out what each of a soul core's three attributes is worth and words it for the screen. An
 * attribute's type is the id of an entry, and the entry's own type decides whether a row of
 * attributes or of functions gives the base number. ValueOf adds the growth from level and star to
 * that base, then scales it by advance level and for cherished cores. TextOf looks up the same
 * entry again and formats a number that its caller passes in, so the two must agree on units.
 */
#include "features/soulcores/SoulCoreAttributes.h"

#include "cs/cs_equip.pb.h"
#include "data/DataManager.h"
#include "data/Formatting.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_soulcore.pb.h"
#include "data/data_soulcore_progress_consum.pb.h"
#include "features/soulcores/SoulCoreUtils.h"
#include "lang/Numbers.h"

namespace SoulCoreAttributes {

// Entries of other types count for nothing: ValueOf gives 0 for them and TextOf shows their
// description without a number.
enum EntryType : int32 { kAttribute = 1, kFunction = 3 };

// Any number other than 1 or 2 reads the third attribute; there is no range check.
int32 TypeOf(const Data::Soulcore& row, int32 attribute) {
  return attribute == 1 ? row.attribute1_type() : attribute == 2 ? row.attribute2_type() : row.attribute3_type();
}

// A percentage. 100 leaves the value as it is, and stands in when the core has not advanced or no
// row exists for that advance level.
static int32 Ratio(const Data::Soulcore& row, int32 attribute, int32 progress) {
  auto advance = progress >= 1 ? DataManager::Instance()->GetSoulcoreProgressConsum(row.id(), progress) : nullptr;
  if (!advance) return 100;
  return attribute == 1   ? advance->attribute1_ratio()
         : attribute == 2 ? advance->attribute2_ratio()
                          : advance->attribute3_ratio();
}

float ValueOf(const Data::Soulcore& row, int32 attribute, int32 level, int32 progress, int32 star) {
  auto tables = DataManager::Instance();
  auto entry = tables->GetEntryById(TypeOf(row, attribute));
  if (!entry) return 0;
  auto own = tables->GetSoulcoreInfo(row.id());
  auto added = tables->GetSoulcoreStarAdd(row.id(), star);
  float value = static_cast<float>(attribute == 1   ? SoulCoreUtils::GetSoulCoreAttrAdd_l(own, added, level)
                                   : attribute == 2 ? SoulCoreUtils::GetSoulCoreAttrAdd_2(own, added, level)
                                                    : SoulCoreUtils::GetSoulCoreAttrAdd_3(own, added, level));
  if (entry->entry_type() == kAttribute) {
    auto its = tables->GetAttributeEntryById(entry->entry_pram(), 1);
    if (its) value += static_cast<float>(its->pram_max());
  } else if (entry->entry_type() == kFunction) {
    auto its = tables->GetFunctionEntryById(entry->entry_pram());
    // Functions of variable type 2 are stored in tenths: a growth of 30 and a base of 20 give 5.
    // Attributes stay unscaled here, since TextOf brings them to their unit.
    if (its) value = (value + static_cast<float>(its->variable_pramax())) * (its->variable_type() == 2 ? 0.1f : 1);
  } else {
    return 0;
  }
  // With a ratio of 150, a value of 200 becomes 300.
  value *= static_cast<float>(Ratio(row, attribute, progress)) / 100;
  // Another percentage, for cherished cores only. At 120 the 300 becomes 360; a setting that is
  // absent, unreadable or not positive leaves the value alone.
  const int32 cherished = ParseNumber<int32>(tables->GetGlobalValue(GlobalType::cherichSoulCoreAdd, "")).value_or(0);
  return row.is_cherish() && cherished > 0 ? value * static_cast<float>(cherished) / 100 : value;
}

// Rounds up, so 12.3 is shown as 13.
static std::string Whole(float value) { return std::to_string(ToInt(std::ceil(value))); }

Text TextOf(const Data::Soulcore& row, int32 attribute, float value, const std::string& color) {
  auto tables = DataManager::Instance();
  auto entry = tables->GetEntryById(TypeOf(row, attribute));
  if (!entry) return {};
  // The number goes into the description as its argument, so the second text stays empty.
  if (entry->entry_type() == kFunction) return {GetUIText(entry->desc(), {"  " + color + "+" + Whole(value)}), ""};
  auto its = entry->entry_type() == kAttribute ? tables->GetAttributeEntryById(entry->entry_pram(), 1) : nullptr;
  if (!its) return {GetUIText(entry->desc()), ""};
  const auto type = static_cast<Proto::CS::EquipWashType>(its->attribute_type());
  // Parameter type 1 leaves the format to SetValToStringType. Others are in tenths: 125 becomes
  // 12.5 and is shown as 13.
  return {GetUIText(Ex::GetAttributeName(type)),
          color + "+" + (its->pram_type() == 1 ? Ex::SetValToStringType(value, type, false) : Whole(value * 0.1f))};
}

}  // namespace SoulCoreAttributes
