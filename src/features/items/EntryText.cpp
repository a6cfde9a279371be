/*
 * Builds the bonus text of a suit: the entries named in entry_id supply coloured values, which
 * fill the localized description.
 */
#include "features/items/EntryText.h"

#include "core/ex/Parse.h"
#include "data/DataManager.h"
#include "data/Language.h"
#include "data/TableEnums.h"
#include "data/data_attribute_entry.pb.h"
#include "data/data_entry.pb.h"
#include "data/data_function_entry.pb.h"
#include "data/data_suit.pb.h"
#include "lang/Text.h"

// An entry of another type counts as 0.
static float ValueOf(const Data::Entry& entry) {
  auto data = DataManager::Instance();
  int32 value = 0;
  if (entry.entry_type() == static_cast<int32>(ENTRY_TYPE::ATTR_ENTRY))
    value = data->GetAttributeEntryById(entry.entry_pram(), 1)->pram_max();
  else if (entry.entry_type() == static_cast<int32>(ENTRY_TYPE::FUNC_ENTRY))
    value = data->GetFunctionEntryById(entry.entry_pram())->variable_pram();
  return static_cast<float>(value);
}

// Only what stands behind the colon is meant for here.
std::string SuitBonusText(const Data::Suit& bonus) {
  std::vector<std::string> values;
  // Unknown ids are skipped without leaving a gap, so later values move forward.
  for (auto& part : Split(bonus.entry_id(), ','))
    if (auto entry = DataManager::Instance()->GetEntryById(Ex::ParseInt(part)))
      values.push_back(DataManager::GetEntryValueColorText(ValueOf(*entry), entry));
  const std::string text = GetUIText(bonus.suit_entry_desc(), values);
  const auto parts = Split(text, ':');
  // Text without a colon comes back whole; "a:b:c" yields only "b".
  return parts.size() > 1 ? parts[1] : text;
}
