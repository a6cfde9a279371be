#pragma once
#include <array>
#include <string>
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

enum class ENTRY_CONDITION_TYPE : int32;

// Up to three, each with its parameter; kind 0 is none.
struct EntryCondition {
  ENTRY_CONDITION_TYPE kind;
  const std::string& parameter;
};
std::array<EntryCondition, 3> ConditionsOf(const Data::Entry& row);

bool IsAlwaysOn(const Data::Entry& row);                             // without trigger or condition
const std::vector<int32>& GetTriggerPrams(const Data::Entry& row);   // kinds of damage that trigger it; empty: all
const std::vector<int32>& Entrys(const Data::EntryDropWeight& row);  // affixes to draw from
const std::vector<int32>& EntryIDs(const Data::TopAvailableUpgrade& row);
