/*
 * Unpacks the columns of affix rows into conditions and lists of numbers. The lists come back by
 * reference, Entrys keeping its own in a memo that lives as long as the program, so callers must
 * copy a list before changing it.
 */
#include "data/rows/Affixes.h"

#include "core/Util.h"
#include "data/data_entry.pb.h"
#include "data/data_entry_drop_weight.pb.h"
#include "data/data_top_available_upgrade.pb.h"
#include "data/rows/Texts.h"
#include "lang/Text.h"

// The parameters are references into the row, so the row has to outlive the result.
std::array<EntryCondition, 3> ConditionsOf(const Data::Entry& row) {
  auto kind = [](int32 number) { return static_cast<ENTRY_CONDITION_TYPE>(number); };
  return {{{kind(row.condition1()), row.condition1_pram()},
           {kind(row.condition2()), row.condition2_pram()},
           {kind(row.condition3()), row.condition3_pram()}}};
}

bool IsAlwaysOn(const Data::Entry& row) {
  return row.trigger_event() == 0 && row.condition1() == 0 && row.condition2() == 0 && row.condition3() == 0;
}

const std::vector<int32>& GetTriggerPrams(const Data::Entry& row) {
  static const std::vector<int32> all;
  return row.trigger_pram().empty() ? all : Numbers(row.trigger_pram(), ';');
}

const std::vector<int32>& Entrys(const Data::EntryDropWeight& row) {
  static Memo<std::vector<int32>> memo;
  return memo(row.weight(), [](const std::string& text) {  // "affix$weight;affix$weight"
    std::vector<int32> affixes;
    for (auto& entry : Split(text, ';'))
      if (auto pair = Util::GetIntArrayFromString(entry, '$')) affixes.push_back(pair->front());
    return affixes;
  });
}

const std::vector<int32>& EntryIDs(const Data::TopAvailableUpgrade& row) { return Numbers(row.entry(), ','); }
