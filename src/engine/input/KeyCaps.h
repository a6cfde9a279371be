#pragma once
#include <string>
#include <unordered_map>

#include "lang/Types.h"

// What is printed on keys, by their numbers, where it may differ: other countries have other letters there.
inline std::unordered_map<int32, std::string> keyCaps;

// Among typed text (Input::TypedText): what is to be done with that which stands there.
namespace Typed {
enum : char { MarkAll = 1, Left, Copy, Right, Home, End, Delete, Back, Paste = 22, Cut = 24 };
}
