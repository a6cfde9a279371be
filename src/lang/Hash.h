#pragma once
#include <string_view>

#include "lang/Types.h"

// The same on every machine and in every version, so that it may be stored.
constexpr uint32 HashOf(std::string_view bytes) {
  uint32 hash = 2166136261;
  for (char byte : bytes) hash = (hash ^ static_cast<uint8>(byte)) * 16777619;
  return hash;
}
