/*
 * Turns qualities into colours, and colours into what the interface takes: a Color for a widget or
 * a tag inside a text. A soul core is first mapped to an item quality by ItemQualityOf and then
 * shares the item colours. Affixes count their quality as plain numbers and have a palette of
 * their own.
 */
#include "data/QualityColors.h"

#include <cstdio>

#include "data/TableEnums.h"
#include "engine/ui/Label.h"

uint32 TextColorOf(ItemOREquipQuality quality) {
  switch (quality) {
    case ItemOREquipQuality::ItemOREquipQuality_Blue: return 0x70b7c6;
    case ItemOREquipQuality::ItemOREquipQuality_Purple: return 0xc169ef;
    case ItemOREquipQuality::ItemOREquipQuality_Orange: return 0xf99432;
    case ItemOREquipQuality::ItemOREquipQuality_Green: return 0x2ebd60;
    case ItemOREquipQuality::ItemOREquipQuality_Red: return 0xe82f21;
    case ItemOREquipQuality::ItemOREquipQuality_Yellow: return 0xc69f5a;
    default: return 0xc2c3bb;
  }
}
uint32 FrameColorOf(ItemOREquipQuality quality) {
  return quality == ItemOREquipQuality::ItemOREquipQuality_Orange ? 0xef9039 : TextColorOf(quality);
}
// Gold and Orange fall together. Qualities not named here become White, for which TextColorOf has
// its default grey.
ItemOREquipQuality ItemQualityOf(SoulCore_QUALITY quality) {
  switch (quality) {
    case SoulCore_QUALITY::Blue: return ItemOREquipQuality::ItemOREquipQuality_Blue;
    case SoulCore_QUALITY::Purple: return ItemOREquipQuality::ItemOREquipQuality_Purple;
    case SoulCore_QUALITY::Gold:
    case SoulCore_QUALITY::Orange: return ItemOREquipQuality::ItemOREquipQuality_Orange;
    case SoulCore_QUALITY::red: return ItemOREquipQuality::ItemOREquipQuality_Red;
    default: return ItemOREquipQuality::ItemOREquipQuality_White;
  }
}
Color ToColor(uint32 rgb) {
  // Cuts one byte out and scales it to 0..1: for 0xf99432, part(16) is 0xf9, 249 / 255, about
  // 0.98.
  auto part = [&](int shift) { return static_cast<float>(rgb >> shift & 255) / 255; };
  return {part(16), part(8), part(0), 1};
}
std::string ColorTag(uint32 rgb) {
  // Room for "[", six digits, "]" and the final zero. The mask below keeps it at six digits.
  char tag[9];
  std::snprintf(tag, sizeof tag, "[%06x]", rgb & 0xFFFFFF);
  return tag;
}
uint32 EntryColorOf(int32 quality) {
  constexpr uint32 kColors[] = {0x479ccd, 0xb57bf0, 0xde8434, 0xde8434};  // from quality 2
  // Quality 4 reads entry 2, 0xde8434; outside 2 to 5 the colour is white.
  return quality >= 2 && quality <= 5 ? kColors[quality - 2] : 0xffffff;
}
std::string EntryColorTag(int32 quality) { return ColorTag(EntryColorOf(quality)); }

void ShowLack(Handle<Label> label, bool lacks, Color otherwise) { label->color = lacks ? kWarning : otherwise; }
