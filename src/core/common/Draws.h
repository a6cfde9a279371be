#pragma once
#include <string_view>

#include "lang/Map.h"

// Draws that tables decide by weights and chances.
namespace CommonUtil {

// A key, by its weight. With a seed other than 0 every client draws the same, one after the other; 0 for an empty
// table.
int32 GetRandomValueByWeight(const Map<int32, int32>& weights, int32 seed);
// Out of "id$weight,id$weight". Without any weight it is the first.
int32 GetIdByWeight(std::string_view choices);
bool IsRadomTrue(int32 percent);

}  // namespace CommonUtil
