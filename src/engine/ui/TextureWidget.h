#pragma once
#include <string>

#include "engine/ui/Widget.h"

class Material;
class SpriteAsset;
class Texture;

// A whole texture as a widget: large pictures, videos and 3D previews.
class TextureWidget : public Widget {
 public:
  Handle<Texture> mainTexture;
  Handle<Material> material;
  Event<Handle<Material>> onRender;  // before it is drawn; nothing is drawn here

  void MakePixelPerfect() override;
  void Fields(FieldList& f) override;
};

// A picture that stands alone instead of in an atlas.
class Sprite2D final : public Widget {
 public:
  Handle<SpriteAsset> sprite;
  bool isFilled = false;  // shows only the part that fillAmount says
  float fillAmount = 1;   // 0 to 1

  void MakePixelPerfect() override;
  void Fields(FieldList& f) override;
};
