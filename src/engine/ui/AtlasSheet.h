#pragma once
#include <string_view>

#include "lang/Handle.h"

class Atlas;
class Texture2D;

// The pictures of an atlas stand on one texture in the order of its entries: in rows from the upper left, each as high
// as its highest picture.
class AtlasSheet {
 public:
  // A new texture, called like the picture; whoever asks for it destroys it. Absent when the atlas doesn't have it.
  static Handle<Texture2D> Cut(const Atlas& atlas, const Texture2D& sheet, std::string_view name);
};
