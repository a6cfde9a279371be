#include "level/XoqGameComplexUtil.h"

#include "core/Logger.h"
#include "lang/Text.h"

Vector3 XoqGameComplexUtil::Vector3FromString(std::string_view text) {
  if (text.empty()) return {};
  std::string even(text);
  for (char& c : even)
    if (c == '(' || c == ')') c = ',';
  const auto parts = Split(even, ',');
  if (parts.size() != 5) {
    Logger::Error(LoggerChannel::EDITOR_CHANNEL, "Vector3FromString parse error " + std::string(text));
    return {};
  }
  auto number = [&](size_t part) {
    const auto value = ParseNumber<float>(parts[part]);
    if (!value) Give("no vector: " + std::string(text));
    return *value;
  };
  return {number(1), number(2), number(3)};
}
