#pragma once
#include "engine/scene/Component.h"

// A portal of a camp: it opens a chapter for a hero who comes near.
class PlayerDistanceCheck final : public Component {
 public:
  int32 EnterChapter = 0;
};
