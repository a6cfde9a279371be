#pragma once
#include <string>

namespace CommonUtil {

// What another player has typed, for a label or as an argument of a text: whatever looks like markup or a place for an
// argument is mere text.
std::string Typed(const std::string& text);

}  // namespace CommonUtil
