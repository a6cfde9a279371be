#pragma once
#include <string>

#include "engine/ui/Widget.h"

class Material;
class Texture;

// A whole texture as a widget: large pictures, videos and 3D previews.
class TextureWidget : public Widget {
 public:
  Handle<Texture> mainTexture;
  Handle<Material> material;
  Event<Handle<Material>> onRender;  // before it is drawn: never, as nothing is drawn here

  void MakePixelPerfect() override;
  void Fields(FieldList& f) override;
};

// A picture that stands alone instead of in an atlas.
class Sprite2D final : public TextureWidget {
 public:
  std::string spriteName;
  bool isFilled = false;
  float fillAmount = 1;  // 0 to 1
  void Fields(FieldList& f) override;
};
