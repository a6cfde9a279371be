#pragma once
#include <string>

#include "engine/scene/Maths.h"

enum class ItemOREquipQuality : int32;
enum class SoulCore_QUALITY : int32;

// Colours are 0xRRGGBB.
uint32 TextColorOf(ItemOREquipQuality quality);
uint32 FrameColorOf(ItemOREquipQuality quality);             // beside icons; orange is deeper there
ItemOREquipQuality ItemQualityOf(SoulCore_QUALITY quality);  // whose colours and names a soul core shares
Color ToColor(uint32 rgb);
std::string ColorTag(uint32 rgb);          // colours the text after it, up to "[-]"
uint32 EntryColorOf(int32 quality);        // of an affix
std::string EntryColorTag(int32 quality);  // the same

constexpr Color kPaleEdge{1, 0.96f, 0.9f, 0.9f};  // round red letters, which are hard to read on dark ground
