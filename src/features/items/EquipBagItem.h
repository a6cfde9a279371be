#pragma once
#include "engine/scene/Component.h"
#include "lang/Pointers.h"

class Grid;
class Sprite;
struct RoleBagItemVo;

// A piece of equipment in the bag.
class EquipBagItem : public Component {
 public:
  // Icon, quality frame and rune slots of any piece.
  static void UpdateEquipIcon(Shared<RoleBagItemVo> mItemInfo, Handle<Sprite> icon, Handle<Sprite> qualityBg,
                              Handle<Grid> runeGrid1, Handle<Grid> runeGrid2) {
    NOT_SHOWN;
  }
};
