#pragma once
#include "engine/scene/Component.h"

class Sprite;
struct AtlasSprite;

// The icon of an item.
class ItemShowCompent final : public Component {
 public:
  static void SetItemIcon(Handle<Sprite> sprite, const AtlasSprite& icon) { NOT_SHOWN; }
};
