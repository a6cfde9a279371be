/*
 * Names the fields of sprites for a FieldList and sizes a sprite to its picture in the atlas.
 */
#include "engine/ui/Sprite.h"

void Sprite::Fields(FieldList& f) {
  Widget::Fields(f);
  f("atlas", atlas, Optional)("spriteName", spriteName, Optional);
  f("isFilled", isFilled, Optional)("fillAmount", fillAmount, Optional)("flip", flip, Optional);
}

void Sprite::MakePixelPerfect() {
  // Without an atlas or a picture of that name the size stays.
  if (!atlas) return;
  if (auto picture = atlas->Find(spriteName)) SetSize(picture->width, picture->height);
}

Handle<Sprite> SpriteAnimation::GetSprite() const { return Get<Sprite>(); }

void SpriteAnimation::Fields(FieldList& f) { f("framesPerSecond", framesPerSecond)("loop", loop); }
