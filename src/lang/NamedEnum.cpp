/*
 * Turns the text of an enum's body into a table of names and values, counting up as the compiler
 * does. Lookups in either direction walk that table from the front, so the earliest match wins.
 * The names are views into the listing and not copies, so its text must outlive the table;
 * NAMED_ENUM passes a string literal, which does.
 */
#include "lang/NamedEnum.h"

#include <charconv>

#include "lang/Abandon.h"

namespace {
std::string_view Trimmed(std::string_view text) {
  size_t begin = text.find_first_not_of(" \t\n");
  if (begin == std::string_view::npos) return {};
  return text.substr(begin, text.find_last_not_of(" \t\n") + 1 - begin);
}
}  // namespace

EnumNames::EnumNames(std::string_view listing) {
  int32 next = 0;
  while (!listing.empty()) {
    size_t comma = listing.find(',');
    std::string_view item = listing.substr(0, comma);
    listing = comma == std::string_view::npos ? std::string_view() : listing.substr(comma + 1);
    size_t equals = item.find('=');
    std::string_view name = Trimmed(item.substr(0, equals));
    if (name.empty()) continue;
    if (equals != std::string_view::npos) {
      std::string_view number = Trimmed(item.substr(equals + 1));
      auto [end, error] = std::from_chars(number.data(), number.data() + number.size(), next);
      if (error != std::errc() || end != number.data() + number.size()) {
        // Not wholly digits, so it must be a name already in the table. In "Pear = 5, Plum = Pear,
        // Fig" Plum takes 5 and Fig gets 6.
        const int32* earlier = Find(number);
        if (!earlier) Give("value of " + std::string(name) + " is neither a number nor an earlier name");
        next = *earlier;
      }
    }
    values_.push_back({name, next++});
  }
}

std::string EnumNames::NameOf(int32 value) const {
  for (auto& entry : values_)
    if (entry.value == value) return std::string(entry.name);
  return std::to_string(value);
}

const int32* EnumNames::Find(std::string_view name) const {
  for (auto& entry : values_)
    if (entry.name == name) return &entry.value;
  return nullptr;
}
