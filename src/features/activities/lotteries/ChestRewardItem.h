#pragma once
#include "engine/scene/Component.h"

class Label;
class Sprite;

// An item and how many of it, in a list.
class ChestRewardItem final : public Component {
 public:
  Handle<Sprite> ItemIcon;
  Handle<Label> ItemNum;
  void Init(int32 itemId, int32 itemNum);
  void Hide();
  void Fields(FieldList& f) override { f("ItemIcon", ItemIcon)("ItemNum", ItemNum); }
};
