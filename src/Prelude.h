// Precompiled for every source file. Keep it small: a change here rebuilds everything.
#pragma once

#include <version>
#undef _GLIBCXX_USE_STD_SPEC_FUNCS  // Bessel functions and their kind: 111 functions more in each source

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

#include "lang/Lang.h"

// The compiler keeps what it has to try here, and else would make it anew for each source.
static_assert([] {
  std::string text = "a text too long for the string itself", copy = text, part = text.substr(2, 3);
  copy = text;
  copy = std::string("text");
  ((text += part) += "text") += 'c';
  text.append(part).append("text").push_back('c');
  text.replace(0, 1, "x").erase(1, 2).insert(1, "xy");
  text = "a" + (text + part + "text" + 'c');
  text.resize(100);
  text.reserve(300);
  std::swap(text, copy);
  std::string_view view = copy;
  std::vector<std::string> texts = {part, "b"};
  texts.push_back(part);
  texts.push_back("c");
  std::vector<std::string> others = texts;
  others = texts;
  std::vector<int32> numbers = {1, 2};
  numbers.push_back(3);
  std::vector<int32> copies = numbers;
  copies = numbers;
  return view == copy && part != view && text < copy == false && view.find("x") && copy.find('c') && !part.empty();
}());
