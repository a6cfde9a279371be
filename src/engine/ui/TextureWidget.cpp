/*
 * Names the fields of the two widgets that show a picture of their own, and sizes each to that
 * picture.
 */
#include "engine/ui/TextureWidget.h"

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

void TextureWidget::Fields(FieldList& f) {
  Widget::Fields(f);
  f("mainTexture", mainTexture, Optional)("material", material, Optional);
}

void TextureWidget::MakePixelPerfect() {
  if (mainTexture) SetSize(mainTexture->width, mainTexture->height);
}

void Sprite2D::Fields(FieldList& f) {
  Widget::Fields(f);
  f("sprite", sprite, Optional)("isFilled", isFilled, Optional)("fillAmount", fillAmount, Optional);
}

void Sprite2D::MakePixelPerfect() {
  // The sprite's own rect counts; without a sprite the size stays.
  if (sprite) SetSize(ToInt(sprite->rect.width), ToInt(sprite->rect.height));
}
