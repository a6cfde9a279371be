/*
 * Makes a language-table key of an enumeration value by cutting the enumeration's own name off the
 * declared one and joining the rest in camel case.
 */
#include "net/TextKey.h"

#include <google/protobuf/descriptor.h>

#include <cctype>
#include <string_view>

namespace {
// What follows the enumeration's name, compared without case and underscores; the whole when it doesn't start so.
std::string_view WithoutPrefix(std::string_view name, std::string_view prefix) {
  size_t at = 0;
  for (char c : prefix) {
    if (c == '_') continue;
    while (at < name.size() && name[at] == '_') at++;
    if (at == name.size() || std::tolower(name[at]) != std::tolower(c)) return name;
    at++;
  }
  // A name with nothing after the prefix is kept whole rather than giving an empty key.
  at = name.find_first_not_of('_', at);
  return at == std::string_view::npos ? name : name.substr(at);
}
}  // namespace

std::string TextKey(const google::protobuf::EnumDescriptor* enumeration, int32 value) {
  auto* declared = enumeration->FindValueByNumber(value);
  if (!declared) return std::to_string(value);
  std::string key;
  // As if after an underscore, so the first letter turns capital: GOLD_NUM gives GoldNum.
  char before = '_';
  for (char c : WithoutPrefix(declared->name(), enumeration->name())) {
    if (c != '_')
      key += static_cast<char>(std::islower(before) ? c : std::isupper(before) ? std::tolower(c) : std::toupper(c));
    before = c;
  }
  return key;
}
