/*
 * Lays three pictures out on a sheet of 4 by 3 pixels and checks that AtlasSheet::Cut returns each
 * from its own place, and nothing for an unknown name.
 */
#include "engine/ui/AtlasSheet.h"

#include <gtest/gtest.h>

#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"

TEST(AtlasSheet, PicturesAreCutOutWhereTheyStand) {
  auto atlas = SceneObject::Create("atlas")->Add<Atlas>();
  // Gives names and sizes without places, so Cut has to work out where each picture stands.
  atlas->entries = {{"large", 2, 2}, {"flat", 2, 1}, {"below", 3, 1}};
  Handle<Texture2D> sheet = new Texture2D(4, 3);
  // The colour tells its own place, so a picture cut one pixel off can't match by chance.
  auto shade = [](int32 x, int32 y) { return Color{static_cast<float>(x) / 10, static_cast<float>(y) / 10, 0, 1}; };
  for (int32 y = 0; y < 3; y++)
    for (int32 x = 0; x < 4; x++) sheet->SetPixel(x, y, shade(x, y));
  struct Case {
    const char* name;
    // Counted from the lower left corner: large fills columns 0 and 1 of rows 1 and 2, flat lies
    // to its right in row 2, below takes row 0.
    int32 width, height, left, bottom;
  };
  for (auto& place : {Case{"large", 2, 2, 0, 1}, Case{"flat", 2, 1, 2, 2}, Case{"below", 3, 1, 0, 0}}) {
    SCOPED_TRACE(place.name);
    auto picture = AtlasSheet::Cut(*atlas, *sheet, place.name);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, place.width);
    EXPECT_EQ(picture->height, place.height);
    for (int32 y = 0; y < place.height; y++)
      for (int32 x = 0; x < place.width; x++)
        EXPECT_EQ(picture->GetPixel(x, y), shade(place.left + x, place.bottom + y));
  }
  EXPECT_FALSE(AtlasSheet::Cut(*atlas, *sheet, "missing"));
}
