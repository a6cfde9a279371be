#include "features/items/EntryText.h"

std::string GetEntryColorTxt(int32 quality) {
  return quality == 2 ? "[479ccd]" : quality == 3 ? "[923de2]" : quality == 4 || quality == 5 ? "[de8434]" : "[FFFFFF]";
}

Color GetEntryColor(int32 quality) {
  auto of = [](float r, float g, float b) { return Color{r / 255, g / 255, b / 255, 1}; };
  return quality == 2                   ? of(71, 156, 205)
         : quality == 3                 ? of(146, 61, 226)
         : quality == 4 || quality == 5 ? of(222, 132, 52)
                                        : Color::white;
}
