#pragma once
#include "lang/Map.h"

// A list of entries that stands for a map. A repeated key keeps its first place and takes the last value; an entry
// without a value gives an empty one.
template <class Entries>
auto MapOf(const Entries& entries) {
  using Entry = typename Entries::value_type;
  Map<std::decay_t<decltype(std::declval<Entry>().key())>, std::decay_t<decltype(std::declval<Entry>().value())>> map;
  for (const Entry& entry : entries) map[entry.key()] = entry.value();
  return map;
}
