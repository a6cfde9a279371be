#pragma once
#include <string>
#include <string_view>
#include <utility>

#include "lang/Types.h"

namespace CommonUtil {

int32 CompareFloat(float a, float b);  // -1, 0 or 1; the same up to 0.0001
inline int32 CompareInt(int32 a, int32 b) { return (a > b) - (a < b); }
inline int32 CompareString(std::string_view a, std::string_view b) { return a == b ? 0 : -1; }  // no order

// Nothing happens for a position beyond the list.
template <class List>
void Swap(List& list, int32 i, int32 j) {
  int32 count = static_cast<int32>(list.size());
  if (i >= 0 && j >= 0 && i < count && j < count) std::swap(list[static_cast<size_t>(i)], list[static_cast<size_t>(j)]);
}

std::string GetCurrTime();  // the device's clock, "09:05:03 0042"

// Marks for measuring how long loading takes; nothing measures in this build.
inline void StartTimeTest() {}
inline void ContinueTimeTest(std::string_view) {}
inline void EndTimeTest(std::string_view) {}

}  // namespace CommonUtil
