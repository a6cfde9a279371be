/*
 * Walks the entries, adding up widths and row heights, until it knows where the wanted picture
 * stands, then copies its pixels out.
 */
#include "engine/ui/AtlasSheet.h"

#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"

Handle<Texture2D> AtlasSheet::Cut(const Atlas& atlas, const Texture2D& sheet, std::string_view name) {
  int32 left = 0, top = 0, rowHeight = 0;
  for (auto& entry : atlas.entries) {
    if (left > 0 && left + entry.width > sheet.width) {
      left = 0;
      top += std::exchange(rowHeight, 0);
    }
    if (entry.name == name) {
      Handle<Texture2D> picture = new Texture2D(entry.width, entry.height);
      picture->name = entry.name;
      // top counts from above, pixel rows from below: a sheet 256 high, top 100 and a picture 50
      // high give 106.
      const int32 bottom = sheet.height - top - entry.height;
      for (int32 y = 0; y < entry.height; y++)
        for (int32 x = 0; x < entry.width; x++) picture->SetPixel(x, y, sheet.GetPixel(left + x, bottom + y));
      return picture;
    }
    left += entry.width;
    rowHeight = std::max(rowHeight, entry.height);
  }
  return nullptr;
}
