/*
 * Looks pictures up from the front of the list, so the first of two equal names wins.
 */
#include "engine/ui/Atlas.h"

#include "engine/scene/Random.h"

Ptr<const Atlas::Entry> Atlas::Find(std::string_view name) const {
  for (auto& entry : entries)
    if (entry.name == name) return &entry;
  return nullptr;
}

std::string Atlas::RandomStartingWith(std::string_view prefix) const {
  std::vector<const Entry*> matches;
  for (auto& entry : entries) {
    // Ends the search even when matches holds something already: with "star_title" before "star",
    // the prefix "star" still gives "star".
    if (entry.name == prefix) return entry.name;  // "star" isn't "star_title"
    if (entry.name.starts_with(prefix)) matches.push_back(&entry);
  }
  if (matches.empty()) return "";
  return matches[static_cast<size_t>(Random::Range(0, static_cast<int32>(matches.size())))]->name;
}

void Atlas::Entry::Fields(FieldList& f) { f("name", name)("width", width)("height", height); }
void Atlas::Fields(FieldList& f) { f("entries", entries, Optional); }
