#pragma once
#include <string>

#include "engine/ui/Atlas.h"
#include "engine/ui/Widget.h"

NAMED_ENUM(Flip, None, Horizontal, Vertical, Both);

// A picture of an atlas.
class Sprite final : public Widget {
 public:
  Handle<Atlas> atlas;
  std::string spriteName;  // empty: draws nothing
  bool isFilled = false;   // shows only the part that fillAmount says
  float fillAmount = 1;    // 0 to 1
  Flip flip = Flip::None;

  void MakePixelPerfect() override;
  void Fields(FieldList& f) override;
};

// Marks a sprite that shows a running series of pictures.
class SpriteAnimation final : public Component {
 public:
  Handle<Sprite> GetSprite() const;
  int32 framesPerSecond = 30;
  bool loop = true;
  void Fields(FieldList& f) override;
};
