#pragma once
#include <vector>

#include "engine/scene/Component.h"

// The door with a gem for each special item.
class MainCityTimeGemCtrl final : public Component {
 public:
  std::vector<int32> CheckNewState(bool unlock) { NOT_BUILT; }  // gems that can light up now, or do
};
