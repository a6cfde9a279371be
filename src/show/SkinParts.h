#pragma once
#include "show/Skin.h"

// What Skin.cpp puts looks together from.
constexpr Color Rgb(uint32 c, float a = 1) {
  return {static_cast<float>(c >> 16 & 255) / 255, static_cast<float>(c >> 8 & 255) / 255,
          static_cast<float>(c & 255) / 255, a};
}
constexpr Color gold = Rgb(0xd8b36a), line = Rgb(0x8fa7b8, 0.28f);

SkinPart Tile(const std::string& sign, uint32 color, float radius = 8);  // a plate of one colour with a sign
SkinPart Bare(const std::string& sign, Color color);                     // a sign without a plate
SkinPart Thing(const std::string& sign);

const SkinPart* PlateOf(const std::string& picture);  // by its whole name; null: it has none
SkinPart SignOf(const std::string& picture);          // whatever its name
