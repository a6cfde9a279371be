#pragma once
#include <string_view>
#include <utility>
#include <vector>

#include "lang/Numbers.h"

namespace Ex {

// "1001,5;1002,1": items and their counts, or whatever else comes in pairs. Entries of another length are left out.
std::vector<std::pair<int32, int32>> PairsOf(std::string_view text, char between = ';', char within = ',');
// The same where an entry may say more behind its pair.
std::vector<std::pair<int32, int32>> LeadingPairsOf(std::string_view text, char between = ';', char within = ',');

}  // namespace Ex
