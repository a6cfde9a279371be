/*
 * Copies a number's bytes in memory order, lowest first on little-endian machines.
 */
#include "core/ex/Bytes.h"

#include <bit>

std::array<char, 4> Ex::ToBytes(uint32 value) { return std::bit_cast<std::array<char, 4>>(value); }
