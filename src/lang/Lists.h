#pragma once
#include <algorithm>
#include <iterator>
#include <type_traits>
#include <utility>

template <class List>
bool Has(const List& list, const std::ranges::range_value_t<List>& value) {
  return std::find(std::begin(list), std::end(list), value) != std::end(list);
}

// Stable. The comparison says "comes first" as a bool, or -1, 0, 1. A comparison that abandons leaves the list as it
// was, and one that contradicts itself does no harm.
template <class List, class Compare>
void Sort(List& list, Compare compare) {
  List sorted = list;
  std::stable_sort(sorted.begin(), sorted.end(), [&](const auto& a, const auto& b) {
    if constexpr (std::is_same_v<decltype(compare(a, b)), bool>)
      return compare(a, b);
    else
      return compare(a, b) < 0;
  });
  list = std::move(sorted);
}
