/*
 * Reads number pairs from table texts. Both public functions share one parser and differ only in
 * the longest entry they accept.
 */
#include "core/ex/Pairs.h"

#include "core/ex/Parse.h"
#include "lang/Text.h"

// "1001,5;1002;1003,1,9" gives only (1001, 5) with a longest of 2; without a limit (1003, 1) comes
// too. An unreadable number counts as 0.
static std::vector<std::pair<int32, int32>> Pairs(std::string_view text, char between, char within, size_t longest) {
  std::vector<std::pair<int32, int32>> pairs;
  for (auto& entry : Split(text, between))
    if (const auto parts = Split(entry, within); parts.size() >= 2 && parts.size() <= longest)
      pairs.emplace_back(Ex::ParseInt(parts[0]), Ex::ParseInt(parts[1]));
  return pairs;
}
std::vector<std::pair<int32, int32>> Ex::PairsOf(std::string_view text, char between, char within) {
  return Pairs(text, between, within, 2);
}
std::vector<std::pair<int32, int32>> Ex::LeadingPairsOf(std::string_view text, char between, char within) {
  return Pairs(text, between, within, std::string_view::npos);
}
