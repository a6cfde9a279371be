#pragma once
#include "engine/scene/Component.h"

class Sprite;
struct AtlasSprite;

// The icon of an item.
class ItemShowCompent final : public Component {
 public:
  static void CopyItemShowCompent(int32 itemId, int32 count, Handle<SceneObject> parent) { NOT_SHOWN; }
  static void SetItemIcon(Handle<Sprite> sprite, const AtlasSprite& icon) { NOT_SHOWN; }
};
