#pragma once
#include <vector>

#include "engine/scene/Asset.h"
#include "engine/scene/Maths.h"

class Texture : public Asset {
 public:
  int32 width = 0, height = 0;  // pixels

 protected:
  Texture(int32 width, int32 height) : width(width), height(height) {}
};

// A picture whose pixels can be asked for, row by row from the lower left.
class Texture2D final : public Texture {
 public:
  Texture2D() : Texture2D(0, 0) {}
  Texture2D(int32 width, int32 height) : Texture(width, height) {}
  bool isReadable = true;

  using Bytes = std::vector<uint8>;
  std::shared_ptr<const Bytes> picture;  // of a file: red, green, blue and alpha, row by row from below

  // Beyond the edges the edge counts.
  Color GetPixel(int32 x, int32 y) const;
  void SetPixel(int32 x, int32 y, Color color);

  void Fields(FieldList& f) {
    f("name", name)("width", width)("height", height)("isReadable", isReadable, Optional)("pixels", pixels_, Optional);
  }

 private:
  size_t PlaceOf(int32 x, int32 y) const;
  std::vector<Color> pixels_;  // none: white all over
};

class Texture3D final : public Texture {
 public:
  Texture3D() : Texture(0, 0) {}
  void Fields(FieldList& f) { f("name", name)("width", width)("height", height); }
};

// Part of a texture, shown as it is.
class SpriteAsset final : public Asset {
 public:
  Handle<Texture2D> texture;
  Rect rect;  // pixels of the texture
  void Fields(FieldList& f) { f("name", name)("texture", texture, Optional)("rect", rect, Optional); }
};

class LensFlare final : public Asset {
 public:
  void Fields(FieldList& f) { f("name", name); }
};
