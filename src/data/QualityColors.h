#pragma once
#include <string>

#include "engine/scene/Maths.h"
#include "lang/Handle.h"

class Label;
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

// ---- What is too little, or runs out
constexpr Color kWarning{1, 0.4f, 0.31f, 1};     // can be read on dark cards, unlike a pure red
constexpr const char* kWarningTag = "[ff664f]";  // the same for a part of a text, up to "[-]"
void ShowLack(Handle<Label> label, bool lacks, Color otherwise = Color::white);
