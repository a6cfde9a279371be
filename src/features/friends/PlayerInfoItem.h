#pragma once
#include "engine/scene/Component.h"

class Sprite;

// A player in a list.
class PlayerInfoItem : public Component {
 public:
  static void LoadCampIcon(int32 camp, Handle<Sprite> sprite, int32 size) { NOT_SHOWN; }
};
