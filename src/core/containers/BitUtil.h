#pragma once
#include "lang/Types.h"

// One byte of flags; a mask names one or more of them.
namespace BitUtil {
constexpr void Set(uint8& source, uint8 mask) { source = static_cast<uint8>(source | mask); }
constexpr void Clear(uint8& source, uint8 mask) { source = static_cast<uint8>(source & ~mask); }
constexpr bool Check(uint8 source, uint8 mask) { return (source & mask) == mask; }  // all of them
constexpr bool CheckOneTrue(uint8 source, uint8 mask) { return source & mask; }
}  // namespace BitUtil
