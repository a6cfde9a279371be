#pragma once
#include <vector>

#include "Forward.h"
#include "lang/Types.h"

bool IsAlwaysOn(const Data::Entry& row);                             // without trigger or condition
const std::vector<int32>& GetTriggerPrams(const Data::Entry& row);   // kinds of damage that trigger it; empty: all
const std::vector<int32>& Entrys(const Data::EntryDropWeight& row);  // affixes to draw from
const std::vector<int32>& EntryIDs(const Data::TopAvailableUpgrade& row);
